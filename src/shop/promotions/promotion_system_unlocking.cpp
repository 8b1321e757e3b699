// Which packs the player unlocks, and until when they are on offer. Whenever the map shows, all are looked
// through.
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

constexpr int kFirstVersionWithSkinDeals = 61;
constexpr DateTime kEndless{};

constexpr StoredInt kCheatSeasonPackMinutes{{"cheatEndSeaonSkinPacksLimitedTime", Space::Normal}, -1};

DateTime AfterMinutes(int minutes) { return WallClock::Now() + TimeSpan::FromMinutes(minutes); }

DateTime EndOfSeasonPack(int minutes) {
    const bool isCheated = DSystem::instance()->isUseCheat && kCheatSeasonPackMinutes.Get() >= 0;
    return AfterMinutes(isCheated ? kCheatSeasonPackMinutes.Get() : minutes);
}

// ---- The line-up of guns, in the order of their table

const std::vector<ItemConfig*>& LineUp() { return ConfigManager::instance()->configItem()->records; }

int LastOwnedGun() {  // its place; 0 also without any
    for (int place = static_cast<int>(LineUp().size()) - 1; place > 0; --place)
        if (DSystem::instance()->CheckHaveGun(LineUp()[place]->idItem)) return place;
    return 0;
}

std::string GunToRecommend() {
    const int last = LastOwnedGun();
    return last == 0 || last + 1 == std::ssize(LineUp()) ? "" : LineUp()[last + 1]->picName;
}

// The store has fewer gun deals than there are guns.
int LastGunWithDeal() {
    const auto* packs = ConfigManager::instance()->configPromotionPacks();
    int place = static_cast<int>(LineUp().size()) - 1;
    while (place > 0 && !packs->GetGunReccomendPacksByGunName(LineUp()[place]->picName)) --place;
    return place;
}

// The one that the gun's own deal brings.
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
        LimitEnd(offer.date_EndPromo, EndOfSeasonPack(pack.limitedTime));
}

void PromotionSystem::CheckUnlockPromotionPacks() {
    Unlocked& unlocked = Dic_PromoPacksUnlocked();
    for (const Pack* pack : *ConfigManager::instance()->configPromotionPacks()) {
        if (PromoPacksData* offer = unlocked.Find(pack->sku)) LimitOffer(*pack, *offer);
        const bool isNeedless = pack->packType == PromotionPackType::REMOVE_ADS && IsSubscriptionAdsForever();
        if (isNeedless && !OwnedThisPromo(pack->sku)) Lst_PromoSkuOwned().push_back(pack->sku);
        if (unlocked.contains(pack->sku) || (!isNeedless && !MeetsConditions(*pack))) continue;
        const auto end = isNeedless ? kEndless : EndOfOffer(*pack);
        if (!end) continue;
        std::vector<Item> items = ItemsFor(pack->sku);
        unlocked[pack->sku] = {.sku = pack->sku,
                               .purchaseId = pack->purchaseId,
                               .limitShow = isNeedless,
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

bool PromotionSystem::IsForPlayer(const Pack& pack) {
    return pack.userType != (DSystem::instance()->userData->purchasedCount > 0 ? "free" : "paid");
}

bool PromotionSystem::MeetsConditions(const Pack& pack) {
    const DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    return IsForPlayer(pack) && DSystem::instance()->PlayedDay() >= pack.playingDate &&
           user.newUserVersion >= pack.fromVersion &&
           user.purchasedMoney >= static_cast<float>(pack.purchaseProfile) &&
           DSystem::instance()->userData->HighestMissionWonId() >= pack.missionUnlock &&
           !OwnedThisPromo(pack.sku);
}

// None: it is not its time.
std::optional<DateTime> PromotionSystem::EndOfOffer(const Pack& pack) {
    using enum PromotionPackType;
    const DateTime usual = pack.limitedTime < 1 ? kEndless : AfterMinutes(pack.limitedTime);
    const auto when = [](bool isItsTime, DateTime end) {
        return isItsTime ? std::optional(end) : std::nullopt;
    };
    const DSystem& game = *DSystem::instance();
    switch (pack.packType) {
        case GUN_RECOMMENDATION:
            return when(count_CheckGunRecommend == 0 && pack.gunReccomend == GunToRecommend(), usual);
        case SKIN_COMBO:
            return when(count_CheckSkinCombo == 0 &&
                            game.userData->newUserVersion >= kFirstVersionWithSkinDeals &&
                            game.CheckHaveGun(game.GetGunID(pack.gunReccomend)),
                        usual);
        case GUN_COMBO:
            return when(IsOfferedNow(pack), EndOfSeasonPack(pack.limitedTime));
        case PIGGYBANK:
        case EXCLUSIVE:
            return kEndless;
        case PROMO:
        case REMOVE_ADS:
            if (IsDealOfTheWeekSku(pack.sku)) return MondayNextWeek();
            if (IsDealOfTheDaySku(pack.sku) || (ComboCardBoxSystem::IsComboCardBoxSku(pack.sku) &&
                                                ComboCardBoxSystem::OpenedBoxInBankToday.Get()))
                return ComboCardBoxSystem::EndOfTodaysPack();
            return usual;
        case BATTLE_PASS:
        case UNDEFINED:
            break;
    }
    return std::nullopt;
}

// A starter pack holds a gun some places ahead of his last one, with the skin of that gun's deal. "0" stands
// for them in the table.
void PromotionSystem::ChooseStarterGun(std::string_view sku, std::vector<Item>& items) {
    constexpr int kFirstStarterGun = 3;
    static const std::map<std::string_view, int> placesAhead{{PRODUCT("promo.01starterpack"), 2},
                                                             {PRODUCT("promo.05starterpack"), 1}};
    const auto ahead = placesAhead.find(sku);
    if (ahead == placesAhead.end()) return;
    const int wish = std::max(LastOwnedGun() + ahead->second, kFirstStarterGun);
    const std::string& gun = LineUp()[std::min(wish, LastGunWithDeal())]->picName;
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
    for (PromoPacksData& pack : packs) sorted[pack.sku] = std::move(pack);
    Dic_PromoPacksUnlocked() = std::move(sorted);
}

}  // namespace Orvale
