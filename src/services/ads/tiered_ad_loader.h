#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/enum_info.h"

namespace Orvale {

DESCRIBED_ENUM(TieredAdLoadResult, int, Ignored = 0, NextTier = 1, AllTiersFailed = 2)

// Loads one ad from the dearest of its units that has any. The last one has no floor.
class TieredAdLoader {
public:
    TieredAdLoader(std::string tag, std::vector<std::string> units,
                   std::function<void(const std::string&)> load,
                   std::function<bool(const std::string&)> isReady)
        : logTag(std::move(tag)),
          adUnitIds(std::move(units)),
          loadAction(std::move(load)),
          isReadyFunc(std::move(isReady)) {}

    const std::vector<std::string>& AdUnitIds() const { return adUnitIds; }
    bool IsTiered() const { return adUnitIds.size() > 1; }
    bool IsLoading() const;  // one that never answers counts for a minute

    bool StartLoadCycle();                         // false while one loads, or is ready
    const std::string* GetReadyAdUnit() const;     // the dearest
    bool OnAdLoaded(const std::string& adUnitId);  // whether the unit is one of these
    TieredAdLoadResult OnAdLoadFailed(const std::string& adUnitId);

    int IndexOf(const std::string& adUnitId) const;  // -1 for another's
    std::string GetTierName(const std::string& adUnitId) const;
    std::string GetLogInfo(const std::string& adUnitId) const;

private:
    void LoadTier(int tier);

    std::string logTag;
    std::vector<std::string> adUnitIds;
    std::function<void(const std::string&)> loadAction;
    std::function<bool(const std::string&)> isReadyFunc;
    int loadingTier = -1;
    float loadStartTime = 0;
};

}  // namespace Orvale
