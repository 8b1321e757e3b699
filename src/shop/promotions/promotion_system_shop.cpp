// The packs that the shop lists, their order, and the things that they contain for this player.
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

// More tokens are offered only if the player has the time for this many battles before the Outbreak ends.
// (Enemies drop tokens in the Outbreak, an event with a campaign of its own.)
constexpr int kBattlesForTokens = 10;

// Ids in the table of packs. The ids from 63 to 69 belong to a trial with other starter packs. The trial is
// over, so no player can buy these packs any more.
constexpr int kStarterPackWithGun = 1;
bool IsTrialPack(int id) { return id >= 63 && id <= 69; }
bool IsStarterPack(int id) { return id == kStarterPackWithGun || IsTrialPack(id); }

// The whole table, with the packs that the shop doesn't list, too.
ConfigPromotionPacks& ListedPacks() { return *ConfigManager::instance()->configPromotionPacks(); }

}  // namespace

bool PromotionSystem::IsLive(std::string_view sku) {
    const PromoPacksData* pack = Dic_PromoPacksUnlocked().Find(sku);
    return pack && pack->IsLive();
}

// Rules for special packs. They apply to the shop and to the popups on the map.
bool PromotionSystem::IsOfferedNow(const Pack& pack) {
    using Boxes = ComboCardBoxSystem;
    const std::string& sku = pack.sku;
    // After the last battle of the Outbreak, no pack helps the player there any more. In the normal game,
    // IsAllWon is always false.
    if (EventShortTimeBattleController::IsAllWon()) return false;
    if (pack.packType == PackType::REMOVE_ADS && !showAdsPack(sku)) return false;
    if (pack.packType == PackType::PIGGYBANK && !IsPiggyOfThisLevel(sku)) return false;
    if (pack.packType == PackType::GUN_COMBO)  // the skins of the last season of the quest pass
        return sku == PassSystem::GetCurrentDailyPassEndSeasonSkinPackSKU() &&
               !PassSystem::instance()->DailyPassData().boughtLastSeasonEndSeasonSkinPack;
    // Of the packs with card boxes, one is chosen for each day.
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
    const PromoPacksData* unlocked = Dic_PromoPacksUnlocked().Find(pack.sku);
    const int mission = game.userData->HighestMissionWonId();
    // Only the piggy bank sets `waitPacingMission`, and the shop lists the piggy bank all the same.
    if (!unlocked || (unlocked->waitPacingMission && pack.packType != PackType::PIGGYBANK)) return false;
    // A pack for players who have never paid leaves the shop after the first payment. But a pack with an
    // end stays until that time.
    if (pack.limitedTime < 1 && !IsForPlayer(pack)) return false;
    // The player can restore earlier purchases once on each device, and not in the Outbreak.
    const bool canRestore =
        !EventShortTimeController::IsInSpecialSpace() && !game.isUsedRestoreNonConsumablePurchaseInThisDevice;
    if (pack.purchaseId == PaymentController::RESTORE_PURCHASE_ID && !canRestore) return false;
    // A bought no-ads pack stays in the list: its page shows how long the player still sees no ads.
    const bool maySellAgain =
        IsDealOfTheDaySku(pack.sku) || IsDealOfTheWeekSku(pack.sku) || pack.packType == PackType::REMOVE_ADS;
    if (!maySellAgain && OwnedThisPromo(pack.sku)) return false;
    if (game.PlayedDay() < pack.playingDate) return false;
    if (mission < pack.missionUnlock || mission >= pack.missionExpire) return false;
    return IsOfferedNow(pack) && HaveRequiredBundle(pack.sku);
}

auto PromotionSystem::GetListPromoInShop() -> std::vector<Pack*> {
    // In the table, an `orderInShop` of 0 keeps a pack out of the shop.
    std::vector<Pack*> packs =
        ListedPacks().FindAll([this](const Pack& pack) { return pack.orderInShop > 0 && MayList(pack); });
    // If several packs have the same `orderInShop`, those that UserOwnedSkinOrWeapon finds useless come last.
    std::ranges::stable_sort(packs, {}, [this](const Pack* pack) {
        return std::pair(pack->orderInShop, UserOwnedSkinOrWeapon(pack->sku));
    });
    if (!EventShortTimeController::IsInSpecialSpace()) ApplySomeFilter(packs);
    return packs;
}

auto PromotionSystem::GetLivePromos() -> std::vector<Pack*> {
    std::vector<Pack*> packs = GetListPromoInShop();
    std::erase_if(packs, [this](const Pack* pack) {
        // The shop lists only unlocked packs, so Find always succeeds.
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

// A player buys only one starter pack. While a starter pack offers him a gun, no gun deal competes with it.
void PromotionSystem::ApplySomeFilter(std::vector<Pack*>& packs) {
    const bool hasStarterPack = IsFilterStarterPack();
    std::erase_if(packs, [&](const Pack* pack) {
        return IsTrialPack(pack->id) || (hasStarterPack && IsStarterPack(pack->id));
    });
    const bool offersStarterGun = std::ranges::any_of(
        packs, [this](const Pack* pack) { return pack->id == kStarterPackWithGun && IsLive(pack->sku); });
    if (offersStarterGun)
        std::erase_if(packs, [](const Pack* pack) { return pack->packType == PackType::GUN_RECOMMENDATION; });
}

// Several gun deals can be unlocked. Only the deal for the best gun is on offer. Each gun in the table
// of guns counts as better than those before it.
std::string PromotionSystem::GetCurrentGunRecPromoSku() {
    std::string current;
    std::ptrdiff_t lastPlace = -1;  // in the table of guns
    const auto& guns = ConfigManager::instance()->configItem()->records;
    for (const auto& [sku, unlocked] : Dic_PromoPacksUnlocked()) {
        const Pack* pack = ListedPacks().GetGunReccomendPacksBySku(sku);
        if (!pack) continue;
        const auto gun = std::ranges::find(guns, pack->gunReccomend, &ItemConfig::picName);
        if (gun == guns.end() || gun - guns.begin() <= lastPlace) continue;
        lastPlace = gun - guns.begin();
        current = sku;
    }
    return current;
}

// ---- The things in a pack

auto PromotionSystem::GetListPackItems(std::string_view sku) -> std::vector<Item> {
    const Pack* pack = ListedPacks().GetConfigBySku(sku);
    return pack ? GetListPackItems(*pack) : std::vector<Item>();
}

auto PromotionSystem::GetListPackItems(const Pack& pack) -> std::vector<Item> {
    std::vector<Item> items = ItemsFor(pack.sku);
    if (pack.packType != PackType::EXCLUSIVE || items.empty()) return items;

    // The exclusive deal contains a skin from an event that is over. The player chooses among the skins
    // that he lacks. Until he has chosen, the deal contains the first of these skins.
    const DSystem& game = *DSystem::instance();
    std::vector<std::string> skins = EventLiveOpsController::ExclusiveSkins();
    std::erase_if(skins, [&](const std::string& skin) { return game.isOwnedGunSkin(skin); });
    if (skins.empty()) return {};
    const bool hasChosen = IsOneOf(ExclusiveSkin.Get(), skins);
    items.front().gunPic = hasChosen ? ExclusiveSkin.Get() : skins.front();
    return items;
}

}  // namespace Orvale
