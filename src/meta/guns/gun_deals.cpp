#include "meta/guns/gun_deals.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/progress/config_rank_up.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "core/event_manager.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/helpers/durations.h"
#include "game/helpers/float_extensions.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "liveops/short_time/event_short_time_battle_controller.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/power/update_power_view.h"
#include "meta/quests/daily_quest_manager.h"
#include "meta/tower/tower_info_view.h"
#include "terms/quest_type.h"
#include "terms/shared_text.h"
#include "ui/actions/gui_action_event.h"
#include "ui/d_message_box.h"
#include "ui/game_director.h"

namespace Orvale {

namespace {

constexpr int kClipsWithBoughtGun = 10;
constexpr int kAnyLevel = 0;   // the table of gun stats has one row for each gun, whatever the level
constexpr int kGunItself = 0;  // the index of a gun's own look and its parts, beside those of its skins

// Every type except cash counts as gold.
Price CashOrGold(int type, std::int64_t amount) {
    return PriceType{type} == PriceType::PriceTypeGame ? Price::Cash(amount) : Price::Gold(amount);
}

// Guns that are sold for real money are only part of packs. Both of their prices are 0.
bool IsSoldForRealMoney(const ItemConfig& gun) {
    return PriceType{gun.priceTypeUnlock} == PriceType::PriceIAP;
}
// A level of a crossbow costs parts instead of money.
bool IsLevelPaidInParts(const ItemConfig& gun) { return gun.levelUnlock < 0; }

// Whatever is bought in the Outbreak disappears with the event. This line warns the player before he buys.
// Outside of the Outbreak it is empty.
std::string ExpiryLine() {
    constexpr int kEndsHereText = 28290;
    if (!EventShortTimeController::IsInSpecialSpace()) return "";
    const std::int64_t left = EventShortTimeController::Instance->Remainingtime();
    return "\n" + DUtil::ParseString(kEndsHereText, DUtil::GetFormatClockFromSeconds(left));
}

// When all battles of the Outbreak are won, what is bought there has no more use. So nothing is sold for gold
// then, and the player is told why.
bool RefuseIfUseless(const Price& price) {
    constexpr int kAllWonText = 28291, kNotSoldText = 28294;
    if (!price.IsGold() || !EventShortTimeBattleController::IsAllWon()) return false;
    DMessageBox::instance()->ShowNotice(DUtil::GetString(kAllWonText), DUtil::GetString(kNotSoldText));
    return true;
}

SkinData& SkinsOf(const ItemConfig& gun) {
    return DSystem::instance()->userData->GunSkinData().at(gun.picName);
}

}  // namespace

void GunDeals::AskToBuy(int questionText, int nameText, const Price& price, Action yes) {
    if (RefuseIfUseless(price) || !price.CheckOrOpenBank()) return;
    DMessageBox& box = *DMessageBox::instance();
    const auto hide = [&box] { box.Hide(); };
    // ShowItem prepares the price and its icon. The message that follows shows them.
    box.ShowItem(engine::Format("{0:N0}", price.amount),
                 engine::Picture::Named(price.IsGold() ? "Icons/Loot/Gold" : "Icons/Loot/Cash"));
    box.Show(
        DMessageType::Question, DUtil::GetString(SharedText::kAreYouSure),
        DUtil::GetString(nameText) + "\n" + DUtil::GetString(questionText) + ExpiryLine(),
        [hide, yes = std::move(yes)] {
            hide();
            yes();
        },
        hide, engine::Align::Centre, /*showItem=*/true);
}

// ---- Guns

Price GunDeals::BuyPrice(const ItemConfig& gun) {
    return CashOrGold(gun.priceType, IsSoldForRealMoney(gun) ? 0 : gun.price);
}

Price GunDeals::UnlockPrice(const ItemConfig& gun) {
    const int amount = DSystem::instance()->IsGunSale(gun.idItem) ? gun.priceSale : gun.priceUnlock;
    return CashOrGold(gun.priceTypeUnlock, IsSoldForRealMoney(gun) ? 0 : amount);
}

bool GunDeals::BuyGun(const ItemConfig& gun, const Price& price, TradeFeature reason,
                      const Action& alsoGrant) {
    DSystem& game = *DSystem::instance();
    const int level = game.userData->GunLevel();
    return Trade{.price = price,
                 .reason = reason,
                 .item = std::to_string(gun.idItem),
                 .level = reason == TradeFeature::UnlockGun ? 0 : level,  // only for analytics
                 .allowed = [&] { return price.amount > 0 && !game.CheckHaveGun(gun.idItem); }}
        .Make([&] {
            Static_UpdatePowerView::CacheOldPower();  // the display of the new power counts up from here
            if (game.idGunSale() == gun.idItem) game.SetIdGunSale(0);  // ends the sale of this gun
            game.InventoryUpdate(gun.idItem, level, /*unlock=*/true);  // gives the player the gun
            game.AddBulletGun(gun.idItem, kClipsWithBoughtGun * gun.clipSize());
            if (alsoGrant) alsoGrant();
        });
}

void GunDeals::OfferGun(const ItemConfig& gun, std::string_view title, TradeFeature reason, Action alsoGrant,
                        Action bought, std::string_view caption) {
    const auto buyAt = [&](Price price) {
        return [&gun, price, reason, alsoGrant, bought] {
            DMessageBox::instance()->Hide();
            if (RefuseIfUseless(price)) return;
            const bool isBought = BuyGun(gun, price, reason, alsoGrant);
            if (isBought && bought) bought();
        };
    };
    std::string text(caption);
    if (text.empty()) text = DUtil::GetString(SharedText::kBuyTheGunFirst);
    DMessageBox::instance()->ShowBuyGun(title, text + ExpiryLine(), buyAt(BuyPrice(gun)),
                                        buyAt(UnlockPrice(gun)), &gun);
}

// ---- Levels and ranks

Price GunDeals::LevelPrice(const ItemConfig& gun) {
    const std::int64_t amount = GunSystem::instance()->GetGunUpgradePrice();
    // For a crossbow `amount` counts parts. A Trade takes no money for the type Unknown.
    if (IsLevelPaidInParts(gun)) return {PriceType::Unknown, amount};
    const auto* stats =
        ConfigManager::instance()->configUpgradeItem()->GetConfigByIdLevel(gun.idItem, kAnyLevel);
    return stats ? CashOrGold(stats->priceType, amount) : Price::Cash(amount);
}

bool GunDeals::CanAffordLevel(const ItemConfig& gun) {
    const Price price = LevelPrice(gun);
    return IsLevelPaidInParts(gun) ? SkinsOf(gun).GetPart(kGunItself) >= price.amount : price.IsAffordable();
}

bool GunDeals::RaiseLevel(const ItemConfig& gun) {
    DSystem& game = *DSystem::instance();
    const int level = game.userData->GunLevel();
    const Price price = LevelPrice(gun);
    const auto isPossible = [&] {
        // The trade itself checks whether the player has enough money, but not whether he has enough parts.
        return GunSystem::instance()->CanUpgradeGun() && (!IsLevelPaidInParts(gun) || CanAffordLevel(gun));
    };
    return Trade{.price = price,
                 .reason = TradeFeature::UpgradeWeapon,
                 .item = std::to_string(gun.idItem),
                 .level = price.IsCash() ? level : 0,  // only for analytics
                 .allowed = isPossible}
        .Make([&] {
            if (IsLevelPaidInParts(gun)) SkinsOf(gun).AddPart(kGunItself, -static_cast<int>(price.amount));
            game.InventoryUpdate(gun.idItem, level + 1, /*unlock=*/false);  // raises the level of all guns
            game.dailyQuestManager->Counter(DailyQuestType::UpgradeGun);  // counts the upgrade for the quest
        });
}

bool GunDeals::CanUpgradeRank() {
    const bool hasAllGuns = DSystem::instance()->userData->Inventory().size() >=
                            ConfigManager::instance()->configItem()->records.size();
    return hasAllGuns && !GunSystem::instance()->CanUpgradeGun() &&
           !EventShortTimeController::IsInSpecialSpace();
}

Price GunDeals::RankPrice() {
    const ConfigRankUpRecord* row = ConfigManager::instance()->configRankUp()->GetConfigNextRank();
    if (!row) return Price::Cash(0);  // ranks beyond the table are free
    // The price grows with the square of the rank, and is a multiple of 100.
    const auto rank = static_cast<float>(DSystem::instance()->userData->RankLevel());
    return Price::Cash(
        engine::ToInt(FloatExtensions::RoundTo00(row->A * rank * rank + row->B * rank + row->C)));
}

bool GunDeals::RaiseRank() {
    DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    const int rank = user.RankLevel();
    return Trade{
        .price = RankPrice(), .reason = TradeFeature::UpgradeRank, .level = rank, .allowed = CanUpgradeRank}
        .Make([&] { user.SetRankLevel(rank + 1); });
}

bool GunDeals::CanPayUpgrade() {
    return CanUpgradeRank() ? RankPrice().IsAffordable()
                            : GunSystem::instance()->HasEnoughMoneyToUpgradeGun();
}

// ---- Slots

bool GunDeals::PutInSlot(int slot, int gun) {
    DSystem& game = *DSystem::instance();
    return Trade{.allowed = [&] { return game.CheckHaveGun(gun) && !game.HaveEquipGun(gun); }}.Make(
        [&] { game.EquipedItems(slot, gun); });  // puts the gun into the slot
}

bool GunDeals::Equip(int gun) {
    const DSystem& game = *DSystem::instance();
    for (const int slot : {DataPlayerDefault::Default_SlotEqui1, DataPlayerDefault::Default_SlotEqui2})
        if (!game.userData->EquipedItems().contains(slot)) return PutInSlot(slot, gun);
    if (game.CheckHaveGun(gun) && !game.HaveEquipGun(gun))  // opens the popup that asks for the slot
        GameDirector::Events().HandleEvent(
            GUIActionEvent(UIAction::ChangeEquipment, {engine::Format("changeItemId={0}", gun)}));
    return false;
}

// ---- Skins

bool GunDeals::IsForEarning(const SkinForSaleRecord& sale) {
    using enum PriceType;
    const PriceType type{sale.pricetype};
    return type == FreeOnCompleteMission || type == TimePlayed || type == ZombieKill || type == UnlockAtTower;
}

Price GunDeals::SkinPrice(const SkinForSaleRecord& sale) {
    return IsForEarning(sale) ? Price() : CashOrGold(sale.pricetype, sale.SaleOffPrice());
}

std::int64_t GunDeals::MissingFor(const SkinForSaleRecord& sale) {
    switch (PriceType{sale.pricetype}) {  // for these types `price` is a number of missions, seconds or kills
        case PriceType::FreeOnCompleteMission:
            return sale.price - DSystem::instance()->userData->battleCompleted.Max();
        case PriceType::TimePlayed:  // GetTimeGunPlayed counts ticks
            return sale.price - GunSystem::instance()->GetTimeGunPlayed(sale.picName) /
                                    engine::TimeSpan::FromSeconds(1).ticks;
        case PriceType::ZombieKill:
            return sale.price - GunSystem::instance()->GetKilledZbGun(sale.picName);
        case PriceType::UnlockAtTower:
            // `price` is the floor to win, and CurTower the floor to play next.
            return sale.price + 1 - TowerInfoView::CurTower();
        default:
            return 0;
    }
}

bool GunDeals::GetSkin(const SkinForSaleRecord& sale, const Price& price, TradeFeature reason, bool wear) {
    DSystem& game = *DSystem::instance();
    const int name =
        ConfigManager::instance()->configItemSkin()->GetSkinNameResourceId(sale.picName, sale.skinIndex);
    const auto isAvailable = [&] {
        if (game.HaveSkin(sale.picName, sale.skinIndex)) return false;
        const bool isPaidOrEarned = price.amount > 0 || MissingFor(sale) <= 0;
        return isPaidOrEarned;
    };
    return Trade{.price = price,
                 .reason = reason,
                 .item = std::to_string(name),
                 .level = game.userData->GunLevel(),
                 .allowed = isAvailable}
        .Make([&] {
            Static_UpdatePowerView::CacheOldPower();  // the display of the new power counts up from here
            game.UnlockGunSkinOnly(sale.picName, sale.skinIndex, wear);
            game.CallSkinSaleOffChange();  // nothing listens to this event at present
        });
}

bool GunDeals::WearSkin(const ItemConfig& gun, int skin, const Action& alsoGrant) {
    // IsEnable tells whether the player owns the skin.
    return Trade{.allowed = [&] { return skin == kGunItself || SkinsOf(gun).IsEnable(skin); }}.Make([&] {
        SkinsOf(gun).CurrentIndex = skin;
        if (alsoGrant) alsoGrant();
    });
}

}  // namespace Orvale
