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

// Its seasons and its experience; the skins are in user_daily_pass_data_skins.cpp.
namespace Orvale {

using engine::TimeSpan;

DESCRIBE(UserDailyPassData, CashScale, LastSeasonPremiumPassSkin, LastSeasonNotOwnedPremiumPassSkin,
         PastPremiumPassSkin, boughtLastSeasonEndSeasonSkinPack, initedLastSeasonEndSeasonSkinPack,
         CurrentLoopSeasonPremiumPassSkin, CurrentEndSeasonSkinPackSeason)

namespace {

constexpr EventID kQuests = EventID::BATTLEPASS_DAILY;
constexpr SeasonsAside<UserDailyPassData> kSeasonsAside{{{{"daily_pass_seasons_aside", Space::Normal}}}};
constexpr std::int64_t kSeasonTicks = UserDailyPassData::SEASON_DURATION_TIME_DAY * TimeSpan::kDay;

std::int64_t ServerTicks() { return ServerConfigManager::instance()->Now().Ticks(); }

float CashFactor() {
    const auto* step = ConfigManager::instance()->ConfigShopBankCashProgression()->GetConfigById(
        DSystem::instance()->userData->highestMissionWonId, true);
    return step ? step->Multiplier : 1;
}

}  // namespace

// ---- Seasons

// The device's clock may have begun the first one, far ahead of the true date.
void UserDailyPassData::CheckDataEvent() {
    if (startTimeInTick == 0) {
        Begin(1);
    } else if (ServerConfigManager::instance()->HaveServerTime) {
        startSeasonGachaBoxLevel = std::max(startSeasonGachaBoxLevel, 1);
        const bool isMoved = engine::SettingsStore::Has(PassSystem::PREF_CHEAT_DP_ADDITIONAL_REMAINING_TIME);
        if (!isMoved) FollowClock();
        CheckNewSeason();
    }
    SaveDataPass();
}

// While now lies in a season that was paid for, that season runs. Of the others none comes twice.
void UserDailyPassData::FollowClock() {
    const std::int64_t now = ServerTicks();
    const bool isAhead = endTimeInTick - now > kSeasonTicks, isRunning = !isAhead && now < endTimeInTick;
    const auto isDue = [=, this](const UserPassData& season) {
        const bool isStillToCome = !isRunning && season.seasonId >= seasonId;
        const bool isPaidMore = season.passPremium_Type > (isRunning ? passPremium_Type : 0);
        return (isAhead || isStillToCome || isPaidMore) && season.startTimeInTick <= now &&
               now < season.endTimeInTick;
    };
    if (kSeasonsAside.Return(*this, kQuests, isDue) || !isAhead) return;
    kSeasonsAside.Put(*this, true);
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

void UserDailyPassData::CheckNewSeason() {
    if (endTimeInTick >= ServerTicks() || EventShortTimeController::IsInSpecialSpace()) return;
    AppsflyerEventTracking::TrackEventEndPass(kQuests, seasonId, passTier);
    OfferSkinsOfLastSeason();
    if (seasonId <= FINAL_CUSTOM_SEASON() + 1) RetireSkins(GetAllSkinsOfSeason(seasonId - 1));
    kSeasonsAside.Put(*this, false);
    Begin(seasonId + 1);
    if (seasonId > FINAL_CUSTOM_SEASON()) CurrentLoopSeasonPremiumPassSkin = FindLoopSkins();
    engine::SettingsStore::Delete(PassSystem::PREF_CHEAT_DP_ADDITIONAL_REMAINING_TIME);
    if (DailyQuestPanel::Instance) DailyQuestPanel::Instance->RefreshDailyPass();
}

// The pack may still be unlocked from an earlier season.
void UserDailyPassData::OfferSkinsOfLastSeason() {
    CurrentEndSeasonSkinPackSeason = seasonId;
    LastSeasonPremiumPassSkin = GetAllSkinsOfSeason(seasonId);
    LastSeasonNotOwnedPremiumPassSkin = GetNotOwnedSkinsOfSeason(seasonId);
    boughtLastSeasonEndSeasonSkinPack = false;
    const std::string sku = PassSystem::GetCurrentDailyPassEndSeasonSkinPackSKU();
    if (sku.empty()) return;
    PromotionSystem& promotions = *PromotionSystem::instance();
    promotions.RenewSeasonPack(sku);
    promotions.ForceShowNextTimeWorldMapPromoPacks.push_back(sku);
}

// ---- Experience

void UserDailyPassData::IncreaseEXP(int exp) {
    if (PassSystem::instance()->RemainTime_DailyPass() <= 0) return;
    Climb(kQuests, exp);
    DSystem::instance()->AddPassEXP(exp);
    SaveDataPass();
}

void UserDailyPassData::SaveDataPass() const { PassSystem::instance()->SaveData(kQuests); }

}  // namespace Orvale
