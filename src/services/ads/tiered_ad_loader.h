#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/enum_info.h"

namespace Orvale {

// What follows from a load that has failed. Ignored: the report came too late, or belongs to another loader.
DESCRIBED_ENUM(TieredAdLoadResult, int, Ignored = 0, NextTier = 1, AllTiersFailed = 2)

// Loads one ad. Each unit of the ad network has a lowest price (the bid floor), and sells no ad for less.
// This class asks the unit with the highest price first, and then the next one, until a unit has an ad. The
// last unit has no lowest price. A unit's place in this order is its tier.
class TieredAdLoader {
public:
    // `load` begins to load an ad from a unit. Its owner has to report the end with OnAdLoaded or
    // OnAdLoadFailed. `isReady` says whether a unit has an ad that can show now.
    TieredAdLoader(std::string tag, std::vector<std::string> units,
                   std::function<void(const std::string&)> load,
                   std::function<bool(const std::string&)> isReady)
        : logTag(std::move(tag)),
          adUnitIds(std::move(units)),
          loadAction(std::move(load)),
          isReadyFunc(std::move(isReady)) {}

    const std::vector<std::string>& AdUnitIds() const { return adUnitIds; }
    bool IsTiered() const { return adUnitIds.size() > 1; }
    bool IsLoading() const;  // a load that has not ended after a minute is given up

    bool StartLoadCycle();                         // false, and no load, if an ad is ready or being loaded
    const std::string* GetReadyAdUnit() const;     // the first unit that has an ad; nullptr if none has
    bool OnAdLoaded(const std::string& adUnitId);  // false for a unit of another loader
    TieredAdLoadResult OnAdLoadFailed(const std::string& adUnitId);  // asks the next unit

    int IndexOf(const std::string& adUnitId) const;  // the unit's tier; -1 for a unit of another loader
    std::string GetTierName(const std::string& adUnitId) const;  // "HIGH", "MEDIUM" or "MAIN", for the log
    std::string GetLogInfo(const std::string& adUnitId) const;

private:
    void LoadTier(int tier);

    std::string logTag;
    std::vector<std::string> adUnitIds;
    std::function<void(const std::string&)> loadAction;
    std::function<bool(const std::string&)> isReadyFunc;
    int loadingTier = -1;     // -1 while nothing is loaded
    float loadStartTime = 0;  // real seconds
};

}  // namespace Orvale
