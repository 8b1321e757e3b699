#include "shop/promotions/promotion_system.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "core/is_one_of.h"
#include "core/product_name.h"
#include "engine/core/log.h"
#include "engine/data/settings_store.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/d_define.h"
#include "game/user_data.h"
#include "liveops/passes/pass_system.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "loading/download_manager.h"
#include "meta/boxes/combo_card_box_system.h"

namespace Orvale {

DESCRIBE(PromotionSystem)

namespace {

// The normal game and the Outbreak each have lists of their own.
constexpr StoredJson<PromotionSystem::Unlocked> kUnlockedPacks{{{"dic_promo_unlocked"}}};
constexpr StoredJson<std::vector<std::string>> kOwnedPacks{{{"list_promo_owned"}}};
// UserOwnedSkinOrWeapon is always false for these packs. They stay on offer whatever the player owns.
constexpr std::string_view kAlwaysOffered[] = {PRODUCT("promo.destruction"), PRODUCT("promo.exclusivedeal")};
constexpr double kMostOfSkins = 0.6;  // a player who owns this part of the skins in a pack no longer needs it

ConfigPromotionPacks& PackTable() { return *ConfigManager::instance()->configPromotionPacks(); }

bool IsGunOrSkin(const PromotionSystem::Item& item) {
    return item.itemType == ItemType::WEAPON || item.itemType == ItemType::WEAPON_SKIN;
}

// In the table, the gun "0" stands for one that ChooseStarterGun chooses for each player.
bool LacksItsGun(const PromotionSystem::Item& item) { return IsGunOrSkin(item) && item.gunPic == "0"; }

}  // namespace

PromotionSystem::PromotionSystem() = default;
PromotionSystem::~PromotionSystem() = default;

void PromotionSystem::OnCreate() { Object().Root().Persist(); }  // stays when another scene loads

// ---- The player's packs

auto PromotionSystem::CurrentPacks() -> Packs& {
    return EventShortTimeController::IsInSpecialSpace() ? ofOutbreak : normal;
}

auto PromotionSystem::Dic_PromoPacksUnlocked() -> Unlocked& {
    if (!CurrentPacks().unlocked) ReadUnlocked();
    return *CurrentPacks().unlocked;
}

// Drops packs that are missing in the table, and packs whose gun was never chosen.
void PromotionSystem::ReadUnlocked() {
    Unlocked& unlocked = CurrentPacks().unlocked.emplace(kUnlockedPacks.Get());
    for (auto pack = unlocked.begin(); pack != unlocked.end();) {
        if (pack->second.items.empty()) pack->second.items = ItemsFor(pack->first);
        const bool isKnown = PackTable().GetConfigBySku(pack->first);
        if (!isKnown) engine::log::Info("--> promotion: cannot find config " + pack->first + " -> remove");
        const bool hasAllGuns = std::ranges::none_of(pack->second.items, LacksItsGun);
        pack = isKnown && hasAllGuns ? std::next(pack) : unlocked.erase(pack);
    }
    if (&CurrentPacks() == &normal) StartDealsOfNewDay();  // deals belong to the normal game
}

std::vector<std::string>& PromotionSystem::Lst_PromoSkuOwned() {
    if (!CurrentPacks().owned) CurrentPacks().owned = kOwnedPacks.Get();
    return *CurrentPacks().owned;
}

void PromotionSystem::SavePromoData() {
    kUnlockedPacks.Set(Dic_PromoPacksUnlocked());
    kOwnedPacks.Set(Lst_PromoSkuOwned());
    engine::SettingsStore::Flush();
}

bool PromotionSystem::OwnedThisPromo(std::string_view sku) { return IsOneOf(sku, Lst_PromoSkuOwned()); }

void PromotionSystem::ClearEventPacks() {
    ofOutbreak = {};
    kUnlockedPacks.Set({}, Space::Event);
    kOwnedPacks.Set({}, Space::Event);
}

void PromotionSystem::ClearOwnedSku() {
    Lst_PromoSkuOwned().clear();
    DSystem::instance()->userData->subscriptionAdsOfferEndTime = -1;  // the player sees ads again
    SavePromoData();
}

void PromotionSystem::ClearOwnedSku(std::string_view sku) {
    current_ads_sku.Set("");
    std::erase(Lst_PromoSkuOwned(), sku);
}

void PromotionSystem::ClearUnlockedPromo() {
    Dic_PromoPacksUnlocked().clear();
    CurrentPacks().battlesSincePopup.clear();
    SavePromoData();
}

// ---- The things in a pack

auto PromotionSystem::ItemsFor(std::string_view sku) -> std::vector<Item> {
    // These packs contain the skins of the last season of the quest pass. Only one of them is on offer.
    if (PassSystem::IsOneOfDailyPassEndSeasonSkinPacks(sku))
        return sku == PassSystem::GetCurrentDailyPassEndSeasonSkinPackSKU()
                   ? PassSystem::GetCurrentDailyPassEndSeasonSkinPackItems()
                   : std::vector<Item>();
    std::vector<Item> items;
    for (const Item* item : ConfigManager::instance()->configPromotionPacksItems()->GetItemsBySku(sku))
        items.push_back(*item);
    if (std::ranges::none_of(items, LacksItsGun)) return items;
    const PromoPacksData* unlocked = Dic_PromoPacksUnlocked().Find(sku);
    if (!unlocked || unlocked->items.empty()) {
        ChooseStarterGun(sku, items);
        return items;
    }
    // The pack is already unlocked, and keeps the gun and the skin that were chosen then. It contains only
    // one gun and one skin, so the type is enough to find them.
    for (Item& item : items) {
        const auto chosen = std::ranges::find(unlocked->items, item.itemType, &Item::itemType);
        if (LacksItsGun(item) && chosen != unlocked->items.end()) item.gunPic = chosen->gunPic;
    }
    return items;
}

bool PromotionSystem::UserOwnedSkinOrWeapon(std::string_view sku) {
    if (IsOneOf(sku, kAlwaysOffered)) return false;
    std::vector<Item> items = ItemsFor(sku);
    if (items.empty()) return true;  // the pack has nothing for the player, so it isn't worth offering either
    std::erase_if(items, [](const Item& item) { return !IsGunOrSkin(item); });
    const DSystem& game = *DSystem::instance();
    double ownedSkins = 0;  // how many skins of the pack the player owns
    for (const Item& item : items) {
        if (item.itemType == ItemType::WEAPON && game.CheckHaveGun(game.GetGunID(item.gunPic))) return true;
        if (item.itemType == ItemType::WEAPON_SKIN) ownedSkins += game.isOwnedGunSkin(item.gunPic);
    }
    // `items` can also contain a gun that the player lacks. It counts like a skin that he lacks.
    return ownedSkins > 0 && ownedSkins / static_cast<double>(items.size()) >= kMostOfSkins;
}

bool PromotionSystem::HaveRequiredBundle(std::string_view sku) {
    const auto items = ConfigManager::instance()->configPromotionPacksItems()->GetItemsBySku(sku);
    return std::ranges::all_of(items, [](const Item* item) {
        // Only cards need a download of their own.
        const auto* bundle = DDefine::dic_Promotion_RequiredBundle.Find(item->itemType);
        return !bundle || DownloadManager::Instance()->IsBundleCached(std::string(*bundle));
    });
}

bool PromotionSystem::HasCardItems(std::string_view sku) {
    const auto items = ConfigManager::instance()->configPromotionPacksItems()->GetItemsBySku(sku);
    return std::ranges::any_of(items, [](const Item* item) { return item->itemType == ItemType::CARD; });
}

// ---- A purchase

void PromotionSystem::OnPurchasePromoPacksComplete(std::string_view sku) {
    const Pack* pack = PackTable().GetConfigBySku(sku);
    // A mail may give a pack of the Outbreak to a player who isn't in it, or the other way round. The table
    // of the current game lacks such a pack.
    if (!pack) return;
    if (pack->packType == PromotionPackType::REMOVE_ADS) {
        current_ads_sku.Set(sku);
        if (!IsSubscriptionAdsForever()) ChangeForeverAdsPackPrice(sku);
    }
    // Most packs are sold only once, and the last branch adds them to the list of owned packs. The others
    // come back later, so each kind notes the purchase in its own way.
    if (pack->packType == PromotionPackType::PIGGYBANK) {
        OnPurchasePiggyBankComplete();
    } else if (pack->packType == PromotionPackType::EXCLUSIVE) {
        ExclusiveSkin.Set("");
    } else if (IsDealOfTheDaySku(sku)) {
        RaiseDealOfTheDay();
    } else if (IsDealOfTheWeekSku(sku)) {
        DatePurchaseDealOfTheWeek.Set(MondayNextWeek());
    } else if (PassSystem::IsOneOfDailyPassEndSeasonSkinPacks(sku)) {
        UserDailyPassData& pass = PassSystem::instance()->DailyPassData();
        pass.boughtLastSeasonEndSeasonSkinPack = true;
        pass.SaveDataPass();
    } else if (ComboCardBoxSystem::IsComboCardBoxSku(sku)) {
        ComboCardBoxSystem::BoughtComboCardBoxPackToday.Set(true);
    } else if (!pack->IsForGold() && !OwnedThisPromo(sku)) {
        Lst_PromoSkuOwned().emplace_back(sku);
    }
    SavePromoData();
}

}  // namespace Orvale
