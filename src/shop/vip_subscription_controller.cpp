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
// A new subscription runs for a week. SyncWithOrders later replaces its end by that of the store's order. If
// the subscription was a gift from a mail or a code, there is no order, and the week stays.
constexpr double kFirstPeriodSeconds = 7 * 86400;

// The end of the subscription, and the day of the last daily reward. `Form::Json` says how they are stored.
constexpr StoredDate kVipEnd{{{"vip_subscription_expiry_utc", Space::Normal}}, StoredDate::Form::Json};
constexpr StoredDate kLastVipReward{{{"vip_subscription_last_reward_received", Space::Normal}},
                                    StoredDate::Form::Json};
// 1 if the first week would cost the player nothing. This counts as true until the store has sent its orders.
constexpr StoredInt kHasTrial{{"vip_subscription_trial_offer", Space::Normal}, /*missing=*/1};

engine::PerRun<bool> hasVipPopupShown;

DateTime ServerNow() { return ServerConfigManager::instance()->Now(); }

bool OwnsVipSkin() { return DSystem::instance()->isOwnedGunSkin(VIPSubscriptionController::GunSkinReward); }

// Today's reward. Until the player owns the subscription's gun skin, the reward contains it. Each entry has
// the kind of reward, the amount, a second number (the amount again, or the skin) and the name of the gun.
// `PayMoney` is gold.
std::vector<GiftRewardData> DaysReward() {
    using Vip = VIPSubscriptionController;
    std::vector<GiftRewardData> rewards{
        {GiftRewardType::PayMoney, Vip::RewardDailyGold, Vip::RewardDailyGold, ""},
        {GiftRewardType::RaidbossTicket, Vip::RewardDailyRaidbossTicket, Vip::RewardDailyRaidbossTicket, ""}};
    const auto [gun, skin] = GunSkinManager::GunAndSkinOf(Vip::GunSkinReward);
    if (!OwnsVipSkin()) rewards.emplace_back(GiftRewardType::GunSkin, 1, skin, gun);
    return rewards;
}

// The same reward as an entry of OwedPrizes, which keeps what the player must still receive. Analytics count
// this reward among the gift codes.
Prize OwedFor(const GiftRewardData& reward) {
    if (reward.RewardType == GiftRewardType::GunSkin)
        return {.kind = Prize::Kind::Skin, .item = VIPSubscriptionController::GunSkinReward};
    return {.kind = reward.RewardType == GiftRewardType::PayMoney ? Prize::Kind::Gold
                                                                  : Prize::Kind::RaidBossTicket,
            .amount = reward.number,
            .reason = TradeFeature::Giftcode};
}

// Updates the number of tickets if the screen of the raid boss is open.
void ShowTicketsInRaid() {
    if (const auto& raid = RaidBoss_QZ2_View::Instance; raid && raid->IsActive())
        raid->SetUp_RaidBossMissionInfo();
}

// The game measures the subscription by its server's time, which may not be known yet. The store's clock can
// differ from the server's, so only the time that is left is passed on.
engine::Routine<> SyncVipEnd(DateTime end) {
    co_await engine::Until([] { return ServerConfigManager::instance()->HaveServerTime; });
    VIPSubscriptionController::SyncSubscriptionExpireTime((end - engine::WallClock::UtcNow()).TotalSeconds());
}

}  // namespace

// ---- How long the subscription runs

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

// An end in the past is stored, too. Such an end may only seem to be in the past because a clock is wrong.
void VIPSubscriptionController::SyncSubscriptionExpireTime(double remainingTotalSeconds) {
    kVipEnd.Set(ServerNow() + engine::TimeSpan::FromSeconds(remainingTotalSeconds));
}

void VIPSubscriptionController::SyncWithOrders(const std::vector<engine::StoreOrder>& orders) {
    std::optional<DateTime> end;  // the latest end; empty if the player has never subscribed
    for (const engine::StoreOrder& order : orders) {
        const bool isPaid = order.state != engine::OrderState::Open;
        if (order.product == SKU && isPaid && order.ends)
            end = std::max(end.value_or(*order.ends), *order.ends);
    }
    const engine::StoreProduct* sold = engine::Store::Current().Find(SKU);
    kHasTrial.Set(!end && sold && sold->hasTrial);
    if (end) DSystem::instance()->StartRoutine(SyncVipEnd(*end));
}

// ---- What the subscription brings

bool VIPSubscriptionController::GrantDailyReward() {
    const DateTime today = engine::WallClock::Now().Date();
    // The last reward can have a date in the future if the device's clock was wrong. Such a date becomes
    // today, so that the player has to wait only until tomorrow.
    auto lastDay = kLastVipReward.Get();
    const bool wasInFuture = lastDay && LimitEnd(*lastDay, today);  // also changes `lastDay`
    if (wasInFuture) kLastVipReward.Set(lastDay);
    if (lastDay == today) return false;
    std::vector<GiftRewardData> rewards;
    // The box gives the rewards when the player presses OK. Until then OwedPrizes keeps them, so that they
    // aren't lost if the process is killed. These rewards always belong to the normal game, even if the
    // player is in the Outbreak (an event) now.
    Trade{.reason = TradeFeature::Giftcode}.Make([&] {
        EventShortTimeController::InNormalSpace([&] {
            rewards = DaysReward();
            for (const GiftRewardData& reward : rewards) OwedPrizes::Add(OwedFor(reward));
        });
        kLastVipReward.Set(today);
    });
    const auto box = DMessageBoxRewardList::instance();
    box->Show(DUtil::GetString(kVipRewardTitle), DUtil::GetString(kVipRewardText), rewards, [rewards] {
        // The player has the rewards now, so they are no longer owed.
        for (const GiftRewardData& reward : rewards) OwedPrizes::Strike(OwedFor(reward));
    });
    box->OnCompleteClaim = ShowTicketsInRaid;
    return true;
}

// If the box with the daily reward opens, this returns a reward of the type `Other`. That prevents the
// message that the purchase is complete.
PurchaseRewards VIPSubscriptionController::OnSubscribed() {
    const bool hasNoEndAhead = kVipEnd.Get() <= ServerNow();  // also true if no end is stored
    if (hasNoEndAhead) SyncSubscriptionExpireTime(kFirstPeriodSeconds);
    if (GUIManager::instance()->IsLastestView(Popup_VipSubscriptionView::DescribedType()))
        Popup_VipSubscriptionView::CloseImmediately();
    // On the result of a mission, the subscriber gets the extra cash for this mission at once.
    if (const auto& result = ControlResult::Instance; result && result->IsActive()) result->OnSubscribeVIP();
    return GrantDailyReward() ? PurchaseRewards{{PurchaseRewardType::Other, 1}} : PurchaseRewards();
}

void VIPSubscriptionController::CheckShowPopupVIPSubscription() {
    if (IsActive()) GrantDailyReward();
    // The popup is due only until the player has won the next mission.
    if (*hasVipPopupShown || DSystem::instance()->userData->battleCompleted.Max() != kMissionOfVipPopup)
        return;
    OfferPopups::Suggest({.name = OfferPopups::Name::VIPSUBSCRIPTION,
                          .screen = Popup_VipSubscriptionView::DescribedType(),
                          .prepare = [] { return !std::exchange(*hasVipPopupShown, true); },
                          .isOnlyChance = true});
}

}  // namespace Orvale
