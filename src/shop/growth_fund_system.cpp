#include "shop/growth_fund_system.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/shop/config_growth_fund.h"
#include "core/is_one_of.h"
#include "game/d_system.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "shop/bank/shop_bank_view.h"
#include "shop/offer_popups.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

namespace {
constexpr StoredInt kHasFundPopupShown{{"show_growth_fund_popup", Space::Normal}};  // 1: shown
}  // namespace

GrowthFundSystem::GrowthFundSystem() = default;
GrowthFundSystem::~GrowthFundSystem() = default;

// ---- Milestones

bool GrowthFundSystem::UnlockedGrowthFund() const {
    return DSystem::instance()->userData->BattleCompletedVal().Max() >= missionUnlock;
}

bool GrowthFundSystem::HasReachedThisMission(int mission) const {
    return DSystem::instance()->GetHighestMissionID() >= mission || forcedMissions.contains(mission);
}

bool GrowthFundSystem::HasClaimThisId(int id) const { return IsOneOf(id, lst_claim_id_growthfund.Get()); }

bool GrowthFundSystem::HasClaimAllReward() const {
    const std::vector<int> claimed = lst_claim_id_growthfund.Get();
    const ConfigGrowthFund* milestones = ConfigManager::instance()->configGrowthFunds();
    return std::ranges::all_of(milestones->records, [&](const ConfigGrowthFundRecord* milestone) {
        return !HasReachedThisMission(milestone->mission) || IsOneOf(milestone->id, claimed);
    });
}

bool GrowthFundSystem::OnClaimReward(int id) {
    const auto* milestone = ConfigManager::instance()->configGrowthFunds()->GetRecordById(id);
    const auto isDue = [&] {
        return milestone && purchased_growthfund.Get() && HasReachedThisMission(milestone->mission) &&
               !HasClaimThisId(id);
    };
    // The trade pays nothing if the gold isn't due. Otherwise it saves all changes together.
    return Trade{.allowed = isDue}.Make([&] {
        auto claimed = lst_claim_id_growthfund.Get();
        claimed.push_back(id);
        lst_claim_id_growthfund.Set(claimed);
        DSystem::instance()->AddPayMoney(milestone->rewardAmount, TradeFeature::GrowthFund);  // gold
    });
}

void GrowthFundSystem::OnPurchaseGrowthFundComplete() {
    purchased_growthfund.Set(1);
    ShopBankView::TrackSubAction("BUY");  // for analytics
}

void GrowthFundSystem::CheckShowPopUp_GrowthFund() {
    const auto isWanted = [] { return !purchased_growthfund.Get() && !kHasFundPopupShown.Get(); };
    // Runs when the popup's turn has come. The player may have bought the fund since the popup was suggested.
    const auto prepare = [isWanted] {
        const bool isStillWanted = isWanted();
        kHasFundPopupShown.Set(1);
        return isStillWanted;
    };
    if (UnlockedGrowthFund() && isWanted())
        OfferPopups::Suggest(
            {OfferPopups::Name::GROWTH_FUND, Popup_GrowthFundView::DescribedType(), prepare});
}

void GrowthFundSystem::ResetData() {
    purchased_growthfund.Set(0);
    lst_claim_id_growthfund.Set({});
    kHasFundPopupShown.Set(0);
}

// ---- The dot that reminds the player to claim gold

bool GrowthFundNotifier::IsHaveNoti() {
    const GrowthFundSystem& fund = *GrowthFundSystem::instance();
    isGrowthFundUnlocked = *isGrowthFundUnlocked || fund.UnlockedGrowthFund();
    return *isGrowthFundUnlocked && GrowthFundSystem::purchased_growthfund.Get() && !fund.HasClaimAllReward();
}

}  // namespace Orvale
