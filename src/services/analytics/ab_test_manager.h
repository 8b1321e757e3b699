#pragma once

#include <string>
#include <string_view>

#include "engine/core/referable.h"

namespace Orvale {

struct ABTestInfo;
class ABTestInfoData;

// A/B tests: campaigns give each player one variant of some tables: "base", a letter, or "no_ab_test".
class ABTestManager {
public:
    static const engine::Ref<ABTestInfoData>& ABTestData();  // absent while there are no campaigns
    static void SetABTestData(engine::Ref<ABTestInfoData> data);

    // The first campaign that varies the table of this name; none when there is none.
    static const ABTestInfo* GetABTestInfo(std::string_view configName);
    // "base" without a campaign and for a player who is in none of its variants.
    static std::string GetABTestVariant(const ABTestInfo* campaign);
    // Takes the player out of a campaign for good.
    static void Leave(const ABTestInfo& campaign);

    static void CheckABTest() {}        // no campaign deals out its variants yet
    static void ForceReloadConfig() {}  // there are no campaigns whose variants a new record could change
    static void SaveData();
    static std::string ToAFLLog();  // the player's campaigns and variants, for events; empty without any
};

}  // namespace Orvale
