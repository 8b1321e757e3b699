/*
 * Runs the calendar popup from its first Render to the payout. Render takes the configs from the
 * UI state once, and _data then blocks another start until OnHideComplete clears it. Accepting
 * pays through the cell that shows today's gift. Two guards stop a second payout: _isGiveGift
 * within one opening, and the stored day across openings.
 */
#include "unused/meta/daily_bonus/popup_daily_rewards.h"

#include "config/tables/rewards/config_daily_bonus.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "meta/daily_bonus/daily_bonus_manager.h"
#include "meta/quests/daily_quest_manager.h"
#include "services/ads/ad_video_manager.h"
#include "ui/actions/gui_action_event.h"
#include "ui/game_director.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(PopupDailyRewards, _listItem, _isQuestTab, BtnAcceptClick)

namespace {
// Holds the countLastDayGift for which the last gift was paid; -1 is read when there is none.
constexpr auto kPaidDayKey = "olderCalendarPaidDay";
}

void PopupDailyRewards::Render(UIState* state) {
    if (_data) return;
    _data = state->PopupDailyRewardsData.Configs;
    if (_data) ShowMe();
}

void PopupDailyRewards::ShowMe() {
    _isGiveGift = true;
    DSystem& game = *DSystem::instance();
    ControlMapHelper::SetIsOpenningDailyPack(true);
    ShowItems();
    if (!game.isFirstDailyQuest || game.userData->dailyQuestData().empty())
        game.dailyQuestManager->Init(true);
    ControlMapHelper::ToggleTopBarBlocker(false);
    AdVideoManager::ClearCountAdToday();
}

void PopupDailyRewards::ShowItems() {
    _curGiftIndex = DailyBonusManager::GiftIndexOf(DSystem::instance()->userData->countLastDayGift);
    ItemDailyCtrl::ShowPage(_listItem, _curGiftIndex, _isQuestTab);
}

void PopupDailyRewards::BtnAcceptClick() {
    constexpr int kFirstSpecialType = 400;
    const DailyBonusConfig* gift = _data ? _data->GetConfigByDay(_curGiftIndex) : nullptr;
    // exchange reads and clears the flag in one step, so a second click ends here. The gift is
    // tested first, so a click without one does not use the flag up.
    if (!gift || !std::exchange(_isGiveGift, false)) return;
    // Read before the payout, so the day stored below is the one that was checked, even if giving
    // the gift moves the count on.
    const int day = DSystem::instance()->userData->countLastDayGift;
    const bool isDue = engine::SettingsStore::GetInt(kPaidDayKey, -1) != day;
    // Chooses only what comes next on screen. A due gift of type 12 at index 3 opens the
    // confirmation with "DayIndex=3"; one of type 400 or more just closes the popup, yet still
    // goes on to the loop below.
    GameDirector::Events().HandleEvent(
        isDue && gift->type < kFirstSpecialType
            ? GUIActionEvent(UIAction::OpenConfirmDailyPopup, {engine::Format("DayIndex={0}", _curGiftIndex)})
            : GUIActionEvent(UIAction::CloseLast));
    // A day already paid skips the loop altogether. The cell is matched by the config's address,
    // not by its day, so the cells and GetConfigByDay must point to the same objects.
    for (int cell = 0; isDue && cell < _listItem.Count(); ++cell)
        if (_listItem[cell].Config() == gift)
            Trade{}.Make([&] {
                engine::SettingsStore::SetInt(kPaidDayKey, day);
                _listItem[cell].GiveGift();
            });
}

void PopupDailyRewards::OnHideComplete() {
    View::OnHideComplete();
    // The list is empty, so there is no entry to draw, and neither its element type nor the lambda
    // matters.
    _listItem.Show(std::vector<int>{}, [](ItemDailyCtrl&, int) {});
    _data = nullptr;
}

}  // namespace Orvale
