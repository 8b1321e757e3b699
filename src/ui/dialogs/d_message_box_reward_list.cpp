#include "ui/dialogs/d_message_box_reward_list.h"

#include <algorithm>
#include <utility>

#include "config/config_manager.h"
#include "config/tables/cards/config_box_detail.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/c_debug.h"
#include "game/helpers/game_ids.h"
#include "game/helpers/game_text.h"
#include "game/trade.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/cards/card_system_controller.h"
#include "meta/power/update_power_view.h"
#include "shop/payment_controller.h"
#include "ui/dialogs/shared_box.h"
#include "ui/gui_manager.h"
#include "ui/resource_string_controller.h"
#include "ui/reward_received_manager.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

DESCRIBE(DMessageRewardItem, txtRewardName, txtAmount, imgIcon, Converter)
DESCRIBE(DMessageBoxRewardList, txtTitle, txtCaption, container, Hide)

namespace {

constexpr int kGoldForOwnedGift = 50;
constexpr float kGiftTicketSeconds = 2;
constexpr float kGiftCellScale = 1.5f;  // the widths are those of a screen of 1280 x 720

std::string GiftPictureName(const std::string& picName, int skin) {
    return skin < 1 ? picName : engine::Format("{0}_{1}", picName, skin);
}

// False for a gun that can't be given.
bool IsGiftValid(const GiftRewardData& gift) {
    return gift.RewardType != GiftRewardType::GunSkin ||
           (gift.number == 1 && ConfigManager::instance()->configItem()->GetConfigByName(gift.strValue));
}

}  // namespace

void DMessageRewardItem::SetReward(GiftRewardType rewardType, int amount, int value,
                                   const std::string& strValue) {
    using enum GiftRewardType;
    const GUIManager& screens = *GUIManager::instance();
    const auto show = [this](const std::string& name, const engine::Ref<engine::Picture>& icon) {
        txtRewardName->SetText(engine::ToUpper(name));
        imgIcon->SetPicture(icon);
    };
    const bool isWide = rewardType == GunSkin || rewardType == Card;
    Object().Get<engine::Box>()->SetWidth(kGiftCellScale * (isWide ? SKIN_CELL_WIDTH : NORMAL_CELL_WIDTH));
    Converter->SetActive(false);
    txtAmount->SetText(rewardType == GunSkin || rewardType == Sku ? std::string()
                                                                  : engine::Format("{0:N0}", amount));
    switch (rewardType) {
        case GameMoney:
            return show(DUtil::GetString(5172), screens.GetSpriteBase("Icon_Money0"));
        case PayMoney:
            return show(DUtil::GetString(8431), screens.GetSpriteBase("Icon_Gold0"));
        case SpecialSpaceGameMoney:
            return show(DUtil::GetString(5172), screens.GetSpriteRGBAForceSpecialSpace("Icon_Money3"));
        case GunSkin:
            return ShowGunOrSkin(strValue, value);
        case Card:
            return show(DUtil::GetString(102233),
                        CardSystemController::GetSpriteRGBA(DUtil::GetCardInfoImage(CardRarity{value})));
        case GiftRewardType::Box:
            if (const auto* box = ConfigManager::instance()->configBoxDetail()->GetRecordById(value))
                show(ResourceStringController::GetLocalizedString(box->boxName, ""),
                     CardSystemController::GetSpriteRGBA(box->boxImage));
            return;
        case Sku:
            return show(DUtil::GetString(102229), screens.GetSpriteRGBA("bag_cash_gold"));
        case RaidbossTicket:
            return show(DUtil::GetString(100129), screens.GetSpriteBase("ticket_raidBoss"));
        case HijackTicket:
            return show(DUtil::GetString(100129), screens.GetSpriteBase("ticket_hijack"));
        case None:
            return;
    }
}

void DMessageRewardItem::ShowGunOrSkin(const std::string& picName, int skin) {
    const ItemConfig* gun = ConfigManager::instance()->configItem()->GetConfigByName(picName);
    if (!gun) return;
    const int skinName = ConfigManager::instance()->configItemSkin()->GetSkinNameResourceId(picName, skin);
    txtRewardName->SetText(engine::ToUpper(DUtil::GetString(skinName > 0 ? skinName : gun->idName)));
    GUIManager::instance()->LoadSpriteGunOrSkin(*imgIcon, GiftPictureName(picName, skin));
    const DSystem& game = *DSystem::instance();
    Converter->SetActive(skin < 1 ? game.CheckHaveGun(gun->idItem) : game.isOwnedGunSkin(picName, skin));
}

engine::Ref<DMessageBoxRewardList> DMessageBoxRewardList::instance() {
    return SharedBox<DMessageBoxRewardList>();
}

void DMessageBoxRewardList::Show(std::string title, std::string caption,
                                 std::vector<GiftRewardData> giftRewards) {
    KeepCallbacks();
    lists.push_back({std::move(title), std::move(caption), std::move(giftRewards)});
    if (lists.size() == 1) CreateGiftRewardList();
}

void DMessageBoxRewardList::KeepCallbacks() {
    if (lists.empty()) return;
    if (OnStartClaim) lists.back().onStart = std::exchange(OnStartClaim, nullptr);
    if (OnCompleteClaim) lists.back().onComplete = std::exchange(OnCompleteClaim, nullptr);
}

void DMessageBoxRewardList::CreateGiftRewardList() {
    const List& list = lists.front();
    *EventShortTimeController::ForceNormalSpace = true;
    Object().SetActive(true);
    txtTitle->SetText(engine::ToUpper(list.title));
    txtCaption->SetText(list.rewards.empty() ? "Some error(s) are occurs! Please enter another code"
                                             : list.caption);
    if (list.rewards.empty()) CDebug::LogError("Can't found any reward, please check");
    cells.clear();
    container.Show(list.rewards, [this](DMessageRewardItem& cell, const GiftRewardData& gift) {
        cell.SetReward(gift.RewardType, gift.number, gift.value, gift.strValue);
        cells.emplace_back(&cell);
    });
}

void DMessageBoxRewardList::Hide() {
    if (!Object().IsActiveSelf()) return;
    Object().SetActive(false);
    *EventShortTimeController::ForceNormalSpace = false;
    if (lists.empty()) return;
    KeepCallbacks();
    const List& list = lists.front();
    if (std::ranges::any_of(list.rewards, IsGiftValid)) {
        Trade{.reason = TradeFeature::Giftcode}.Make([&] { ClaimRewards(list.rewards); });
        if (list.onStart) list.onStart();
    }
    DSystem::instance()->StartRoutine(WaitOpenBox());
}

// Cards and boxes become owed here, so that a kill between two of their popups loses none.
void DMessageBoxRewardList::ClaimRewards(const std::vector<GiftRewardData>& rewards) {
    constexpr TradeFeature kReason = TradeFeature::Giftcode;
    DSystem& game = *DSystem::instance();
    RewardReceivedManager& notices = *RewardReceivedManager::instance();
    std::int64_t cash = 0, gold = 0;  // a notice replaces the one before it
    const auto owe = [this](Prize::Kind kind, int id, int amount) {
        const Prize prize{kind, id, amount, BoxEarnLocation::EVENTSHORTTIME};
        OwedPrizes::Add(prize);
        unopened.push_back([prize] { OwedPrizes::HandOver(prize); });
    };
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        const GiftRewardData& gift = rewards[i];
        if (!IsGiftValid(gift)) continue;
        const engine::Vec3 from = cells[i]->Object().Position();
        const auto giveGold = [&](int amount) {
            game.AddPayMoney(amount, kReason);
            notices.AddGold(gold += amount, from, false);
        };
        switch (gift.RewardType) {
            case GiftRewardType::GameMoney:
                game.AddBaseGameMoney(gift.number, kReason);
                notices.AddCash(cash += gift.number, from, false);
                break;
            case GiftRewardType::SpecialSpaceGameMoney:
                game.AddSpecialSpaceGameMoney(gift.number, kReason);
                notices.AddCash(cash += gift.number, from, false);
                break;
            case GiftRewardType::PayMoney:
                giveGold(gift.number);
                break;
            case GiftRewardType::GunSkin:
                Static_UpdatePowerView::CacheOldPower();
                if (cells[i]->IsConverted()) {
                    giveGold(kGoldForOwnedGift);
                    break;
                }
                game.UnlockGunByEvent(gift.strValue, gift.value);
                gift.value < 1 ? notices.AddWeapon(gift.strValue)
                               : notices.AddWeaponSkin(GiftPictureName(gift.strValue, gift.value));
                break;
            case GiftRewardType::Card:
                owe(Prize::Kind::Cards, gift.value, gift.number);
                break;
            case GiftRewardType::Box:
                for (int box = 0; box < gift.number; ++box) owe(Prize::Kind::Box, gift.value, 1);
                break;
            case GiftRewardType::Sku:
                Static_UpdatePowerView::CacheOldPower();
                PaymentController::ApplyPurchase(gift.strValue);
                notices.ShowLastPurchaseReward(from, from);
                break;
            case GiftRewardType::RaidbossTicket:
                game.AddRaidBossTicket(gift.number, false, kReason, kGiftTicketSeconds);
                break;
            case GiftRewardType::HijackTicket:
                game.AddHijackTicket(gift.number, false, kReason, kGiftTicketSeconds);
                break;
            case GiftRewardType::None:
                break;
        }
    }
    notices.ShowReward();
}

engine::Routine<> DMessageBoxRewardList::WaitOpenBox() {
    const engine::Ref<DMessageBoxRewardList> self(
        this);  // the routine is the game's, and may outlive the box
    while (!unopened.empty()) {
        unopened.front()();
        unopened.pop_front();
        while (GUIManager::instance()->IsLastestView(Popup_BoxGachaView::DescribedType()))
            co_await engine::NextFrame();
        if (!self) co_return;
    }
    KeepCallbacks();
    const Action onComplete = std::move(lists.front().onComplete);
    lists.pop_front();
    if (!lists.empty()) CreateGiftRewardList();
    if (onComplete) onComplete();
}

}  // namespace Orvale
