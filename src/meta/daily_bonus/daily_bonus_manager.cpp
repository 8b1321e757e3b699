#include "meta/daily_bonus/daily_bonus_manager.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/rewards/config_daily_bonus.h"
#include "config/tables/screens/config_icon_on_map_ui.h"
#include "core/util/dates.h"
#include "engine/core/time.h"
#include "engine/data/settings_store.h"
#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/server_config_manager.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "meta/boxes/combo_card_box_system.h"
#include "meta/quests/daily_quest_manager.h"
#include "services/ads/ad_video_manager.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/map/control_map_view.h"

namespace Orvale {

using engine::SettingsStore;

DESCRIBE(DailyBonusManager, HasBonus)

namespace {

constexpr auto kDayBegunKey = "dailyBonusDayBegun", kDayOfAdKey = "dailyBonusDayOfAd",
               kLeastCashKey = "dailyBonusLeastCash";
constexpr auto kNoGiftsKey = "skip_daily_gift";  // for profiles, which are played on any date
constexpr float kSecondsBetweenChecks = 2;

const ConfigDailyBonus& GiftTable() { return *ConfigManager::instance()->configDailyBonus(); }

int PayOfHighestWin() {
    const DSystem& game = *DSystem::instance();
    const BattleConfig* mission = game.GetMainMissionBattleConfigById(game.userData->highestMissionWonId);
    return mission ? mission->gamemoney : 0;
}

// The days before the last one that was begun have been dealt with then.
void SkipMissedDays(int day, int lastBegun) {
    DSystem& game = *DSystem::instance();
    int& first = game.userData->dayFirstGetGift;
    int& lastClaimed = game.userData->countLastDayGift;
    if (day < lastClaimed) lastClaimed = 0;
    game.isFirstDailyQuest = first == 0;
    const int counted = std::max(lastClaimed, lastBegun - 1);
    if (first == 0 || day < first)
        first = day;
    else if (counted > 0 && day > counted)
        first = std::min(first + day - counted - 1, day);
}

}  // namespace

int DailyBonusManager::Today() const { return DUtil::GetNumberOfDayFromMilestoneFMaster(realDateTime); }

bool DailyBonusManager::HasBonus() const {
    return Today() != -1 && Today() != DSystem::instance()->userData->countLastDayGift &&
           SettingsStore::GetInt(kNoGiftsKey) != 1;
}

bool DailyBonusManager::IsUnlocked() {
    return DSystem::instance()->userData->HighestMissionWonId() >=
           ConfigManager::instance()->configIconOnMapUI()->GetMissionUnlockByFunctionName("DailyBonus");
}

void DailyBonusManager::Reset() {
    dayGetRealTime = 0;
    isConnectingSV = false;
}

// ---- The day

void DailyBonusManager::OnFrame() {
    if (engine::Time::Now() - timeCheckNewDay <= kSecondsBetweenChecks) return;
    timeCheckNewDay = engine::Time::Now();
    const auto& map = ControlMapView::instance();
    if (!map || !map->Object().IsActive() || ControlMapView::PushDailyBonus() || QuickTutorial::IsPlaying() ||
        !GuiManager::instance()->CheckOnWorldMap() || QZ2TutorialController::IsRunning() || !IsUnlocked())
        return;
    if (!ServerConfigManager::instance()->HaveServerTime) return WarnOfMidnightOffline();
    realDateTime = ServerConfigManager::instance()->Now();
    map->CallDailyBonusOpenDialog();
}

void DailyBonusManager::WarnOfMidnightOffline() {
    const engine::DateTime date = ServerConfigManager::instance()->Now().Date();
    if (std::exchange(oldDate, date).value_or(date) != date && !std::exchange(ShowWarningInternet, true))
        DMessageBox::Tell(SharedText::kServerIsAway);
}

void DailyBonusManager::BeginDay(int day) {
    const int lastBegun = SettingsStore::GetInt(kDayBegunKey);
    DSystem& game = *DSystem::instance();
    auto& user = *game.userData;
    Trade{.allowed = [&] { return day != lastBegun && day != user.countLastDayGift; }}.Make([&] {
        SettingsStore::SetInt(kDayBegunKey, day);
        SettingsStore::SetInt(kLeastCashKey, PayOfHighestWin());
        SettingsStore::Delete(kDayOfAdKey);
        SkipMissedDays(day, lastBegun);
        if (!std::exchange(game.isFirstDailyQuest, false) || user.dailyQuestData().empty())
            game.dailyQuestManager->Init(true);
        ComboCardBoxSystem::ResetNewDay();
        AdVideoManager::ClearCountAdToday();
        user.sessionPerday = 1;
        user.supplyBox_Count_PerDay = 0;
        user.timeStartSession_PerDay = std::to_string(engine::WallClock::Now().Ticks());
    });
}

// ---- The gifts

int DailyBonusManager::GiftIndexOf(int day) {
    const int offset = std::abs(day - DSystem::instance()->userData->dayFirstGetGift),
              cycle = GiftTable().GetTotalGift();
    return (cycle > 0 ? offset % cycle : offset) + 1;
}

std::vector<const DailyBonusConfig*> DailyBonusManager::PageOf(int giftIndex) {
    const int start = std::max(giftIndex - 1, 0) / kDaysOfPage * kDaysOfPage + 1;
    std::vector<const DailyBonusConfig*> page;
    for (int index = start; index < start + kDaysOfPage; ++index)
        if (const DailyBonusConfig* gift = GiftTable().GetConfigByDay(index)) page.push_back(gift);
    return page;
}

void DailyBonusManager::NoteShown(int giftIndex) {
    DSystem::instance()->userData->receivedDailyRewards[giftIndex] = 0;
    DSystem::instance()->SaveReceivedDailyRewards();
}

int DailyBonusManager::AmountOf(const DailyBonusConfig& gift) {
    return gift.type == kCashGift ? std::max(gift.num, SettingsStore::GetInt(kLeastCashKey)) : gift.num;
}

bool DailyBonusManager::CanReclaim(int day) {
    return day == DSystem::instance()->userData->countLastDayGift &&
           SettingsStore::GetInt(kDayOfAdKey) != day;
}

DailyBonusManager::Payment DailyBonusManager::Claim(int day, bool hasWatchedAd) {
    int& lastClaimed = DSystem::instance()->userData->countLastDayGift;
    const bool isClaimDue = day != lastClaimed && day == SettingsStore::GetInt(kDayBegunKey);
    const bool isAdDue = hasWatchedAd && (isClaimDue || (CanReclaim(day) && day == instance()->Today()));
    const Payment payment{GiftTable().GetConfigByDay(GiftIndexOf(day)), isClaimDue + isAdDue};
    Trade{.allowed = [&] { return payment.times > 0; }}.Make([&] {
        lastClaimed = day;
        if (isAdDue) SettingsStore::SetInt(kDayOfAdKey, day);
        if (payment.gift) GiveGift(*payment.gift, payment.times);
    });
    return payment;
}

void DailyBonusManager::GiveGift(const DailyBonusConfig& gift, int times) {
    DSystem& game = *DSystem::instance();
    const std::string item = std::to_string(gift.day);
    const int amount = AmountOf(gift);
    if (gift.type == kGoldGift)
        game.AddPayMoney(amount * times, TradeFeature::DailyBonus, false, item);
    else if (gift.type == kCashGift)
        game.AddGameMoney(amount * times, TradeFeature::DailyBonus, false, {}, item);
    else
        return;
    AppsflyerEventTracking::TrackEventLoginRewards(game.PlayedDay(), gift.type == kGoldGift ? "GOLD" : "CASH",
                                                   amount);
}

}  // namespace Orvale
