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
// Saved games for scripts (tours/profiles) set this key, so that the date doesn't change what the script
// sees.
constexpr auto kNoGiftsKey = "skip_daily_gift";
constexpr float kSecondsBetweenChecks = 2;

const ConfigDailyBonus& GiftTable() { return *ConfigManager::instance()->configDailyBonus(); }

// The cash for the highest mission that the player has won in the campaign, and not in the Outbreak event.
int PayOfHighestWin() {
    const DSystem& game = *DSystem::instance();
    const BattleConfig* mission = game.GetMainMissionBattleConfigById(game.userData->highestMissionWonId);
    return mission ? mission->gamemoney : 0;
}

// The next gift follows from the number of days since dayFirstGetGift. So this date moves on by a day for
// each day without a claim. The days before `lastBegun` were already skipped when that day began.
void SkipMissedDays(int day, int lastBegun) {
    int& first = DSystem::instance()->userData->dayFirstGetGift;
    int& lastClaimed = DSystem::instance()->userData->countLastDayGift;
    if (day < lastClaimed) lastClaimed = 0;  // an earlier date was wrong, and lay in the future
    const int lastCounted = std::max(lastClaimed, lastBegun - 1);
    const bool isListNew = first == 0 || day < first;
    if (isListNew) {
        first = day;
    } else if (lastCounted > 0 && day > lastCounted) {
        const int missedDays = day - lastCounted - 1;
        first = std::min(first + missedDays, day);
    }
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

// ---- The beginning of a day

void DailyBonusManager::OnFrame() {
    if (engine::Time::Now() - timeCheckNewDay <= kSecondsBetweenChecks) return;
    timeCheckNewDay = engine::Time::Now();
    // The gift must not interrupt the player, so the map has to be free. PushDailyBonus tells whether the
    // popup of the gift is open already, or waits to be opened.
    const auto& map = ControlMapView::instance();
    if (!map || !map->Object().IsActive() || ControlMapView::PushDailyBonus() || QuickTutorial::IsPlaying() ||
        !GuiManager::instance()->CheckOnWorldMap() || QZ2TutorialController::IsRunning() || !IsUnlocked())
        return;
    if (!ServerConfigManager::instance()->HaveServerTime) return WarnOfMidnightOffline();
    realDateTime = ServerConfigManager::instance()->Now();
    map->CallDailyBonusOpenDialog();
}

// Without the server's date there is no gift. If a new day begins meanwhile, a message tells the player why.
void DailyBonusManager::WarnOfMidnightOffline() {
    // As long as the server has not told the time, Now follows the device's clock.
    const engine::DateTime date = ServerConfigManager::instance()->Now().Date();
    const bool isNewDay = oldDate.value_or(date) != date;
    oldDate = date;
    if (!isNewDay || ShowWarningInternet) return;
    ShowWarningInternet = true;
    DMessageBox::Tell(SharedText::kServerIsAway);
}

void DailyBonusManager::BeginDay(int day) {
    const int lastBegun = SettingsStore::GetInt(kDayBegunKey);
    DSystem& game = *DSystem::instance();
    auto& user = *game.userData;
    // A Trade saves all these changes in one step, or makes none if `allowed` returns false.
    Trade{.allowed = [&] { return day != lastBegun && day != user.countLastDayGift; }}.Make([&] {
        SettingsStore::SetInt(kDayBegunKey, day);
        SettingsStore::SetInt(kLeastCashKey, PayOfHighestWin());
        SettingsStore::Delete(kDayOfAdKey);
        // SkipMissedDays sets dayFirstGetGift, so the player's first day has to be recognised before.
        game.isFirstDailyQuest = user.dayFirstGetGift == 0;
        SkipMissedDays(day, lastBegun);
        // On the player's first day, the quests that he already has stay.
        const bool keepsQuests =
            std::exchange(game.isFirstDailyQuest, false) && !user.dailyQuestData().empty();
        if (!keepsQuests) game.dailyQuestManager->Init(/*force=*/true);  // replaces the old quests
        ComboCardBoxSystem::ResetNewDay();
        AdVideoManager::ClearCountAdToday();
        user.sessionPerday = 1;
        user.supplyBox_Count_PerDay = 0;
        user.timeStartSession_PerDay = std::to_string(engine::WallClock::Now().Ticks());
    });
}

// ---- The gifts

int DailyBonusManager::GiftIndexOf(int day) {
    const int daysCounted = std::abs(day - DSystem::instance()->userData->dayFirstGetGift);
    const int gifts = GiftTable().GetTotalGift();
    return (gifts > 0 ? daysCounted % gifts : daysCounted) + 1;
}

std::vector<const DailyBonusConfig*> DailyBonusManager::PageOf(int giftIndex) {
    const int pageIndex = std::max(giftIndex - 1, 0) / kDaysOfPage;
    const int start = pageIndex * kDaysOfPage + 1;
    std::vector<const DailyBonusConfig*> page;
    for (int index = start; index < start + kDaysOfPage; ++index)
        if (const DailyBonusConfig* gift = GiftTable().GetConfigByDay(index)) page.push_back(gift);
    return page;
}

void DailyBonusManager::NoteShown(int giftIndex) {
    DSystem::instance()->userData->receivedDailyRewards[giftIndex] = 0;  // only the key counts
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
    // The first claim needs a day that has begun. An ad can double the gift together with this claim, or
    // later on the same day.
    const bool isClaimDue = day != lastClaimed && day == SettingsStore::GetInt(kDayBegunKey);
    const bool isAdDue = hasWatchedAd && (isClaimDue || (CanReclaim(day) && day == instance()->Today()));
    // The claim and the ad give the gift once each.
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
    // `item` is for analytics. `isMuteLog` has no effect, and `spent` is only called when cash is taken.
    if (gift.type == kGoldGift)
        game.AddPayMoney(amount * times, TradeFeature::DailyBonus, /*isMuteLog=*/false, item);
    else if (gift.type == kCashGift)
        game.AddGameMoney(amount * times, TradeFeature::DailyBonus, /*isMuteLog=*/false, /*spent=*/{}, item);
    else
        return;
    // Analytics get the amount of a single gift, also if the player gets it twice.
    AppsflyerEventTracking::TrackEventLoginRewards(game.PlayedDay(), gift.type == kGoldGift ? "GOLD" : "CASH",
                                                   amount);
}

}  // namespace Orvale
