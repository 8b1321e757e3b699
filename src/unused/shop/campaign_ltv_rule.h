#pragma once

#include <string>
#include <string_view>
#include <vector>

// Offers by the advertisement that brought a player here. Nothing says which those are.
namespace Orvale {

// A product that the store sells in place of another.
struct IAPReplace {
    int idx = 0;  // of the other, in ConfigSKU
    std::string sku;
    float crtPrice = 0;
};

struct CampaignLTVRuleRecord {
    std::string mediaSource, campaignName, campaignId;  // an empty name or id fits any
    std::string ingameEventName;
    int timelifeInHour = 24;
    bool priorityOffer = false;
    std::vector<IAPReplace> listIapReplace;

    bool Fits(std::string_view source, std::string_view id, std::string_view name) const;
    std::string ToStr() const;
};

class CampaignLTVRule {
public:
    // {"root": [{"src": "…", "cpnNa": "…", "cpnId": "…", "evt": "…", "priorityOffer": 1, "timelife": 24,
    //            "replaceiap": [{"idx": 1, "sku": "…"}]}]}. No rules when the text is no JSON.
    explicit CampaignLTVRule(std::string_view rules);

    const CampaignLTVRuleRecord* GetIngameEventName(std::string_view source, std::string_view id,
                                                    std::string_view name) const;  // the first that fits
    std::string ToStr() const;

    std::vector<CampaignLTVRuleRecord> allcampaignLTVRules;
};

struct SpecialCondition {
    static constexpr int idGunPackPermanentForUnpaidUser = 12;
    // That pack waits a day, and is for those who never paid; all others are always shown.
    static bool IsShowPackForUnpaidUser(int packId);
};

}  // namespace Orvale
