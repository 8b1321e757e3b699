#include "shop/vip_subscription_controller.h"

#include <algorithm>

#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/helpers/limit_end.h"
#include "game/save/stored_value.h"
#include "game/server_config_manager.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "liveops/raid_boss/raid_boss_qz2_view.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/boxes/owed_prizes.h"
#include "shop/offer_popups.h"
#include "ui/dialogs/d_message_box_reward_list.h"
#include "ui/gui_manager.h"
#include "ui/screens/result/control_result.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

using engine::DateTime;

namespace {

constexpr int kLastMissionWithoutVip = 3, kMissionOfVipPopup = 5;
constexpr int kVipRewardTitle = 104059, kVipRewardText = 104060;
constexpr double kGiftedSeconds = 7 * 86400;  // of a subscription that no order stands for

constexpr StoredDate kVipEnd{{{"vip_subscription_expiry_utc", Space::Normal}}, StoredDate::Form::Json};
constexpr StoredDate kLastVipReward{{{"vip_subscription_last_reward_received", Space::Normal}},
                                    StoredDate::Form::Json};
constexpr StoredInt kHasTrial{{"vip_subscription_trial_offer", Space::Normal}, 1};

engine::PerRun<bool> hasVipPopupShown;

DateTime ServerNow() { return ServerConfigManager::instance()->Now(); }

bool OwnsVipSkin() { return DSystem::instance()->isOwnedGunSkin(VIPSubscriptionController::GunSkinReward); }

std::vector<GiftRewardData> DaysReward() {
    using Vip = VIPSubscriptionController;
    std::vector<GiftRewardData> rewards{
        {GiftRewardType::PayMoney, Vip::RewardDailyGold, Vip::RewardDailyGold, ""},
        {GiftRewardType::RaidbossTicket, Vip::RewardDailyRaidbossTicket, Vip::RewardDailyRaidbossTicket, ""}};
    const auto [gun, skin] = GunSkinManager::GunAndSkinOf(Vip::GunSkinReward);
    if (!OwnsVipSkin()) rewards.emplace_back(GiftRewardType::GunSkin, 1, skin, gun);
    return rewards;
}

Prize OwedFor(const GiftRewardData& reward) {
    if (reward.RewardType == GiftRewardType::GunSkin)
        return {.kind = Prize::Kind::Skin, .item = VIPSubscriptionController::GunSkinReward};
    return {.kind = reward.RewardType == GiftRewardType::PayMoney ? Prize::Kind::Gold
                                                                  : Prize::Kind::RaidBossTicket,
            .amount = reward.number,
            .reason = TradeFeature::Giftcode};
}

void ShowTicketsInRaid() {
    if (const auto& raid = RaidBoss_QZ2_View::Instance; raid && raid->IsActive())
        raid->SetUp_RaidBossMissionInfo();
}

// The end that the store tells goes by its own clock, and ours may not be known yet.
engine::Routine<> SyncVipEnd(DateTime end) {
    co_await engine::Until([] { return ServerConfigManager::instance()->HaveServerTime; });
    VIPSubscriptionController::SyncSubscriptionExpireTime((end - engine::WallClock::UtcNow()).TotalSeconds());
}

}  // namespace

// ---- How long it runs

bool VIPSubscriptionController::IsUnlock() {
    return DSystem::instance()->userData->battleCompleted.Max() > kLastMissionWithoutVip;
}

bool VIPSubscriptionController::IsActive() { return GetRemainingSubscriptionTimeSeconds() > 0; }

double VIPSubscriptionController::GetRemainingSubscriptionTimeSeconds() {
    const auto end = kVipEnd.Get();
    if (!end || !ServerConfigManager::instance()->HaveServerTime || *end <= ServerNow()) return -1;
    return (*end - ServerNow()).TotalSeconds();
}

bool VIPSubscriptionController::TrialOffer() { return kHasTrial.Get(); }

// An end that has passed is kept: a wrong clock may only say so.
void VIPSubscriptionController::SyncSubscriptionExpireTime(double remainingTotalSeconds) {
    kVipEnd.Set(ServerNow() + engine::TimeSpan::FromSeconds(remainingTotalSeconds));
}

void VIPSubscriptionController::SyncWithOrders(const std::vector<engine::StoreOrder>& orders) {
    std::optional<DateTime> end;
    for (const engine::StoreOrder& order : orders)
        if (order.product == SKU && order.state != engine::OrderState::Open && order.ends)
            end = std::max(end.value_or(*order.ends), *order.ends);
    const engine::StoreProduct* sold = engine::Store::Current().Find(SKU);
    kHasTrial.Set(!end && sold && sold->hasTrial);
    if (end) DSystem::instance()->StartRoutine(SyncVipEnd(*end));
}

// ---- What it brings

bool VIPSubscriptionController::GrantDailyReward() {
    const DateTime today = engine::WallClock::Now().Date();
    auto last = kLastVipReward.Get();
    if (last && LimitEnd(*last, today)) kLastVipReward.Set(last);
    if (last == today) return false;
    std::vector<GiftRewardData> rewards;
    Trade{.reason = TradeFeature::Giftcode}.Make([&] {
        EventShortTimeController::InNormalSpace([&] {
            rewards = DaysReward();
            for (const GiftRewardData& reward : rewards) OwedPrizes::Add(OwedFor(reward));
        });
        kLastVipReward.Set(today);
    });
    const auto box = DMessageBoxRewardList::instance();
    box->Show(DUtil::GetString(kVipRewardTitle), DUtil::GetString(kVipRewardText), rewards, [rewards] {
        for (const GiftRewardData& reward : rewards) OwedPrizes::Strike(OwedFor(reward));
    });
    box->OnCompleteClaim = ShowTicketsInRaid;
    return true;
}

PurchaseRewards VIPSubscriptionController::OnSubscribed() {
    if (kVipEnd.Get() <= ServerNow()) SyncSubscriptionExpireTime(kGiftedSeconds);
    if (GUIManager::instance()->IsLastestView(Popup_VipSubscriptionView::DescribedType()))
        Popup_VipSubscriptionView::CloseImmediately();
    if (const auto& result = ControlResult::Instance; result && result->IsActive()) result->OnSubscribeVIP();
    return GrantDailyReward() ? PurchaseRewards{{PurchaseRewardType::Other, 1}} : PurchaseRewards();
}

void VIPSubscriptionController::CheckShowPopupVIPSubscription() {
    if (IsActive()) GrantDailyReward();  // unless he has had it; the game may have ended before
    if (*hasVipPopupShown || DSystem::instance()->userData->battleCompleted.Max() != kMissionOfVipPopup)
        return;
    OfferPopups::Suggest({.name = OfferPopups::Name::VIPSUBSCRIPTION,
                          .screen = Popup_VipSubscriptionView::DescribedType(),
                          .prepare = [] { return !std::exchange(*hasVipPopupShown, true); },
                          .isOnlyChance = true});
}

}  // namespace Orvale
