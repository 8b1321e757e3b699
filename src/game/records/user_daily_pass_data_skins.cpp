// The skins of the quest pass's seasons. The code also calls this pass the daily pass. The table names the
// skins of the first seasons ("written" or "custom" seasons). In later ones ("loop" seasons) FindLoopSkins
// picks them.
#include <algorithm>
#include <utility>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/liveops/config_quest_pass.h"
#include "config/tables/liveops/config_raid_pass.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "core/is_one_of.h"
#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "game/records/user_daily_pass_data.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "liveops/passes/pass_system.h"
#include "shop/promotions/promotion_system.h"
#include "terms/price_type.h"

namespace Orvale {

namespace {

constexpr int kPaidTrack = 2;  // the rewards for players who have bought the pass; track 1 is free
// Players who started the game with version 71 or an older one have only four written seasons.
constexpr int kLastVersionWithFourSeasons = 71, kSeasonsOfOlderVersions = 4;
// A season that is not written has one skin from each of these groups of guns. The numbers are the first
// position in the table of guns, and the one after the last.
constexpr std::pair<int, int> kGunGroups[] = {{0, 5}, {5, 10}, {10, 17}};
// The player gets skins with these kinds of prices in other parts of the game, so the pass never gives them.
constexpr PriceType kNeverInPass[] = {PriceType::FreeOnCompleteMission,   PriceType::ZombieKill,
                                      PriceType::UnlockAtTower,           PriceType::RewardTowerPass,
                                      PriceType::ELO_LuckyWheel,          PriceType::ELO_WheelOfFortune,
                                      PriceType::ELO_ExchangeSpinCrystal, PriceType::VIPSubscription};

// All passes have the same kind of table, which is named after the raid pass.
const ConfigRaidPass& QuestTiers() { return PassSystem::TiersOf(EventID::BATTLEPASS_DAILY); }

// Whether the pass may give this skin: the player lacks it, and the shop sells it for an ordinary price.
bool IsWorthAPass(const WeaponSkinRecord& skin) {
    SkinForSaleRecord* sale =
        ConfigManager::instance()->configSkinForSale()->GetRecordByPicName(skin.picName, skin.index);
    return sale && sale->SellStatus() == GunSkinSaleStatus::Available &&
           !IsOneOf(PriceType{sale->pricetype}, kNeverInPass);
}

// The first skin for these guns that the player lacks and the pass may give. Empty if there is none.
std::string FirstMissingSkin(int firstGun, int endOfGuns) {
    ConfigManager& tables = *ConfigManager::instance();
    const auto& guns = tables.configItem()->records;
    for (int gun = firstGun; gun < std::min(endOfGuns, static_cast<int>(guns.size())); ++gun) {
        auto skins = tables.configItemSkin()->GetSkinRecordsForSaleByPicName(guns[gun]->picName);
        std::ranges::stable_sort(skins, {}, &WeaponSkinRecord::indexInShop);
        const auto skin = std::ranges::find_if(skins, [](const auto* skin) { return IsWorthAPass(*skin); });
        if (skin != skins.end()) return GunSkinManager::LookName((*skin)->picName, (*skin)->index);
    }
    return {};
}

}  // namespace

int UserDailyPassData::FINAL_CUSTOM_SEASON() {
    return DSystem::instance()->userData->newUserVersion > kLastVersionWithFourSeasons
               ? ConfigManager::instance()->configQuestPassGunSkin()->GetMaxSeasonBeforeLoop()
               : kSeasonsOfOlderVersions;
}

// If the player has all skins of a group, a name such as "convertgold_50" takes the skin's place. It stands
// for 50 gold.
std::vector<std::string> UserDailyPassData::FindLoopSkins() {
    std::vector<std::string> skins;
    for (const auto& [first, end] : kGunGroups) {
        std::string skin = FirstMissingSkin(first, end);
        if (skin.empty()) {
            const int slot = static_cast<int>(skins.size()) + 1;
            const auto* row = ConfigManager::instance()->configQuestPassLoopGoldConvert()->GetConfig(slot);
            const int gold = row ? row->gold : 0;
            skin = std::string(LOOP_SEASON_CONVERT_GOLD_PIC_NAME) + std::to_string(gold);
        }
        skins.push_back(std::move(skin));
    }
    return skins;
}

// `rewardId` is the tier, and `rewardIndex` the track. Loop seasons ignore the track, as all their skins are
// for players who have bought the pass.
std::string UserDailyPassData::GetGunSkinOfSeasonAtSlot(int season, int rewardId, int rewardIndex) const {
    if (season <= FINAL_CUSTOM_SEASON()) {
        const auto* skin =
            ConfigManager::instance()->configQuestPassGunSkin()->GetConfig(season, rewardId, rewardIndex);
        return skin ? skin->picName : "";
    }
    const bool isPicked = season == seasonId && !CurrentLoopSeasonPremiumPassSkin.empty();
    const auto skins = isPicked ? CurrentLoopSeasonPremiumPassSkin : FindLoopSkins();
    const int slot = QuestTiers().GetPremiumPassSkinOrder(rewardId);
    return slot >= 0 && slot < std::ssize(skins) ? skins[slot] : "";
}

std::vector<std::string> UserDailyPassData::GetAllSkinsOfSeason(int season) const {
    std::vector<std::string> skins;
    for (const ConfigRaidPassRecord* tier : QuestTiers())
        if (tier->Reward2 == "Skin") skins.push_back(GetGunSkinOfSeasonAtSlot(season, tier->ID, kPaidTrack));
    return skins;
}

std::vector<std::string> UserDailyPassData::GetNotOwnedSkinsOfSeason(int season) const {
    std::vector<std::string> skins = GetAllSkinsOfSeason(season);
    std::erase_if(skins, [](const std::string& skin) {
        return skin.empty() || skin.starts_with(LOOP_SEASON_CONVERT_GOLD_PIC_NAME) ||
               DSystem::instance()->isOwnedGunSkin(skin);
    });
    return skins;
}

bool UserDailyPassData::IsGunSkinOfCurrentSeason(std::string_view picName) const {
    return IsOneOf(picName, GetAllSkinsOfCurrentSeason());
}

// This leaves out the seasons between the last written one and the present one. Their skins were in the shop
// anyway.
bool UserDailyPassData::IsGunSkinAppeared(std::string_view picName) const {
    const int lastWritten = std::min(seasonId, FINAL_CUSTOM_SEASON());  // up to the present season
    for (int season = 1; season <= lastWritten; ++season)
        if (IsOneOf(picName, GetAllSkinsOfSeason(season))) return true;
    return IsGunSkinOfCurrentSeason(picName);
}

// ---- What happens to the skins after their season

void UserDailyPassData::RetireSkins(const std::vector<std::string>& skins) {
    for (const std::string& skin : skins)
        if (!skin.empty() && !IsOneOf(skin, PastPremiumPassSkin)) PastPremiumPassSkin.push_back(skin);
}

// After each season a pack offers its skins. `CurrentEndSeasonSkinPackSeason` is that season. When the offer
// has ended, the shop sells the skins for gold (RetireSkins).
void UserDailyPassData::CheckSkinPackOver() {
    const bool isLastSeasonOnOffer =
        CurrentEndSeasonSkinPackSeason >= 1 && CurrentEndSeasonSkinPackSeason == seasonId - 1;
    if (!isLastSeasonOnOffer) return;
    const PromoPacksData* pack = PromotionSystem::instance()->Dic_PromoPacksUnlocked().Find(
        PassSystem::GetCurrentDailyPassEndSeasonSkinPackSKU());
    const bool hasEnd = pack && pack->date_EndPromo != engine::DateTime();
    if (!hasEnd || pack->date_EndPromo >= engine::WallClock::Now()) return;
    RetireSkins(LastSeasonPremiumPassSkin);
    CurrentEndSeasonSkinPackSeason = -1;  // no offer
    SaveDataPass();
}

}  // namespace Orvale
