// Which packs the store lists, in which order, and what is in them for this player.
#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/passes/pass_system.h"
#include "liveops/short_time/event_short_time_battle_controller.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "liveops/short_time/event_short_time_energy_controller.h"
#include "meta/boxes/combo_card_box_system.h"
#include "shop/payment_controller.h"
#include "shop/promotions/promotion_system.h"

namespace Orvale {

namespace {

using PackType = PromotionPackType;

constexpr int kBattlesForTokens = 10;  // in which the boost of tokens shall work at least

// Rows of the table: the starter packs, those that hold a gun, and those of trials that are over.
bool IsStarterPack(int id) { return id == 1 || (id >= 63 && id <= 69); }
bool IsStarterPackWithGun(int id) { return id == 1 || id == 66 || id == 67; }
bool IsTrialPack(int id) { return id >= 63 && id <= 69; }

ConfigPromotionPacks& ListedPacks() { return *ConfigManager::instance()->configPromotionPacks(); }

}  // namespace

bool PromotionSystem::IsLive(std::string_view sku) {
    const PromoPacksData* pack = Dic_PromoPacksUnlocked().Find(sku);
    return pack && pack->IsLive();
}

// What holds for the store's list and for popups alike.
bool PromotionSystem::IsOfTheDay(const Pack& pack) {
    using Boxes = ComboCardBoxSystem;
    const std::string& sku = pack.sku;
    if (EventShortTimeBattleController::IsAllWon()) return false;
    if (pack.packType == PackType::REMOVE_ADS && !showAdsPack(sku)) return false;
    if (pack.packType == PackType::PIGGYBANK && !IsPiggyOfThisLevel(sku)) return false;
    if (pack.packType == PackType::GUN_COMBO)
        return sku == PassSystem::GetCurrentDailyPassEndSeasonSkinPackSKU() &&
               !PassSystem::instance()->DailyPassData().boughtLastSeasonEndSeasonSkinPack;
    if (Boxes::IsComboCardBoxSku(sku))
        return Boxes::InitedComboCardBoxToday.Get() && Boxes::TodayComboCardBoxPack.Get() == sku &&
               !Boxes::BoughtComboCardBoxPackToday.Get();
    if (IsDealOfTheDaySku(sku)) return IsDealOfTheDay(sku);
    if (IsDealOfTheWeekSku(sku)) return IsDealOfTheWeekOpen();
    if (pack.packFormat == PromotionPackFormat::FORMAT_13)  // faster energy
        return !EventShortTimeBattleController::HasEnoughEnergy() &&
               EventShortTimeEnergyController::instance()->IsBoostWorthwhile();
    if (pack.packFormat == PromotionPackFormat::FORMAT_17)  // more tokens
        return EventShortTimeBattleController::MayPlay(kBattlesForTokens) &&
               !EventShortTimeBattleController::HasEnoughTokens();
    return true;
}

bool PromotionSystem::MayList(const Pack& pack) {
    const DSystem& game = *DSystem::instance();
    const bool isInEvent = EventShortTimeController::IsInSpecialSpace(),
               hasPaid = game.userData->purchasedCount > 0;
    const PromoPacksData* unlocked = Dic_PromoPacksUnlocked().Find(pack.sku);
    const int mission = game.userData->HighestMissionWonId();
    if (!unlocked || (unlocked->waitPacingMission && pack.packType != PackType::PIGGYBANK)) return false;
    // One for a time stays, whoever he has become.
    if (pack.limitedTime < 1 && pack.userType == (hasPaid ? "free" : "paid")) return false;
    if (pack.purchaseId == PaymentController::RESTORE_PURCHASE_ID &&
        (isInEvent || game.isUsedRestoreNonConsumablePurchaseInThisDevice))
        return false;
    const bool maySellAgain =
        IsDealOfTheDaySku(pack.sku) || IsDealOfTheWeekSku(pack.sku) || pack.packType == PackType::REMOVE_ADS;
    return (maySellAgain || !OwnedThisPromo(pack.sku)) && game.PlayedDay() >= pack.playingDate &&
           pack.missionUnlock <= mission && mission < pack.missionExpire && IsOfTheDay(pack) &&
           HaveRequiredBundle(pack.sku);
}

auto PromotionSystem::GetListPromoInShop() -> std::vector<Pack*> {
    std::vector<Pack*> packs =
        ListedPacks().FindAll([this](const Pack& pack) { return pack.orderInShop > 0 && MayList(pack); });
    std::ranges::stable_sort(packs, {}, [this](const Pack* pack) {
        return std::pair(pack->orderInShop, UserOwnedSkinOrWeapon(pack->sku));
    });
    if (!EventShortTimeController::IsInSpecialSpace()) ApplySomeFilter(packs);
    return packs;
}

auto PromotionSystem::GetLivePromos() -> std::vector<Pack*> {
    std::vector<Pack*> packs = GetListPromoInShop();
    std::erase_if(packs, [this](const Pack* pack) {
        PromoPacksData& unlocked = *Dic_PromoPacksUnlocked().Find(pack->sku);
        RenewDeal(unlocked);
        return !unlocked.IsLive();
    });
    return packs;
}

bool PromotionSystem::IsFilterStarterPack() {
    return std::ranges::any_of(ListedPacks(), [this](const Pack* pack) {
        return IsStarterPack(pack->id) && OwnedThisPromo(pack->sku);
    });
}

void PromotionSystem::ApplySomeFilter(std::vector<Pack*>& packs) {
    const bool hasStarterPack = IsFilterStarterPack();
    std::erase_if(packs, [&](const Pack* pack) {
        return IsTrialPack(pack->id) || (hasStarterPack && IsStarterPack(pack->id));
    });
    const bool offersStarterGun = std::ranges::any_of(
        packs, [this](const Pack* pack) { return IsStarterPackWithGun(pack->id) && IsLive(pack->sku); });
    if (offersStarterGun)
        std::erase_if(packs, [](const Pack* pack) { return pack->packType == PackType::GUN_RECOMMENDATION; });
}

// Of the unlocked gun deals, that of the gun furthest down the line-up.
std::string PromotionSystem::GetCurrentGunRecPromoSku() {
    std::string current;
    std::ptrdiff_t furthest = -1;
    const auto& guns = ConfigManager::instance()->configItem()->records;
    for (const auto& [sku, unlocked] : Dic_PromoPacksUnlocked()) {
        const Pack* pack = ListedPacks().GetGunReccomendPacksBySku(sku);
        if (!pack) continue;
        const auto gun = std::ranges::find(guns, pack->gunReccomend, &ItemConfig::picName);
        if (gun == guns.end() || gun - guns.begin() <= furthest) continue;
        furthest = gun - guns.begin();
        current = sku;
    }
    return current;
}

// ---- What is in a pack

auto PromotionSystem::GetListPackItems(std::string_view sku) -> std::vector<Item> {
    const Pack* pack = ListedPacks().GetConfigBySku(sku);
    return pack ? GetListPackItems(*pack) : std::vector<Item>();
}

auto PromotionSystem::GetListPackItems(const Pack& pack) -> std::vector<Item> {
    std::vector<Item> items = ItemsFor(pack.sku);
    if (pack.packType != PackType::EXCLUSIVE || items.empty()) return items;

    // Its first item stands for a skin of the running event: the one that he has chosen, else the first that
    // he lacks.
    const DSystem& game = *DSystem::instance();
    std::vector<std::string> skins = EventLiveOpsController::ExclusiveSkins();
    std::erase_if(skins, [&](const std::string& skin) { return game.isOwnedGunSkin(skin); });
    if (skins.empty()) return {};
    const bool hasChosen = IsOneOf(ExclusiveSkin.Get(), skins);
    items.front().gunPic = hasChosen ? ExclusiveSkin.Get() : skins.front();
    return items;
}

}  // namespace Orvale
