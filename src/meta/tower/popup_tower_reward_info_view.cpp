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

constexpr int kFloorsBehind = 10, kFloorsAhead = 20;
constexpr float kSelfScrollSeconds = 1 / 3.0f, kArrowFadeSeconds = 0.3f;
constexpr float kAtTheEnd = 0.05f;  // of the way

int FirstListedFloor() { return std::max(TowerInfoView::CurTower() - kFloorsBehind, 1); }

void FadeArrow(engine::Image& arrow, bool shown) {
    engine::Colour colour = arrow.Colour();
    colour.a =
        engine::Clamp01(colour.a + (shown ? 1 : -1) * engine::Time::UnscaledDelta() / kArrowFadeSeconds);
    arrow.SetColour(colour);
}

}  // namespace

void Popup_TowerRewardInfoView::InitUI() {
    BaseView::InitUI();
    InitListExtremeReward();
    engine::Timer::AfterReal(
        0, [this] { SetupAutoScroll(); }, this);
}

void Popup_TowerRewardInfoView::InitListExtremeReward() {
    const int first = FirstListedFloor();
    rewards.Show(std::vector<int>(kFloorsBehind + kFloorsAhead),
                 [first](TowerRewardElement& cell, int, int index) { cell.SetReward(first + index); });
}

void Popup_TowerRewardInfoView::SetupAutoScroll() {
    engine::Canvas::LayoutNow();
    scrollRect->ScrollTo(*rewards[TowerInfoView::CurTower() + 1 - FirstListedFloor()].Get<engine::Box>(),
                         kSelfScrollSeconds);
}

void Popup_TowerRewardInfoView::OnArrowClick(int floors) {
    const auto placeOf = [this](int cell) {
        return scrollRect->ScrollFor(*rewards[cell].Get<engine::Box>()).x;
    };
    const float way = placeOf(kFloorsBehind + floors) - placeOf(kFloorsBehind);
    const float from = turning.IsRunning() ? turningTo : scrollRect->Scroll().x;
    turning.Kill();
    turningTo = engine::Clamp01(from + way);
    turning = scrollRect->ScrollTo(engine::Vec2{turningTo, 0}, kSelfScrollSeconds);
}

void Popup_TowerRewardInfoView::UpdateView() {
    BaseView::UpdateView();
    FadeArrow(*imgLeftArrow, scrollRect->Scroll().x > kAtTheEnd);
    FadeArrow(*imgRightArrow, scrollRect->Scroll().x < 1 - kAtTheEnd);
}

// The card is larger than the list, which would cut it off.
void Popup_TowerRewardInfoView::ShowToolTipForReward(int, const std::string& skin,
                                                     engine::SceneObject& target) {
    const auto gift = TowerGift::Named(skin);
    if (!gift || gift->skin == 0) return;
    ToolTip::Instance()->ShowGunSkinToolTip(Object(), target, {0, 0},
                                            DSystem::instance()->GetGunID(gift->picName), gift->skin);
}

void Popup_TowerRewardInfoView::OnBtnCloseClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    PopupController::Instance()->Pop(0);
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

}  // namespace Orvale
