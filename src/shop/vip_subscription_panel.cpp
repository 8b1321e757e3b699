#include "shop/vip_subscription_panel.h"

#include "engine/host/open_link.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "game/server_config_manager.h"
#include "guns/gun_skin_manager.h"
#include "loading/content/bm_urls.h"
#include "net/network_infos.h"
#include "shop/iap_manager.h"
#include "shop/payment_controller.h"
#include "shop/vip_subscription_controller.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/parts/prize_info.h"
#include "ui/parts/tool_tip.h"

namespace Orvale {

using Vip = VIPSubscriptionController;

DESCRIBE(VipSubscriptionPanel, imgRewardGunSkin, txtGunSkinName, txtGun, txtRemainingTime, freeTag,
         obtainedTag, btnQues, imgClock, btnActivate, btnVideo, groupPrivacyAndTermOfUse, txtBenefit,
         OnButtonMoreInfo, OnButtonPrivacy, OnButtonTermOfUse, OnButtonActive, OnToolTipTouchAreaPointerDown)

namespace {

// kWaitText says that the game is disconnected. It shows until the server's time is known.
constexpr int kWaitText = 8034, kSubscribeText = 104058, kTrialPriceText = 104056, kPriceText = 104057;
constexpr int kCashText = 101444, kGoldText = 28406;
// These texts say where the player can cancel the subscription: kAboutText on Android, and
// kAboutTextElsewhere on other platforms.
constexpr int kAboutTitle = 104054, kAboutText = 104055, kAboutTextElsewhere = 2120;

}  // namespace

void VipSubscriptionPanel::OnEnable() {
    Instance = this;
    // `mirrorIndicator` mirrors the sign that shows while the picture loads.
    GUIManager::instance()->LoadSpriteGunOrSkin(*imgRewardGunSkin, Vip::GunSkinReward, /*onShown=*/{},
                                                /*mirrorIndicator=*/true);
    const auto [gun, skin] = GunSkinManager::GunAndSkinOf(Vip::GunSkinReward);
    txtGunSkinName->SetText(engine::ToUpper(DUtil::GetString(GunSkinManager::GetNameID(gun, skin))));
    txtGun->SetTextId(GunSkinManager::GetNameID(gun, /*skinIndex=*/0));  // 0 stands for the gun itself
    btnVideo->Init(Vip::GunSkinReward);
    const bool ownsSkin = DSystem::instance()->isOwnedGunSkin(Vip::GunSkinReward);
    freeTag->SetActive(!ownsSkin);
    obtainedTag->SetActive(ownsSkin);
    const std::pair<int, int> benefits[] = {{kCashText, Vip::CashIncreasePercent},
                                            {kGoldText, Vip::RewardDailyGold},
                                            {SharedText::kVipTicket, Vip::RewardDailyRaidbossTicket}};
    txtBenefit.Show(benefits, [](engine::Label& line, const auto& benefit) {
        line.SetTextId(benefit.first, benefit.second);
    });
    groupPrivacyAndTermOfUse->SetActive(!NetworkInfos::Servers().PolicyPage.empty());
    OnFrame();
}

void VipSubscriptionPanel::OnFrame() {
    const double secondsLeft = Vip::GetRemainingSubscriptionTimeSeconds();
    const bool hasServerTime = ServerConfigManager::instance()->HaveServerTime;
    imgClock->SetActive(hasServerTime && secondsLeft > 0);
    if (!hasServerTime) {  // nobody knows yet whether the subscription still runs
        txtRemainingTime->SetText("--:--:--");
        ShowButton(kWaitText, /*isUsable=*/false);
    } else if (secondsLeft > 0) {
        ShowRunning(secondsLeft);
    } else {
        ShowPrice();
    }
}

void VipSubscriptionPanel::ShowRunning(double seconds) {
    txtRemainingTime->SetText(DUtil::GetFormatClockFromSeconds(static_cast<std::int64_t>(seconds)));
    ShowButton(SharedText::kActive, /*isUsable=*/false);
}

void VipSubscriptionPanel::ShowPrice() {
    const std::string price =
        IAPManager::GetLocalizedPricingSymbolAfter(Vip::SKU, Vip::PriceDisplay, /*isRealPrice=*/true);
    txtRemainingTime->SetTextId(Vip::TrialOffer() ? kTrialPriceText : kPriceText, price);
    ShowButton(kSubscribeText, /*isUsable=*/true);
}

void VipSubscriptionPanel::ShowButton(int text, bool isUsable) {
    btnActivate->SetTextId(text);
    btnActivate->SetInteractable(isUsable);
}

// ---- Buttons

void VipSubscriptionPanel::OnButtonActive() {
    PaymentController::purchaseItemClick(Vip::SKU, Vip::PriceDisplay);
}

void VipSubscriptionPanel::OnButtonMoreInfo() {
    const int text =
        BMUtility::GetRuntimePlatform() == BuildPlatform::Android ? kAboutText : kAboutTextElsewhere;
    DMessageBox::instance()->ShowNotice(DUtil::GetString(kAboutTitle), DUtil::GetString(text));
}

void VipSubscriptionPanel::OnButtonPrivacy() { engine::OpenLink(NetworkInfos::Servers().PolicyPage); }

void VipSubscriptionPanel::OnToolTipTouchAreaPointerDown() {
    const auto [gun, skin] = GunSkinManager::GunAndSkinOf(Vip::GunSkinReward);
    ToolTip::Instance()->ShowGunSkinToolTip(Object().GetAbove<engine::Canvas>()->Object(), *btnQues,
                                            /*cardOffset=*/{0, 0}, DSystem::instance()->GetGunID(gun), skin);
}

}  // namespace Orvale
