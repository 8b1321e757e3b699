#include "shop/vip_marks.h"

#include <cmath>

#include "engine/core/log.h"
#include "game/helpers/decimals.h"
#include "game/helpers/game_text.h"
#include "meta/cards/card_system_controller.h"
#include "shop/vip_subscription_controller.h"
#include "terms/shared_text.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

using Vip = VIPSubscriptionController;

DESCRIBE(VipBonus, groupInactive, groupActive, txtBonus, OnButtonVIP)
DESCRIBE(VipSubscriptionActiveGroup)
DESCRIBE(VipSubscriptionActivwGroupRaidboss)
DESCRIBE(CashMark, txtValue)
DESCRIBE(IconCashByVipSubscription)
DESCRIBE(IconPerkCash, cardStat)

namespace {

std::string CashIncrease() { return engine::Format("+{0:00}%", Vip::CashIncreasePercent); }

}  // namespace

void VipBonus::OnFrame() {
    const bool isActive = Vip::IsActive();
    groupInactive->SetActive(!isActive && Vip::IsUnlock());
    groupActive->SetActive(isActive);
    for (const auto& label : txtBonus) label->SetText(Text());
}

void VipBonus::OnButtonVIP() { GUIManager::instance()->ShowView<Popup_VipSubscriptionView>(); }

std::string VipSubscriptionActiveGroup::Text() const { return CashIncrease(); }

std::string VipSubscriptionActivwGroupRaidboss::Text() const {
    return DUtil::ParseString(SharedText::kVipTicket, Vip::RewardDailyRaidbossTicket);
}

// ---- Marks

void CashMark::Show(const std::string& text) {
    txtValue->SetText(text);
    Get<engine::CanvasGroup>()->SetAlpha(text.empty() ? 0 : 1);
    Get<engine::Box>()->SetInLayout(!text.empty());
}

void IconCashByVipSubscription::UpdateIcon() { Show(Vip::IsActive() ? CashIncrease() : ""); }

void IconPerkCash::UpdateIcon() {
    if (cardStat < CardStat::CashInMainMission || cardStat > CardStat::CashInBoss)
        return engine::log::Error("Invalid CardStat");
    // ActiveCard says how much the card adds to an amount of cash. To get the percentage, it is asked about
    // an amount that is so large that rounding doesn't matter.
    constexpr double kSampleCash = 100'000;
    const double added = CardSystemController::ActiveCard(cardStat, kSampleCash);
    Show(added > 0 ? "+" + DUtil::PercentText(added / kSampleCash * 100) : "");
}

}  // namespace Orvale
