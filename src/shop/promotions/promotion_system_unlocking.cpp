// Decides which packs the player unlocks, and when their offers end. CheckUnlockPromotionPacks checks all
// packs whenever the player comes to the map.
#include <algorithm>
#include <map>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "core/product_name.h"
#include "engine/core/log.h"
#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "game/helpers/limit_end.h"
#include "game/user_data.h"
#include "liveops/passes/pass_system.h"
#include "meta/boxes/combo_card_box_system.h"
#include "shop/promotions/promotion_system.h"

namespace Orvale {

using engine::DateTime, engine::TimeSpan, engine::WallClock;

namespace {

constexpr int kFirstVersionWithSkinDeals = 61;  // players who began with an older version get no skin deals
constexpr DateTime kEndless{};                  // a pack with this end stays on offer

// Developers can set how many minutes a pack with the skins of the last season is on offer. -1: as in the
// table.
constexpr StoredInt kCheatSeasonPackMinutes{{"cheatEndSeaonSkinPacksLimitedTime", Space::Normal}, -1};

DateTime AfterMinutes(int minutes) { return WallClock::Now() + TimeSpan::FromMinutes(minutes); }

// The end of an offer that lasts so many minutes, or as many as a developer has set.
DateTime EndOfSeasonPack(int minutes) {
    const bool isCheated = DSystem::instance()->isUseCheat && kCheatSeasonPackMinutes.Get() >= 0;
    return AfterMinutes(isCheated ? kCheatSeasonPackMinutes.Get() : minutes);
}

// ---- The guns in the order of their table. Each gun counts as better than those before it. A place is an
// index in this list.

const std::vector<ItemConfig*>& AllGuns() { return ConfigManager::instance()->configItem()->records; }

// The place of the best gun that the player owns. 0 if he owns only the first gun, or none.
int PlaceOfBestGun() {
    for (int place = static_cast<int>(AllGuns().size()) - 1; place > 0; --place)
        if (DSystem::instance()->CheckHaveGun(AllGuns()[place]->idItem)) return place;
    return 0;
}

// The gun after the player's best one. Empty if there is none, and for a player with only the first gun.
std::string GunToRecommend() {
    const int best = PlaceOfBestGun();
    const bool hasNext = best != 0 && best + 1 < std::ssize(AllGuns());
    return hasNext ? AllGuns()[best + 1]->picName : "";
}

// The place of the last gun that has a gun deal. Some guns have none.
int PlaceOfLastDeal() {
    const auto* packs = ConfigManager::instance()->configPromotionPacks();
    int place = static_cast<int>(AllGuns().size()) - 1;
    while (place > 0 && !packs->GetGunReccomendPacksByGunName(AllGuns()[place]->picName)) --place;
    return place;
}

// The skin in the gun deal of this gun. If the deal has no skin, this returns the name of the gun itself.
std::string SkinOfGunDeal(const std::string& gun) {
    const auto* deal = ConfigManager::instance()->configPromotionPacks()->GetGunReccomendPacksByGunName(gun);
    if (deal)
        for (const auto* item : deal->items)
            if (item->itemType == ItemType::WEAPON_SKIN) return item->gunPic;
    engine::log::Warning("--> promotion: no gun deal has a skin of " + gun);
    return gun;
}

}  // namespace

void PromotionSystem::FirstTimeCheckPromo() {
    if (!std::exchange(checkFirstTime, false)) return;
    for (auto& [sku, pack] : Dic_PromoPacksUnlocked()) pack.waitPacingMission = false;
}

void PromotionSystem::LimitOffer(const Pack& pack, PromoPacksData& offer) {
    if (IsDealOfTheWeekSku(pack.sku))
        LimitEnd(offer.date_EndPromo, MondayNextWeek());
    else if (IsDealOfTheDaySku(pack.sku))
        LimitEnd(offer.date_EndPromo, EndOfToday());
    else if (pack.limitedTime > 0)
        // If a developer has set the minutes of season packs, this also shortens all other limited offers.
        LimitEnd(offer.date_EndPromo, EndOfSeasonPack(pack.limitedTime));
}

void PromotionSystem::CheckUnlockPromotionPacks() {
    Unlocked& unlocked = Dic_PromoPacksUnlocked();
    for (const Pack* pack : *ConfigManager::instance()->configPromotionPacks()) {
        if (PromoPacksData* offer = unlocked.Find(pack->sku)) LimitOffer(*pack, *offer);
        // For a player who never sees ads again, all no-ads packs count as bought. They unlock at once, and
        // without a popup.
        const bool isNeedless = pack->packType == PromotionPackType::REMOVE_ADS && IsSubscriptionAdsForever();
        if (isNeedless && !OwnedThisPromo(pack->sku)) Lst_PromoSkuOwned().push_back(pack->sku);
        if (unlocked.contains(pack->sku) || (!isNeedless && !MeetsConditions(*pack))) continue;
        const auto end = isNeedless ? kEndless : EndOfOffer(*pack);
        if (!end) continue;
        std::vector<Item> items = ItemsFor(pack->sku);
        unlocked[pack->sku] = {.sku = pack->sku,
                               .purchaseId = pack->purchaseId,
                               .limitShow = isNeedless,  // true: the pack never has a popup
                               .priorityPopUp = pack->priorityPopUp,
                               .orderInShop = pack->orderInShop,
                               .pacingMission = pack->pacingMission,
                               .date_EndPromo = *end,
                               .items = std::move(items)};
        engine::log::Info("--> promotion: Unlock promotion pack: " + pack->sku);
    }
    SortByPriority();
    SavePromoData();
}

void PromotionSystem::RenewSeasonPack(std::string_view sku) {
    PromoPacksData* pack = Dic_PromoPacksUnlocked().Find(sku);
    if (!pack) return;
    pack->date_EndPromo =
        EndOfSeasonPack(ConfigManager::instance()->configPromotionPacks()->GetConfigBySku(sku)->limitedTime);
    pack->items = ItemsFor(sku);
    SavePromoData();
}

// Packs of type "free" are only for players who have never paid, and "paid" only for the others. A pack
// without a type is for everybody.
bool PromotionSystem::IsForPlayer(const Pack& pack) {
    return pack.userType != (DSystem::instance()->userData->purchasedCount > 0 ? "free" : "paid");
}

// `newUserVersion` is the game version that the player started first.
bool PromotionSystem::MeetsConditions(const Pack& pack) {
    const DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    return IsForPlayer(pack) && DSystem::instance()->PlayedDay() >= pack.playingDate &&
           user.newUserVersion >= pack.fromVersion &&
           user.purchasedMoney >= static_cast<float>(pack.purchaseProfile) &&
           DSystem::instance()->userData->HighestMissionWonId() >= pack.missionUnlock &&
           !OwnedThisPromo(pack.sku);
}

std::optional<DateTime> PromotionSystem::EndOfOffer(const Pack& pack) {
    using enum PromotionPackType;
    const DateTime usualEnd = pack.limitedTime < 1 ? kEndless : AfterMinutes(pack.limitedTime);
    const auto endIf = [](bool mayBegin, DateTime end) {
        return mayBegin ? std::optional(end) : std::nullopt;
    };
    const DSystem& game = *DSystem::instance();
    switch (pack.packType) {
        case GUN_RECOMMENDATION:  // a gun deal: the next gun for the player, with a skin
            return endIf(count_CheckGunRecommend == 0 && pack.gunReccomend == GunToRecommend(), usualEnd);
        case SKIN_COMBO:  // skins for a gun that the player owns
            return endIf(count_CheckSkinCombo == 0 &&
                             game.userData->newUserVersion >= kFirstVersionWithSkinDeals &&
                             game.CheckHaveGun(game.GetGunID(pack.gunReccomend)),
                         usualEnd);
        case GUN_COMBO:  // the skins of the last season of the quest pass
            return endIf(IsOfferedNow(pack), EndOfSeasonPack(pack.limitedTime));
        case PIGGYBANK:
        case EXCLUSIVE:  // a skin of an earlier event
            return kEndless;
        case PROMO:
        case REMOVE_ADS:
            if (IsDealOfTheWeekSku(pack.sku)) return MondayNextWeek();
            // EndOfTodaysPack is one minute before midnight.
            if (IsDealOfTheDaySku(pack.sku)) return ComboCardBoxSystem::EndOfTodaysPack();
            // If the player has opened a box in the shop today, the packs of card boxes are on offer until
            // midnight.
            if (ComboCardBoxSystem::IsComboCardBoxSku(pack.sku) &&
                ComboCardBoxSystem::OpenedBoxInBankToday.Get())
                return ComboCardBoxSystem::EndOfTodaysPack();
            return usualEnd;
        case BATTLE_PASS:  // the passes have offers of their own
        case UNDEFINED:
            break;
    }
    return std::nullopt;
}

// In the table of packs, a starter pack contains the gun "0" and a skin "0". This replaces them with a gun
// that is better than all that the player owns, and with the skin from the gun deal of this gun.
void PromotionSystem::ChooseStarterGun(std::string_view sku, std::vector<Item>& items) {
    constexpr int kFirstStarterGun = 3;  // the place of the weakest gun in a starter pack
    // How many places after the player's best gun the new gun comes.
    static const std::map<std::string_view, int> placesAhead{{PRODUCT("promo.01starterpack"), 2},
                                                             {PRODUCT("promo.05starterpack"), 1}};
    const auto ahead = placesAhead.find(sku);
    if (ahead == placesAhead.end()) return;
    const int place = std::max(PlaceOfBestGun() + ahead->second, kFirstStarterGun);
    // The guns after PlaceOfLastDeal have no gun deal, and so no skin for the pack.
    const std::string& gun = AllGuns()[std::min(place, PlaceOfLastDeal())]->picName;
    for (Item& item : items) {
        if (item.itemType == ItemType::WEAPON) item.gunPic = gun;
        if (item.itemType == ItemType::WEAPON_SKIN) item.gunPic = SkinOfGunDeal(gun);
    }
}

void PromotionSystem::SortByPriority() {
    std::vector<PromoPacksData> packs;
    for (auto& [sku, pack] : Dic_PromoPacksUnlocked()) packs.push_back(std::move(pack));
    std::ranges::stable_sort(packs, {}, &PromoPacksData::priorityPopUp);
    Unlocked sorted;
    for (PromoPacksData& pack : packs) sorted[pack.sku] = std::move(pack);  // the key is a copy
    Dic_PromoPacksUnlocked() = std::move(sorted);
}

}  // namespace Orvale
