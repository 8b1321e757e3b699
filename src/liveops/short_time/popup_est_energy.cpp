#include "liveops/short_time/popup_est_energy.h"

#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "engine/text/format.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "game/trade.h"
#include "liveops/short_time/event_short_time_energy_controller.h"
#include "services/ads/ad_video_manager.h"
#include "shop/iap_manager.h"
#include "shop/payment_controller.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/popup_controller.h"

namespace Orvale {

DESCRIBE(PopupESTEnergy, AdsNumber, GoldNumber, GoldPrice, BoostDes, BoostPrice, BtnAds, Boost, AboutBoost,
         BoostActivated, OnAdsRefillClick, OnGoldRefillClick, OnBoostClick, OnCloseClick, OnQuestionClick)

namespace {

constexpr int kRefillForGoldText = 28300;
engine::Ref<PopupESTEnergy> energyPopup;

EventShortTimeEnergyController& Refills() { return *EventShortTimeEnergyController::instance(); }
// In spite of the name N_Back, all buttons of this popup make this sound. The button that buys the boost also
// makes the usual click.
void PlayRefillClick() { SoundManager::instance()->PlayAudio2D(EffectID::N_Back); }

}  // namespace

const engine::Ref<PopupESTEnergy>& PopupESTEnergy::Instance() { return energyPopup; }

void PopupESTEnergy::OnCreate() {
    View::OnCreate();
    energyPopup = this;
    Refills().EnergyChange.Add(this, &PopupESTEnergy::OnEnergyChange);
}

void PopupESTEnergy::OnDestroy() {
    if (EventShortTimeEnergyController::IsInstanceValid())
        Refills().EnergyChange.Remove(this, &PopupESTEnergy::OnEnergyChange);
}

void PopupESTEnergy::PreRender() { Refresh(); }

void PopupESTEnergy::Refresh() {
    const auto& energy = Refills();
    AdsNumber->SetText("+{0:N0}", energy.AdsRefillEnergy);
    GoldNumber->SetText("+{0:N0}", energy.GoldRefillEnergy);
    GoldPrice->SetText(engine::Format("{0:N0}", energy.GetGoldRefill()));
    BoostDes->SetText("{0}%", engine::RoundToInt(energy.RefillBoost * 100));
    constexpr bool kIsRealPrice = true;  // false is for old prices that are struck out
    BoostPrice->SetText(
        IAPManager::GetLocalizedPricingSymbolAfter(energy.RefillSKU, energy.RefillPrice, kIsRealPrice));
    // The popup doesn't sell a boost that would bring hardly any energy before the event ends.
    for (const auto& part : {Boost, AboutBoost})
        part->SetActive(energy.IsBoosted() || energy.IsBoostWorthwhile());
    BoostPrice->SetActive(!energy.IsBoosted());
    BoostActivated->SetActive(energy.IsBoosted());
    BtnAds->SetText(energy.GetAdsStatus());
    BtnAds->SetInteractable(energy.GetAdsEnable());
}

void PopupESTEnergy::OnEnergyChange(float) {
    lastRefill = engine::Time::UnscaledNow();
    Refresh();
}

// A tap within a second of the last refill does nothing. Else a double tap could begin a second ad.
void PopupESTEnergy::OnAdsRefillClick() {
    constexpr float kSecondsBetween = 1;
    if (engine::Time::UnscaledNow() < lastRefill + kSecondsBetween) return;
    PlayRefillClick();
    // The promise is saved: if the game ends during the ad, the player gets his energy later. OnAdsRewarded
    // decides how much energy that is, so the value doesn't matter.
    AdVideoManager::Instance()->CacheRewardedAds(eTypeLuckyGift::ESTEnergy, /*value=*/1);
    AdVideoManager::WatchFor(SEGMENT_ID::est_energy_refill, [] { Refills().OnAdsRewarded(); });
}

void PopupESTEnergy::OnGoldRefillClick() {
    PlayRefillClick();
    const int price = Refills().GetGoldRefill();
    if (!Price::Gold(price).IsAffordable()) {
        OnCloseClick();
        Price::Gold(price).CheckOrOpenBank();  // the player has too little gold, so this opens the shop
        return;
    }
    // Asks the player whether he is sure, and shows the price. `PayMoney` is gold.
    DMessageBox::instance()->ShowSpeedGold(
        DUtil::GetString(SharedText::kAreYouSure), DUtil::GetString(kRefillForGoldText),
        [] {
            DMessageBox::instance()->Hide();
            Refills().OnGoldRefill();
        },
        [] { DMessageBox::instance()->Hide(); },
        {{GiftRewardType::PayMoney, /*number=*/price, /*value=*/price, /*strValue=*/""}});
}

void PopupESTEnergy::OnBoostClick() {
    PlayRefillClick();
    if (Refills().IsBoosted()) return;
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    PaymentController::purchaseItemClick(Refills().RefillSKU, Refills().RefillPrice,
                                         [popup = engine::Ref(this)] {
                                             if (popup) popup->Refresh();
                                         });
}

void PopupESTEnergy::OnCloseClick() {
    PlayRefillClick();
    // EventShortTimeEnergyView::OfferEnergy has put this popup into the queue.
    PopupController::Instance()->Pop(/*delay=*/0);
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

void PopupESTEnergy::OnQuestionClick() {
    PlayRefillClick();
    DMessageBox::Tell(Refills().GetBoostDesString());
}

}  // namespace Orvale
