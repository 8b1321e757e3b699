#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/asset.h"

namespace Orvale {

DESCRIBED_ENUM(ABTEST_CAMPAIGN, int, None = 0, X2_First_Purchase = 1, LocalEventForNewUser = 2, EarlyFTUE = 3,
               LocalEventP2 = 4, X2_First_Purchase_X_Starter_Pack = 5, DiscountBasedOnAffordability = 6,
               RewardedAdsEndBattle = 7, Screen_Battle_Result = 8, Interstitial_Ad = 9,
               EffectIncreasePower = 10, IronSights = 11, OfferIconOnMap = 12,
               HideOfferIconOnMapBeforeFirstPurchase = 13, RVRemoveIV = 14)
DESCRIBED_ENUM(ABTEST_SYSTEM, int, Local = 0, DeltaDNA = 1, FireBase = 2)

// Tables that a campaign varies.
struct ABTestConfig {
    DESCRIBED_RECORD()
    std::string ConfigField;               // the registry's slot that holds them
    std::vector<std::string> ConfigPaths;  // their names
};

// A campaign: each player gets one of its variants of some tables.
struct ABTestInfo {
    DESCRIBED_RECORD()
    ABTEST_SYSTEM System = ABTEST_SYSTEM::Local;  // where it is run
    ABTEST_CAMPAIGN Campaign = ABTEST_CAMPAIGN::None;
    std::vector<float> Variants;  // how likely each one is: "base", "A", "B" and so on
    std::vector<ABTestConfig> Configs;

    // Who may join. Empty: everybody.
    std::vector<std::string> Platforms;
    bool AllowOldUser = false;
    std::string Version;  // from this one on: "1.47.0"
    std::string IncludedCountries, ExcludedCountries;

    std::string Applied;  // the variant that everybody gets, whatever he had

    int Id() const { return static_cast<int>(Campaign); }
    std::vector<std::string> GetConfigList() const;  // the slots of all its tables
    std::string RandomVariant() const;
};

// All campaigns.
class ABTestInfoData : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    std::string ToText() const;

    std::string BreakVersion = "1.28.0";  // older games don't understand a downloaded list
    std::vector<ABTestInfo> ABTests;

    // 1047001 of "1.47.1"; higher than every version for what is none.
    static std::int64_t VersionNumber(std::string_view version);
};

}  // namespace Orvale
