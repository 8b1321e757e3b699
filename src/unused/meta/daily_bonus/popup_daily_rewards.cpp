#include "unused/meta/daily_bonus/popup_daily_rewards.h"

#include "config/tables/rewards/config_daily_bonus.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "meta/daily_bonus/daily_bonus_manager.h"
#include "meta/quests/daily_quest_manager.h"
#include "services/ads/ad_video_manager.h"
#include "ui/actions/gui_action_event.h"
#include "ui/game_director.h"
#include "ui/popup_controller.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(PopupDailyRewards, _listItem, _isQuestTab, BtnAcceptClick)

void PopupDailyRewards::Render(UIState* state) {
    if (_data) return;
    _data = state->PopupDailyRewardsData.Configs;
    if (_data) ShowMe();
}

void PopupDailyRewards::ShowMe() {
    constexpr float kPause = 0.5f;
    if (!_isGiveGift) return PopupController::Instance()->Pop(kPause);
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
    if (!gift || !std::exchange(_isGiveGift, false)) return;
    GameDirector::Events().HandleEvent(
        gift->type < kFirstSpecialType
            ? GUIActionEvent(UIAction::OpenConfirmDailyPopup, {engine::Format("DayIndex={0}", _curGiftIndex)})
            : GUIActionEvent(UIAction::CloseLast));
    for (int cell = 0; cell < _listItem.Count(); ++cell)
        if (_listItem[cell].Config() == gift) Trade{}.Make([&] { _listItem[cell].GiveGift(); });
}

void PopupDailyRewards::OnHideComplete() {
    View::OnHideComplete();
    _listItem.Show(std::vector<int>{}, [](ItemDailyCtrl&, int) {});
    _data = nullptr;
}

}  // namespace Orvale
