#include "shop/popup_double_reward.h"

#include "effects/sound_manager.h"
#include "shop/bank/shop_bank_view.h"
#include "shop/offer_popups.h"
#include "terms/effect_id.h"

namespace Orvale {

DESCRIBE(PopupDoubleReward, overlay, OnGetNowClick, OnCloseClick)

namespace {

constexpr float kDoubleRewardZoomSeconds = 0.25f;

}  // namespace

void PopupDoubleReward::OnEnable() {
    Instance = this;
    isLeaving = false;
    overlay->SetLocalScale(*Zoom ? engine::Vec3{} : engine::Vec3::One());
    if (*Zoom)
        engine::Tween::Scale(*overlay, engine::Vec3::One(), kDoubleRewardZoomSeconds)
            .Ease(engine::Ease::OutBack);
}

void PopupDoubleReward::OnGetNowClick() {
    if (std::exchange(isLeaving, true)) return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    OfferPopups::Close();
    ShopBankView::Open(ShopBankCategoryType::CASH);
}

void PopupDoubleReward::OnCloseClick() {
    if (std::exchange(isLeaving, true)) return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    const bool shrinks = std::exchange(*Zoom, false);
    if (!shrinks) return OfferPopups::Close();
    engine::Tween::Scale(*overlay, {}, kDoubleRewardZoomSeconds).OnEnd(OfferPopups::Close);
}

}  // namespace Orvale
