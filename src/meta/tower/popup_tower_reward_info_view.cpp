#include "meta/tower/popup_tower_reward_info_view.h"

#include <algorithm>

#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "game/d_system.h"
#include "meta/tower/tower_gift.h"
#include "meta/tower/tower_info_view.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/parts/tool_tip.h"
#include "ui/popup_controller.h"

namespace Orvale {

DESCRIBE_WRAPPER(Popup_TowerRewardInfoView, rewards, scrollRect, imgLeftArrow, imgRightArrow, OnArrowClick,
                 OnBtnCloseClick)

namespace {

constexpr int kFloorsBehind = 10, kFloorsAhead = 20;  // in the list, counted from the current floor
constexpr float kSelfScrollSeconds = 1 / 3.0f, kArrowFadeSeconds = 0.3f;
// An arrow is hidden while the list is scrolled almost to the end at which the arrow points. 1 is the whole
// way from one end to the other.
constexpr float kNearEnd = 0.05f;

int FirstListedFloor() { return std::max(TowerInfoView::CurTower() - kFloorsBehind, 1); }

// Called in each frame: makes the arrow a little more visible, or a little less.
void FadeArrow(engine::Image& arrow, bool shown) {
    engine::Colour colour = arrow.Colour();
    const float step = engine::Time::UnscaledDelta() / kArrowFadeSeconds;
    colour.a = engine::Clamp01(shown ? colour.a + step : colour.a - step);
    arrow.SetColour(colour);
}

}  // namespace

void Popup_TowerRewardInfoView::InitUI() {
    BaseView::InitUI();
    InitListExtremeReward();
    constexpr float kInNextFrame = 0;  // seconds
    engine::Timer::AfterReal(
        kInNextFrame, [this] { SetupAutoScroll(); }, this);
}

void Popup_TowerRewardInfoView::InitListExtremeReward() {
    const int first = FirstListedFloor();
    // The vector only says how many cells there are. Its values are not used.
    rewards.Show(std::vector<int>(kFloorsBehind + kFloorsAhead),
                 [first](TowerRewardElement& cell, int, int index) { cell.SetReward(first + index); });
}

void Popup_TowerRewardInfoView::SetupAutoScroll() {
    engine::Canvas::LayoutNow();
    scrollRect->ScrollTo(*rewards[TowerInfoView::CurTower() + 1 - FirstListedFloor()].Get<engine::Box>(),
                         kSelfScrollSeconds);
}

// If the list is still scrolling after an earlier click, the new click counts from the end of that movement.
void Popup_TowerRewardInfoView::OnArrowClick(int floors) {
    const auto placeOf = [this](int cell) {
        return scrollRect->ScrollFor(*rewards[cell].Get<engine::Box>()).x;
    };
    // How far the list must scroll for so many floors, measured in the middle of the list.
    const float distance = placeOf(kFloorsBehind + floors) - placeOf(kFloorsBehind);
    const float from = glide.IsRunning() ? glideGoal : scrollRect->Scroll().x;
    glide.Kill();
    glideGoal = engine::Clamp01(from + distance);
    glide = scrollRect->ScrollTo(engine::Vec2{glideGoal, 0}, kSelfScrollSeconds);
}

void Popup_TowerRewardInfoView::UpdateView() {
    BaseView::UpdateView();
    FadeArrow(*imgLeftArrow, scrollRect->Scroll().x > kNearEnd);
    FadeArrow(*imgRightArrow, scrollRect->Scroll().x < 1 - kNearEnd);
}

// The tool tip is a child of the whole popup, because the list would cut off a part of the large tool tip.
void Popup_TowerRewardInfoView::ShowToolTipForReward(int, const std::string& skin,
                                                     engine::SceneObject& target) {
    const auto gift = TowerGift::Named(skin);
    if (!gift || gift->skin == 0) return;
    ToolTip::Instance()->ShowGunSkinToolTip(Object(), target, {0, 0},
                                            DSystem::instance()->GetGunID(gift->picName), gift->skin);
}

void Popup_TowerRewardInfoView::OnBtnCloseClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    PopupController::Instance()->Pop(/*delay=*/0);  // lets the next popup of the queue open
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

}  // namespace Orvale
