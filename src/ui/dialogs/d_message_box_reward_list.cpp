#include "ui/dialogs/d_message_box_reward_list.h"

#include <algorithm>
#include <utility>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/c_debug.h"
#include "game/trade.h"
#include "guns/gun_skin_manager.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/power/update_power_view.h"
#include "shop/payment_controller.h"
#include "ui/dialogs/d_message_reward_item.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/reward_received_manager.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/second_click.h"

namespace Orvale {

DESCRIBE(DMessageBoxRewardList, txtTitle, txtCaption, container, window, templateRwItem, Hide)

namespace {

constexpr int kGoldForOwnedGift = 50;    // the player gets this instead of a gun or skin that he has already
constexpr float kGiftTicketSeconds = 2;  // how long the notice of new tickets stays
constexpr float kWidestGiftWindow = 1284;  // pixels on a screen with 1080 lines

// Returns false for a gun or skin that doesn't exist, or that would be granted more than once. The player
// doesn't get such gifts.
bool IsGiftValid(const GiftRewardData& gift) {
    return gift.RewardType != GiftRewardType::GunSkin ||
           (gift.number == 1 && ConfigManager::instance()->configItem()->GetConfigByName(gift.strValue));
}

}  // namespace

engine::Ref<DMessageBoxRewardList> DMessageBoxRewardList::instance() {
    return GuiManager::instance()->dMessageBoxRewardList();
}

void DMessageBoxRewardList::Show(std::string title, std::string caption,
                                 std::vector<GiftRewardData> giftRewards, Action withGrant) {
    KeepCallbacks();
    lists.push_back({std::move(title), std::move(caption), std::move(giftRewards), std::move(withGrant)});
    if (lists.size() == 1) SetupGetReward();
}

void DMessageBoxRewardList::KeepCallbacks() {
    if (lists.empty()) return;
    if (OnStartClaim) lists.back().onStart = std::exchange(OnStartClaim, nullptr);
    if (OnCompleteClaim) lists.back().onComplete = std::exchange(OnCompleteClaim, nullptr);
}

// The player may be in the Outbreak, an event with a campaign and money of its own. But these rewards belong
// to his normal game. So while the box is open, everything is shown as in the normal game.
void DMessageBoxRewardList::SetupGetReward() {
    IgnoreSecondClick();
    const List& list = lists.front();
    *EventShortTimeController::ForceNormalSpace = true;
    Object().SetActive(true);
    txtTitle->SetText(engine::ToUpper(list.title));
    txtCaption->SetText(list.rewards.empty() ? "Some error(s) are occurs! Please enter another code"
                                             : list.caption);
    if (list.rewards.empty()) CDebug::LogError("Can't found any reward, please check");
    CreateGiftRewardList(list.rewards);
}

void DMessageBoxRewardList::CreateGiftRewardList(const std::vector<GiftRewardData>& giftRewards) {
    while (container->ChildCount() > 0) container->Child(0).DestroyNow();
    cells.clear();
    for (const GiftRewardData& gift : giftRewards) {
        cells.push_back(templateRwItem->Clone(container.Get())->Get<DMessageRewardItem>());
        cells.back()->SetReward(gift.RewardType, gift.number, gift.value, gift.strValue);
    }
    window->SetWidth(std::min(container->Get<engine::Box>()->WantedWidth(), kWidestGiftWindow));
}

// In spite of its name, this grants the rewards, too.
void DMessageBoxRewardList::Hide() {
    if (!Object().IsActiveSelf()) return;
    Object().SetActive(false);
    IgnoreSecondClick();
    *EventShortTimeController::ForceNormalSpace = false;
    if (lists.empty()) return;
    KeepCallbacks();
    const List& list = lists.front();
    // If no gift can be granted, `withGrant` doesn't run either. So a gift code, for example, can be used
    // again.
    if (std::ranges::any_of(list.rewards, IsGiftValid)) {
        EventShortTimeController::InNormalSpace([&] {
            // This trade has no price. It only makes sure that everything in it is saved together.
            Trade{.reason = TradeFeature::Giftcode}.Make([&] {
                if (list.withGrant) list.withGrant();
                ClaimRewardAction(list.rewards);
            });
        });
        if (list.onStart) list.onStart();
    }
    DSystem::instance()->StartRoutine(WaitOpenBox());
}

// Everything is granted at once, except for cards and boxes, which open one after the other. Cards and boxes
// are saved as "owed". If the process ends before all of them are open, the player gets the rest later.
void DMessageBoxRewardList::ClaimRewardAction(const std::vector<GiftRewardData>& rewards) {
    constexpr TradeFeature kReason = TradeFeature::Giftcode;  // for all lists, whatever the rewards are for
    DSystem& game = *DSystem::instance();
    RewardReceivedManager& notices = *RewardReceivedManager::instance();
    // The sums so far. AddCash and AddGold replace the amount of an earlier call, so they always get the sum.
    std::int64_t cash = 0, gold = 0;
    // `id` is the id of the box, or the rarity of the cards. All of them count as rewards of the Outbreak
    // (EVENTSHORTTIME), even if they come from a gift code.
    const auto openLater = [this](Prize::Kind kind, int id, int amount) {
        const Prize prize{kind, id, amount, BoxEarnLocation::EVENTSHORTTIME};
        OwedPrizes::Add(prize);
        unopened.push_back([prize] { OwedPrizes::HandOver(prize); });
    };
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        const GiftRewardData& gift = rewards[i];
        if (!IsGiftValid(gift)) continue;
        const engine::Vec3 from = cells[i]->Object().Position();
        const auto showCash = [&] {
            cash += gift.number;
            notices.AddCash(cash, from, /*pending=*/false);  // ShowReward below shows everything together
        };
        const auto giveGold = [&](int amount) {
            game.AddPayMoney(amount, kReason);
            gold += amount;
            notices.AddGold(gold, from, /*pending=*/false);
        };
        switch (gift.RewardType) {
            case GiftRewardType::GameMoney:
                game.AddBaseGameMoney(gift.number, kReason);
                showCash();
                break;
            case GiftRewardType::SpecialSpaceGameMoney:
                game.AddSpecialSpaceGameMoney(gift.number, kReason);
                showCash();
                break;
            case GiftRewardType::PayMoney:
                giveGold(gift.number);
                break;
            case GiftRewardType::GunSkin:
                Static_UpdatePowerView::CacheOldPower();  // to show later how much the gun has added
                if (cells[i]->IsConverted()) {
                    giveGold(kGoldForOwnedGift);
                    break;
                }
                game.UnlockGunByEvent(gift.strValue, gift.value);
                if (gift.value < 1)
                    notices.AddWeapon(gift.strValue);
                else
                    notices.AddWeaponSkin(GunSkinManager::LookName(gift.strValue, gift.value));
                break;
            case GiftRewardType::Card:
                openLater(Prize::Kind::Cards, gift.value, gift.number);
                break;
            case GiftRewardType::Box:
                for (int box = 0; box < gift.number; ++box)
                    openLater(Prize::Kind::Box, gift.value, /*amount=*/1);
                break;
            case GiftRewardType::Sku:  // a pack from the platform's store
                Static_UpdatePowerView::CacheOldPower();
                PaymentController::ApplyPurchase(gift.strValue);
                notices.ShowLastPurchaseReward(from, from);
                break;
            // `hidesNumber` is false, so a number floats up that tells how many tickets are new.
            case GiftRewardType::RaidbossTicket:
                game.AddRaidBossTicket(gift.number, /*hidesNumber=*/false, kReason, kGiftTicketSeconds);
                break;
            case GiftRewardType::HijackTicket:
                game.AddHijackTicket(gift.number, /*hidesNumber=*/false, kReason, kGiftTicketSeconds);
                break;
            case GiftRewardType::None:
                break;
        }
    }
    notices.ShowReward();
}

engine::Routine<> DMessageBoxRewardList::WaitOpenBox() {
    // DSystem runs this routine, because this object is switched off by now. So the box may be destroyed
    // first.
    const engine::Ref<DMessageBoxRewardList> self(this);
    while (!unopened.empty()) {
        EventShortTimeController::InNormalSpace(unopened.front());
        unopened.pop_front();
        while (GUIManager::instance()->IsLastestView(Popup_BoxGachaView::DescribedType()))
            co_await engine::NextFrame();
        if (!self) co_return;
    }
    KeepCallbacks();
    const Action onComplete = std::move(lists.front().onComplete);
    lists.pop_front();
    if (!lists.empty()) SetupGetReward();
    if (onComplete) onComplete();
}

}  // namespace Orvale
