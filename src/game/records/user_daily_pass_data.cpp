#include "game/records/user_daily_pass_data.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/shop/config_shop_bank_cash_progression.h"
#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "liveops/passes/pass_system.h"
#include "liveops/passes/seasons_aside.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/quests/daily_quest_panel.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "shop/promotions/promotion_system.h"

// The seasons and the experience of the quest pass. Its skins are in user_daily_pass_data_skins.cpp.
namespace Orvale {

using engine::TimeSpan;

DESCRIBE(UserDailyPassData, CashScale, LastSeasonPremiumPassSkin, LastSeasonNotOwnedPremiumPassSkin,
         PastPremiumPassSkin, boughtLastSeasonEndSeasonSkinPack, initedLastSeasonEndSeasonSkinPack,
         CurrentLoopSeasonPremiumPassSkin, CurrentEndSeasonSkinPackSeason)

namespace {

constexpr EventID kQuests = EventID::BATTLEPASS_DAILY;
// Keeps seasons under this key of the settings store. The braces are those of the StoredJson, its StoredText
// and its StoredKey. Space::Normal means that the Outbreak (the short-time event) has no such key of its own.
constexpr SeasonsAside<UserDailyPassData> kSeasonsAside{{{{"daily_pass_seasons_aside", Space::Normal}}}};
constexpr std::int64_t kSeasonTicks = UserDailyPassData::SEASON_DURATION_TIME_DAY * TimeSpan::kDay;

std::int64_t ServerTicks() { return ServerConfigManager::instance()->Now().Ticks(); }

// The factor for cash rewards. With `forceCheck`, it follows from the missions of the normal game even while
// the player is in the Outbreak, the short-time event.
float CashFactor() {
    const auto* step = ConfigManager::instance()->ConfigShopBankCashProgression()->GetConfigById(
        DSystem::instance()->userData->highestMissionWonId, /*forceCheck=*/true);
    return step ? step->Multiplier : 1;
}

}  // namespace

// ---- Seasons

// The first season begins even if only the device's clock is known. As that clock may be wrong, FollowClock
// corrects the season later, when the server's time is there.
void UserDailyPassData::CheckDataEvent() {
    if (startTimeInTick == 0) {
        Begin(1);
    } else if (ServerConfigManager::instance()->HaveServerTime) {
        startSeasonGachaBoxLevel = std::max(startSeasonGachaBoxLevel, 1);  // 0 if the save has no such field
        // A command for developers can move the season's end. FollowClock could take that for a wrong clock.
        const bool isEndMoved =
            engine::SettingsStore::Has(PassSystem::PREF_CHEAT_DP_ADDITIONAL_REMAINING_TIME);
        if (!isEndMoved) FollowClock();
        CheckNewSeason();
    }
    SaveDataPass();
}

// A wrong clock can end a season too early, or begin one in the future. `kSeasonsAside` keeps such seasons.
// One of them comes back while the present time lies in it, in any of these cases:
// - The player's present season lies in the future.
// - The player's present season is over, and the kept one is not an earlier season.
// - The player has bought a better pass for the kept season.
// If no season comes back, a present season that lies in the future begins now instead.
void UserDailyPassData::FollowClock() {
    const std::int64_t now = ServerTicks();
    const bool isInFuture = endTimeInTick - now > kSeasonTicks;  // the season begins later than `now`
    const bool isRunning = !isInFuture && now < endTimeInTick;
    const auto isDue = [=, this](const UserPassData& kept) {
        // Once the present season is over, a later or the same season may come back, and so may any season
        // for which the player has bought a pass.
        const bool isNoEarlierSeason = !isRunning && kept.seasonId >= seasonId;
        const bool hasBetterPass = kept.passPremium_Type > (isRunning ? passPremium_Type : 0);
        const bool isNow = kept.startTimeInTick <= now && now < kept.endTimeInTick;
        return isNow && (isInFuture || isNoEarlierSeason || hasBetterPass);
    };
    const bool hasReturned = kSeasonsAside.Return(*this, kQuests, isDue);
    if (hasReturned || !isInFuture) return;
    kSeasonsAside.Put(*this, /*isCutShort=*/true);  // the clock went back before the season's end
    startTimeInTick = now;
    endTimeInTick = now + kSeasonTicks;
}

void UserDailyPassData::Begin(int season) {
    BeginSeason(kQuests, season);
    CashScale = CashFactor();
    durationTime = SEASON_DURATION_TIME_DAY;
    interValTime = 0;
    startTimeInTick = ServerTicks();
    endTimeInTick = startTimeInTick + kSeasonTicks;
}

// While the player is in the Outbreak ("special space"), the next season has to wait.
void UserDailyPassData::CheckNewSeason() {
    if (endTimeInTick >= ServerTicks() || EventShortTimeController::IsInSpecialSpace()) return;
    AppsflyerEventTracking::TrackEventEndPass(kQuests, seasonId, passTier);
    OfferSkinsOfLastSeason();
    // Season `seasonId` ends here. From now on the shop sells the skins of the season before it for gold.
    // Only written seasons need that: the skins of later ones are in the shop anyway.
    if (seasonId <= FINAL_CUSTOM_SEASON() + 1) RetireSkins(GetAllSkinsOfSeason(seasonId - 1));
    // The season is kept even after its regular end, as the clock may have been wrong.
    kSeasonsAside.Put(*this, /*isCutShort=*/false);
    Begin(seasonId + 1);
    if (seasonId > FINAL_CUSTOM_SEASON()) CurrentLoopSeasonPremiumPassSkin = FindLoopSkins();
    engine::SettingsStore::Delete(PassSystem::PREF_CHEAT_DP_ADDITIONAL_REMAINING_TIME);
    if (DailyQuestPanel::Instance) DailyQuestPanel::Instance->RefreshDailyPass();
}

// A pack offers the skins that the player did not get in the season that has just ended.
void UserDailyPassData::OfferSkinsOfLastSeason() {
    CurrentEndSeasonSkinPackSeason = seasonId;
    LastSeasonPremiumPassSkin = GetAllSkinsOfSeason(seasonId);
    LastSeasonNotOwnedPremiumPassSkin = GetNotOwnedSkinsOfSeason(seasonId);
    boughtLastSeasonEndSeasonSkinPack = false;
    const std::string sku = PassSystem::GetCurrentDailyPassEndSeasonSkinPackSKU();
    if (sku.empty()) return;
    PromotionSystem& promotions = *PromotionSystem::instance();
    promotions.RenewSeasonPack(sku);  // the same pack may still be unlocked from an earlier season
    promotions.ForceShowNextTimeWorldMapPromoPacks.push_back(sku);
}

// ---- Experience

void UserDailyPassData::IncreaseEXP(int exp) {
    if (PassSystem::instance()->RemainTime_DailyPass() <= 0) return;
    Climb(kQuests, exp);
    DSystem::instance()->AddPassEXP(exp);  // only shows the player that he has gained experience
    SaveDataPass();
}

void UserDailyPassData::SaveDataPass() const { PassSystem::instance()->SaveData(kQuests); }

}  // namespace Orvale
