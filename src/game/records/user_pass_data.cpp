#include "game/records/user_pass_data.h"

#include "config/tables/liveops/config_raid_pass.h"
#include "liveops/passes/pass_system.h"
#include "meta/boxes/box_gacha_manager.h"
#include "terms/pass_premium_type.h"

namespace Orvale {

DESCRIBE(ClaimedPair, Item1, Item2)
DESCRIBE(UserPassData, eventId, seasonId, passTier, passPremium_Type, currentEXP, lastRewardClaimedCount,
         durationTime, interValTime, startTime, endTime, startTimeInTick, endTimeInTick, list_ClaimedReward,
         hasOpenedPass, lastTimeOpenPass, doneLogEnd, startSeasonGachaBoxLevel, isCutShort, premiumBefore)

bool UserPassData::HasPremiumPlus() const {
    return passPremium_Type == engine::Index(PassPremiumType::Premium_Plus);
}

int UserPassData::GetMultipliedCardCount(int card) const {
    return BoxGachaManager::GetMultipliedCardCount(card, startSeasonGachaBoxLevel, /*inEvent=*/false);
}

void UserPassData::BeginSeason(EventID pass, int season) {
    eventId = 0;
    seasonId = season;
    passTier = 1;
    passPremium_Type = 0;
    premiumBefore = 0;
    currentEXP = 0;
    lastRewardClaimedCount = 0;
    hasOpenedPass = false;
    doneLogEnd = false;
    isCutShort = false;
    startSeasonGachaBoxLevel = BoxGachaManager::PlayerGachaLevel.Get(Space::Normal);
    list_ClaimedReward.assign(PassSystem::TiersOf(pass).records.size(), {});
}

void UserPassData::Climb(EventID pass, int exp) {
    currentEXP += exp;
    const ConfigRaidPassRecord* next = PassSystem::TiersOf(pass).GetConfigNextTier(pass);
    if (!next || currentEXP < next->exp) return;
    currentEXP -= next->exp;
    ++passTier;
}

}  // namespace Orvale
