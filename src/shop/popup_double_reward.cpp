#include "shop/popup_double_reward.h"

#include "effects/sound_manager.h"
#include "engine/core/per_run.h"
#include "game/d_system.h"
#include "ui/gui_manager.h"
#include "ui/popup_controller.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

DESCRIBE(PopupDoubleReward, overlay, OnGetNowClick, OnCloseClick)

namespace {

constexpr float kDoubleRewardZoomSeconds = 0.25f;
engine::PerRun<bool> wasDoubleRewardClosed;

void LeaveDoubleReward() {
    PopupController::Instance()->Pop(0);
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

}  // namespace

void PopupDoubleReward::OnEnable() {
    Instance = this;
    isLeaving = false;
    overlay->SetLocalScale(*wasDoubleRewardClosed ? engine::Vec3::One() : engine::Vec3{});
    if (!*wasDoubleRewardClosed)
        engine::Tween::Scale(*overlay, engine::Vec3::One(), kDoubleRewardZoomSeconds)
            .Ease(engine::Ease::OutBack);
}

void PopupDoubleReward::OnGetNowClick() {
    if (std::exchange(isLeaving, true)) return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    LeaveDoubleReward();
    DSystem::instance()->select_ShopBankType = ShopBankCategoryType::CASH;
    GUIManager::instance()->ShowView<Screen_ShopBankView>();
}

void PopupDoubleReward::OnCloseClick() {
    if (std::exchange(isLeaving, true)) return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    if (std::exchange(*wasDoubleRewardClosed, true)) return LeaveDoubleReward();
    engine::Tween::Scale(*overlay, {}, kDoubleRewardZoomSeconds).OnEnd(LeaveDoubleReward);
}

}  // namespace Orvale
