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

constexpr StoredJson<PromotionSystem::Unlocked> kUnlockedPacks{{{"dic_promo_unlocked"}}};
constexpr StoredJson<std::vector<std::string>> kOwnedPacks{{{"list_promo_owned"}}};
constexpr std::string_view kNeverOwned[] = {PRODUCT("promo.destruction"), PRODUCT("promo.exclusivedeal")};
constexpr double kOwnedShareOfSkins = 0.6;  // from which on a pack of skins is no offer any more

ConfigPromotionPacks& PackTable() { return *ConfigManager::instance()->configPromotionPacks(); }

bool IsGunContent(const PromotionSystem::Item& item) {
    return item.itemType == ItemType::WEAPON || item.itemType == ItemType::WEAPON_SKIN;
}

// The table leaves the gun to be chosen for the player.
bool LacksItsGun(const PromotionSystem::Item& item) { return IsGunContent(item) && item.gunPic == "0"; }

}  // namespace

PromotionSystem::PromotionSystem() = default;
PromotionSystem::~PromotionSystem() = default;

void PromotionSystem::OnCreate() { Object().Root().Persist(); }

// ---- What he has

auto PromotionSystem::Here() -> Packs& {
    return EventShortTimeController::IsInSpecialSpace() ? ofEvent : normal;
}

auto PromotionSystem::Dic_PromoPacksUnlocked() -> Unlocked& {
    if (!Here().unlocked) ReadUnlocked();
    return *Here().unlocked;
}

void PromotionSystem::ReadUnlocked() {
    Unlocked& unlocked = Here().unlocked.emplace(kUnlockedPacks.Get());
    for (auto pack = unlocked.begin(); pack != unlocked.end();) {
        if (pack->second.items.empty()) pack->second.items = ItemsFor(pack->first);
        const bool isKnown = PackTable().GetConfigBySku(pack->first);
        if (!isKnown) engine::log::Info("--> promotion: cannot find config " + pack->first + " -> remove");
        const bool isWhole = std::ranges::none_of(pack->second.items, LacksItsGun);
        pack = isKnown && isWhole ? std::next(pack) : unlocked.erase(pack);
    }
    if (&Here() == &normal) TurnDealOfTheDay();
}

std::vector<std::string>& PromotionSystem::Lst_PromoSkuOwned() {
    if (!Here().owned) Here().owned = kOwnedPacks.Get();
    return *Here().owned;
}

void PromotionSystem::SavePromoData() {
    kUnlockedPacks.Set(Dic_PromoPacksUnlocked());
    kOwnedPacks.Set(Lst_PromoSkuOwned());
    engine::SettingsStore::Flush();
}

bool PromotionSystem::OwnedThisPromo(std::string_view sku) { return IsOneOf(sku, Lst_PromoSkuOwned()); }

void PromotionSystem::ClearEventPacks() {
    ofEvent = {};
    kUnlockedPacks.Set({}, Space::Event);
    kOwnedPacks.Set({}, Space::Event);
}

void PromotionSystem::ClearOwnedSku() {
    Lst_PromoSkuOwned().clear();
    DSystem::instance()->userData->subscriptionAdsOfferEndTime = -1;
    SavePromoData();
}

void PromotionSystem::ClearOwnedSku(std::string_view sku) {
    current_ads_sku.Set("");
    std::erase(Lst_PromoSkuOwned(), sku);
}

void PromotionSystem::ClearUnlockedPromo() {
    Dic_PromoPacksUnlocked().clear();
    Here().missionPacing.clear();
    SavePromoData();
}

// ---- What a pack holds

auto PromotionSystem::ItemsFor(std::string_view sku) -> std::vector<Item> {
    if (PassSystem::IsOneOfDailyPassEndSeasonSkinPacks(sku))
        return sku == PassSystem::GetCurrentDailyPassEndSeasonSkinPackSKU()
                   ? PassSystem::GetCurrentDailyPassEndSeasonSkinPackItems()
                   : std::vector<Item>();
    std::vector<Item> items;
    for (const Item* item : ConfigManager::instance()->configPromotionPacksItems()->GetItemsBySku(sku))
        items.push_back(*item);
    if (std::ranges::none_of(items, LacksItsGun)) return items;
    const PromoPacksData* own = Dic_PromoPacksUnlocked().Find(sku);
    if (!own || own->items.empty()) {
        ChooseStarterGun(sku, items);
        return items;
    }
    for (Item& item : items) {
        const auto chosen = std::ranges::find(own->items, item.itemType, &Item::itemType);
        if (LacksItsGun(item) && chosen != own->items.end()) item.gunPic = chosen->gunPic;
    }
    return items;
}

bool PromotionSystem::UserOwnedSkinOrWeapon(std::string_view sku) {
    if (IsOneOf(sku, kNeverOwned)) return false;
    std::vector<Item> items = ItemsFor(sku);
    if (items.empty()) return true;
    std::erase_if(items, [](const Item& item) { return !IsGunContent(item); });
    const DSystem& game = *DSystem::instance();
    double ownedSkins = 0;
    for (const Item& item : items) {
        if (item.itemType == ItemType::WEAPON && game.CheckHaveGun(game.GetGunID(item.gunPic))) return true;
        if (item.itemType == ItemType::WEAPON_SKIN) ownedSkins += game.isOwnedGunSkin(item.gunPic);
    }
    return ownedSkins > 0 && ownedSkins / static_cast<double>(items.size()) >= kOwnedShareOfSkins;
}

bool PromotionSystem::HaveRequiredBundle(std::string_view sku) {
    const auto items = ConfigManager::instance()->configPromotionPacksItems()->GetItemsBySku(sku);
    return std::ranges::all_of(items, [](const Item* item) {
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
    if (!pack) return;  // a mail has named what is sold only in the other space
    if (pack->packType == PromotionPackType::REMOVE_ADS) {
        current_ads_sku.Set(sku);
        if (!IsSubscriptionAdsForever()) ChangeForeverAdsPackPrice(sku);
    }
    if (pack->packType == PromotionPackType::PIGGYBANK) {
        OnPurchasePiggyBankComplete();
    } else if (pack->packType == PromotionPackType::EXCLUSIVE) {
        ExclusiveSkin.Set("");
    } else if (IsDealOfTheDaySku(sku)) {
        ClimbDealOfTheDay();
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
