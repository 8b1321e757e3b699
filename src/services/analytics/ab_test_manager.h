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
    // From their bundle, else the game's own; absent while there are none.
    static const engine::Ref<ABTestInfoData>& ABTestData();
    static void SetABTestData(engine::Ref<ABTestInfoData> data);

    // The first campaign that varies the table of this name; none when there is none.
    static const ABTestInfo* GetABTestInfo(std::string_view configName);
    // "base" without a campaign and for a player who is in none of its variants.
    static std::string GetABTestVariant(const ABTestInfo* campaign);
    // Takes the player out of a campaign for good.
    static void Leave(const ABTestInfo& campaign);

    static void CheckABTest();        // once a run: gives the player his variants of new campaigns
    static void ForceReloadConfig();  // the campaigns, and the tables that they vary
    static void ChangABTestVariant(int campaign, const std::string& variant);  // of one that he is in
    static void SaveData();

    static std::string ToAFLLog();    // all campaigns and his variants, for events; empty without any
    static std::string ToDebugLog();  // a line for each campaign
    static void PrintCurrentABTestData();
};

}  // namespace Orvale
