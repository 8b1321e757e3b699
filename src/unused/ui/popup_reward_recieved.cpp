/*
 * Rendering sets the title, despawns what the row held and fades the popup in; the buttons then
 * scroll the row by a number of items. Closing goes back on the topmost layer first and raises the
 * season pass event after that.
 */
#include "unused/ui/popup_reward_recieved.h"

#include "ui/actions/shop_actions.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(PopupRewardRecieved, _closeBtn, _canvasGroup, _scrollRewards, _btnNext, _btnPre, _title)

namespace {
constexpr float kRewardRowSeconds = 0.5f;
}

void PopupRewardRecieved::OnSceneStart() {
    _closeBtn->SetClick([this] { OnCloseClick(); });
    _btnNext->SetClick([this] { OnNext(); });
    _btnPre->SetClick([this] { OnPre(); });
}

void PopupRewardRecieved::Render(UIState* state) {
    _title->SetText(state->popupRewardRecieveData.title);
    UpdateRewards();
    _canvasGroup->SetAlpha(0);
    _canvasGroup->FadeTo(1, kRewardRowSeconds);
}

void PopupRewardRecieved::UpdateRewards() {
    // The list is emptied before the first item is despawned, so nothing called from there finds a
    // half-cleared row.
    for (const auto& item : std::exchange(_itemDisplay, {}))
        if (item) item->SelfDespawn();
}

void PopupRewardRecieved::ScrollByItems(int items) {
    if (_itemDisplay.empty()) return;
    // Completed first, so that the new step counts from where the last was to end and two quick
    // clicks go two steps.
    if (scrolling.IsRunning()) scrolling.Complete();
    engine::Vec2 goal = _scrollRewards->Scroll();
    // With 20 items, a step of 4 adds 0.2.
    goal.x = engine::Clamp01(goal.x + static_cast<float>(items) / static_cast<float>(_itemDisplay.size()));
    scrolling = _scrollRewards->ScrollTo(goal, kRewardRowSeconds).Ease(engine::Ease::InOutSine);
}

void PopupRewardRecieved::OnCloseClick() {
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
    GameDirector::Events().HandleEvent(SeasonPassActionEvent(SeasonPassAction::OpenAllModuleChest));
}

}  // namespace Orvale
