#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/asset.h"

namespace Orvale {

// The ids of all A/B tests that have ever run. The players' saves contain these numbers.
DESCRIBED_ENUM(ABTEST_CAMPAIGN, int, None = 0, X2_First_Purchase = 1, LocalEventForNewUser = 2, EarlyFTUE = 3,
               LocalEventP2 = 4, X2_First_Purchase_X_Starter_Pack = 5, DiscountBasedOnAffordability = 6,
               RewardedAdsEndBattle = 7, Screen_Battle_Result = 8, Interstitial_Ad = 9,
               EffectIncreasePower = 10, IronSights = 11, OfferIconOnMap = 12,
               HideOfferIconOnMapBeforeFirstPurchase = 13, RVRemoveIV = 14)
DESCRIBED_ENUM(ABTEST_SYSTEM, int, Local = 0, DeltaDNA = 1, FireBase = 2)

// Config tables that an A/B test replaces with other versions.
struct ABTestConfig {
    DESCRIBED_RECORD()
    std::string ConfigField;               // the tables' name in ConfigManager: "_configItemSkinExtend"
    std::vector<std::string> ConfigPaths;  // the names of their files
};

// An A/B test, which the code also calls a campaign. Each player who joins gets one variant of some tables.
// docs/ads.md shows how to add a test.
struct ABTestInfo {
    DESCRIBED_RECORD()
    ABTEST_SYSTEM System = ABTEST_SYSTEM::Local;  // the service that runs the test; only shown in the log
    ABTEST_CAMPAIGN Campaign = ABTEST_CAMPAIGN::None;
    // The probability of each variant, from 0 to 1. The first variant is "base" (the normal tables). Then
    // come "A", "B" and so on.
    std::vector<float> Variants;
    std::vector<ABTestConfig> Configs;

    // ---- Who may join. An empty text or list lets everybody join.
    std::vector<std::string> Platforms;
    bool AllowOldUser = false;                         // whether players who are not new may join, too
    std::string Version;                               // the lowest version of the game: "1.47.0"
    std::string IncludedCountries, ExcludedCountries;  // all country codes in one text: "KR,DE"

    std::string Applied;  // if this is set, all players get this variant, whatever variant they had before

    int Id() const { return static_cast<int>(Campaign); }
    std::vector<std::string> GetConfigList() const;  // the `ConfigField` of all tables
    std::string RandomVariant() const;
};

// The list of all A/B tests.
class ABTestInfoData : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    std::string ToText() const;

    // The lowest version of the game that understands this list. Older versions ignore a downloaded list.
    std::string BreakVersion = "1.28.0";
    std::vector<ABTestInfo> ABTests;

    // A number by which versions can be compared: 1047001 for "1.47.1". For a text that is no version, the
    // result is higher than for every version.
    static std::int64_t VersionNumber(std::string_view version);
};

}  // namespace Orvale
