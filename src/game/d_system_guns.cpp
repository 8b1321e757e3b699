#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/guns/config_hand_skin.h"
#include "config/tables/guns/config_skill_sp_ab.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "core/event_manager.h"
#include "core/is_one_of.h"
#include "core/util/dates.h"
#include "debug/cheats/fast_play.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/events/user_data_events.h"
#include "game/helpers/d_define.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/event_statics.h"
#include "liveops/passes/pass_system.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/power/power_calculate.h"
#include "meta/skins/skin_collection_controller.h"
#include "services/account/google_achievement_manager.h"
#include "shop/promotions/promotion_system.h"
#include "shop/vip_subscription_controller.h"
#include "terms/gun_id.h"
#include "terms/price_type.h"
#include "ui/game_director.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

namespace {

// The shop doesn't sell the first of these guns. The crossbow never counts as the strongest gun.
constexpr int kUnsoldGun = engine::Index(GUNID::Sniper_AWM), kCrossbow = engine::Index(GUNID::Crossbow_001);
constexpr int kClipsWithNewGun = 10;
constexpr std::size_t kStarterArsenal = 5;  // the next gun after so many unlocks the achievement

// The Outbreak has a gun table of its own. Until that is loaded, this answers with an empty table.
const ConfigWeapon& GunTable() {
    static const ConfigWeapon emptyTable;
    const ConfigWeapon* guns = ConfigManager::instance()->configItem();
    return guns ? *guns : emptyTable;
}

ItemConfig* FindGun(int id) {
    return GunTable().FindFirst([&](const ItemConfig& gun) { return gun.idItem == id; });
}
ItemConfig* FindGun(std::string_view picName) {
    return GunTable().FindFirst([&](const ItemConfig& gun) { return gun.picName == picName; });
}

WeaponSkinRecord* FindSkin(std::string_view picName, int skin) {
    return ConfigManager::instance()->configItemSkin()->GetSkinRecord(picName, skin);
}

UpgradeWeaponRecord* GunAtLevel(int gun, int level) {
    return ConfigManager::instance()->configUpgradeItem()->GetConfigByIdLevel(gun, level);
}

// Gives "AK47" and 2 for "AK47_2", and nothing for a text of another form.
std::optional<std::pair<std::string, int>> SplitSkinName(std::string_view name) {
    const auto parts = engine::Split(name, "_");
    const auto index = parts.size() == 2 ? engine::ParseInt(parts[1]) : std::nullopt;
    return index ? std::optional(std::pair(parts[0], *index)) : std::nullopt;
}

}  // namespace

// ---- What the player has

bool DSystem::CheckHaveGun(int gun) const { return userData->Inventory().contains(gun); }
// In spite of its name this asks whether the player's level is high enough for the gun.
bool DSystem::IsItemUnlockWithCash(const ItemConfig* gun) const { return gun && level() >= gun->levelUnlock; }

// A skin can consist of several parts. The player "owns" it with the first part, and "has" it with all of
// them.

bool DSystem::isOwnedGunSkin(std::string_view picName, int skin) const {
    const SkinData* skins = userData->GunSkinData().Find(picName);
    return skins && skins->isOwnSkin(skin);
}

bool DSystem::isOwnedGunSkin(std::string_view skinName) const {
    const auto skin = SplitSkinName(skinName);
    return skin && isOwnedGunSkin(skin->first, skin->second);
}

bool DSystem::HaveSkin(std::string_view picName, int skin) const {
    const SkinData* skins = userData->GunSkinData().Find(picName);
    return skins && skins->IsEnable(skin);
}

// The factor by which all owned skins together raise the player's cash.
float DSystem::GetCashBuffBySkin() const {
    float factor = 1;
    for (const WeaponSkinRecord* skin : *ConfigManager::instance()->configItemSkin())
        if (isOwnedGunSkin(skin->picName, skin->index)) factor += skin->cashBonus;
    return factor;
}

int DSystem::GetGunID(std::string_view picName) const {
    const ItemConfig* gun = FindGun(picName);
    return gun ? gun->idItem : -1;
}

// The number at the end of the icon's name; -1 if the name has no number, or if there is no such gun.
int DSystem::GetSkinIndex(std::string_view picName, std::string_view icon) const {
    return FindGun(picName) ? engine::ParseInt(icon.substr(icon.rfind('_') + 1)).value_or(-1) : -1;
}

std::string DSystem::GetGloveName(int glove) const {
    const HandSkinRecord* gloves = ConfigManager::instance()->configHandSkin()->GetConfigById(glove);
    return gloves && gloves->nameID != -1 ? DUtil::GetString(gloves->nameID) : "Gloves";
}

// ---- The shop

int DSystem::idGunSale() const { return userData->idGunSale; }

void DSystem::SetIdGunSale(int gun) {
    userData->idGunSale = gun;
    idGunSaleChange();
}

// Whether the gun is reduced now. If its offer has expired, this also ends the offer.
bool DSystem::IsGunSale(int gun) {
    if (gun != idGunSale() || CheckHaveGun(gun)) return false;
    if (userData->timeSaleEnd >= DUtil::GetNumberOfSecondsFromMilestone()) return true;
    if (idGunSale()) SetIdGunSale(0);
    return false;
}

// The shop shows all skins that the player owns. Other skins are hidden as long as the player can't get them:
// those of the daily pass until the pass has offered them, and the rest by the kind of their price.
bool DSystem::ShowInGunShop(const std::string& skinName) const {
    if (FastPlay::UnhideSkin() || isOwnedGunSkin(skinName)) return true;
    if (PassSystem::IsCustomDailyPassSkin(skinName) &&
        !PassSystem::instance()->DailyPassData().IsGunSkinAppeared(skinName))
        return false;
    const auto skin = SplitSkinName(skinName);
    const SkinForSaleRecord* offer =
        skin ? ConfigManager::instance()->configSkinForSale()->GetRecordByPicName(skin->first, skin->second)
             : nullptr;
    if (!offer) return false;
    switch (static_cast<PriceType>(offer->pricetype)) {
        case PriceType::FreeOnCompleteMission:
            return userData->battleCompleted.Max() >= offer->price;  // here the price is a mission's number
        case PriceType::ELO_LuckyWheel:
            return EventLiveOpsController::IsEventOrExclusiveSkin(skinName);
        case PriceType::ELO_ExchangeSpinCrystal:
            return EventLiveOpsController::IsEventSkin(skinName);
        case PriceType::VIPSubscription:
            return VIPSubscriptionController::IsUnlock();
        default:
            return true;
    }
}

// ---- Granting and taking

// A gun is first unlocked, which only means that the shop sells it, and then owned (it is in the inventory).

void DSystem::UnlockItem(int gun) {
    if (userData->Unlockinventory().contains(gun)) return;
    userData->Unlockinventory()[gun] = level();  // the player's level at this moment
    isGameResourceChanged = true;
}

// With `unlock` the player gets the gun. In any case `level` becomes the level of all his guns, as they share
// one.
void DSystem::InventoryUpdate(int gun, int level, bool unlock) {
    if (unlock && !EventShortTimeController::IsInSpecialSpace()) {
        if (FindGun(gun)) {
            // For so many missions, no pack with a recommended gun or with skins is offered.
            PromotionSystem::instance()->count_CheckGunRecommend = DDefine::GUN_RECOMMENDATION_MISSION_CHECK;
            PromotionSystem::instance()->count_CheckSkinCombo = DDefine::SKIN_COMBO_MISSION_CHECK;
        }
        if (userData->inventory.size() >= kStarterArsenal)
            GoogleAchievementManager::Unlock(AchievementName::StarterArsenal);
        // The inventory doesn't hold the new gun yet, so that gun is counted in addition.
        if (userData->inventory.size() + 1 >= GunTable().records.size())
            GoogleAchievementManager::Unlock(AchievementName::WeaponCollector);
    }
    if (unlock) GunSystem::instance()->powerCalculate().AddNewGun(gun);
    if (unlock || CheckHaveGun(gun)) userData->Inventory()[gun] = level;
    userData->GunLevel() = level;
    InventoryChange();
    isGameResourceChanged = true;
    ControlMapHelper::ActiveTriggerPromo(/*isCrtPackExpired=*/true);  // no screen reacts to this event
    SkinCollectionController::CheckCollections();
    GameDirector::Events().HandleEvent(OnUserDataChangeEvent{});
}

// With `owned` the player gets the gun. Without, the gun is only unlocked for sale.
void DSystem::GrantGun(const ItemConfig& gun, bool owned) {
    if (CheckHaveGun(gun.idItem)) return;
    UnlockItem(gun.idItem);
    InventoryUpdate(gun.idItem, userData->GunLevel(), owned);
    AddBulletGun(gun.idItem, gun.clipSize() * kClipsWithNewGun);
}

void DSystem::GrantSkin(const ItemConfig& gun, int skin, int parts, bool equip) {
    const bool isNormalLook = skin == 0;
    if (!isNormalLook) {
        GunSystem::instance()->powerCalculate().AddNewSkin(gun.picName, skin);
        GoogleAchievementManager::AddPoints(AchievementName::SkinCollector, 1);
    }
    SkinData& skins = userData->GunSkinData().at(gun.picName);
    skins.AddPart(skin, parts);
    if (equip) skins.CurrentIndex = skin;
}

// Skin 0 grants the gun itself. Another skin grants only the skin: if the player lacks the gun, it is
// unlocked for sale, and he still has to buy it.
void DSystem::UnlockGunByEvent(int id, int skin, bool equip) {
    if (const ItemConfig* gun = FindGun(id)) {
        const bool isGunItself = skin == 0;
        GrantGun(*gun, isGunItself);
        const WeaponSkinRecord* record = FindSkin(gun->picName, skin);
        if (!isGunItself) GrantSkin(*gun, skin, record ? record->numOfPart : 1, equip);
        if (id == idGunSale()) SetIdGunSale(0);
    }
    SkinCollectionController::CheckCollections();
}

void DSystem::UnlockGunByEvent(std::string_view picName, int skin) {
    if (const ItemConfig* gun = FindGun(picName)) UnlockGunByEvent(gun->idItem, skin, /*equip=*/false);
}

// Grants a skin, and leaves the gun as it is.
void DSystem::UnlockGunSkinOnly(std::string_view picName, int skin, bool autoEquip) {
    const ItemConfig* gun = FindGun(picName);
    if (!gun) return;
    const WeaponSkinRecord* record = FindSkin(picName, skin);
    if (record) userData->goldBonusByGunSkin += record->goldBonusDailyQuest;
    GrantSkin(*gun, skin, record ? record->numOfPart : 1, autoEquip);
    SkinCollectionController::CheckCollections();
}

// UnlockAllGuns and UnlockAllGunSkins are cheats for developers.

// Only lets the shop sell all guns. The player still has to buy them.
void DSystem::UnlockAllGuns() {
    for (const ItemConfig* gun : GunTable()) GrantGun(*gun, /*owned=*/false);
}

void DSystem::UnlockAllGunSkins() {
    UnlockAllGuns();
    // MaterialPathInfo lists the skins of each gun.
    for (const auto& [gun, skins] : *EventStatics::MaterialPathInfo)
        for (const int skin : skins) UnlockGunByEvent(gun, skin);
}

// DeleteGun takes a gun from the player, who can buy it again. RemoveGun also takes it out of the shop.
void DSystem::DeleteGun(int id) {
    const ItemConfig* gun = FindGun(id);
    if (gun && userData->Inventory().erase(id)) userData->GunSkinData().at(gun->picName).CurrentIndex = 0;
}

void DSystem::DeleteSkin(std::string_view picName, int skin) {
    const WeaponSkinRecord* record = FindSkin(picName, skin);
    if (!record || !isOwnedGunSkin(picName, skin)) return;
    SkinData& skins = userData->GunSkinData().at(picName);
    skins.AddPart(skin, -record->numOfPart);
    if (skins.CurrentIndex == skin) skins.CurrentIndex = 0;
}

void DSystem::RemoveGun(int gun) {
    if (userData->Unlockinventory().erase(gun)) isGameResourceChanged = true;
    userData->Inventory().erase(gun);
}

// ---- What new players have

ItemConfig* DSystem::GetDefaultGun(int slot) const {
    if (slot != 0 && slot != 1) return nullptr;
    // `isDefault` is 1 for the default gun of slot 0, and 2 for that of slot 1.
    return GunTable().FindFirst([&](const ItemConfig& gun) { return gun.isDefault == slot + 1; });
}

UpgradeWeaponRecord* DSystem::GetDefaultGun() const {
    const ItemConfig* gun = GetDefaultGun(0);
    return gun ? GunAtLevel(gun->idItem, 1) : nullptr;
}

engine::OrderedMap<std::string, SkinData> DSystem::InitDefaultGunSkin() {
    engine::OrderedMap<std::string, SkinData> skinsOfAllGuns;
    for (const ItemConfig* gun : GunTable()) {
        SkinData& skins = skinsOfAllGuns[gun->picName];
        skins.GunID = gun->idItem;
        for (const auto& [index, skin] :
             ConfigManager::instance()->configItemSkin()->GetSkinRecords(gun->picName))
            skins.SetPart(index, 0);
    }
    return skinsOfAllGuns;
}

// ---- Which gun is stronger: the one that comes later in the shop

// The gun's place in the shop. A gun that the shop doesn't have counts like the first one.
int DSystem::GetIndexInshopFromId(int id) const {
    int index = 0;
    for (const ItemConfig* gun : GunTable()) {
        if (gun->idItem == kUnsoldGun) continue;
        if (gun->idItem == id) return index;
        ++index;
    }
    return 0;
}

int DSystem::GetStrongerGun(int gun1, int gun2) const {
    return GetIndexInshopFromId(gun2) < GetIndexInshopFromId(gun1) ? gun1 : gun2;
}

// The stronger one of the two equipped guns; null if there is none.
UpgradeWeaponRecord* DSystem::GetStrongerGun() const {
    UpgradeWeaponRecord *first = GetCurEquipedGun(0), *second = GetCurEquipedGun(1);
    if (!first || !second) return first ? first : second;
    return GetStrongerGun(first->idItem, second->idItem) == second->idItem ? second : first;
}

// The stronger equipped gun, but the crossbow counts as weaker than any other gun.
UpgradeWeaponRecord* DSystem::GetStrongerGunCMv2() const {
    UpgradeWeaponRecord *first = GetCurEquipedGun(0), *second = GetCurEquipedGun(1);
    if (first && second && first->idItem == kCrossbow) return second;
    if (first && second && second->idItem == kCrossbow) return first;
    return GetStrongerGun();
}

// The strongest gun that the player owns, without the crossbow.
UpgradeWeaponRecord* DSystem::GetStrongestGunInventory() const {
    int best = 0;
    for (const auto listed : GunInfos::mapGunIds) {
        const int gun = static_cast<int>(listed);
        if (gun != kCrossbow && CheckHaveGun(gun)) best = best ? GetStrongerGun(best, gun) : gun;
    }
    return best ? GunAtLevel(best, userData->Inventory().at(best)) : nullptr;
}

// The strongest gun that one of the missions on the map recommends.
UpgradeWeaponRecord* DSystem::GetStrongestGunSuggestInMission() const {
    const BattleConfig* best = nullptr;
    for (const auto& [slot, mission] : userData->DicMission()) {
        const BattleConfig* battle = GetMainMissionBattleConfigById(mission.battleInfoID);
        if (battle &&
            (!best || GetIndexInshopFromId(battle->suggestGun) > GetIndexInshopFromId(best->suggestGun)))
            best = battle;
    }
    return best ? GunAtLevel(best->suggestGun, best->suggestGunLevel) : nullptr;
}

// The stronger gun of GetStrongestGunSuggestInMission and GetStrongestGunInventory; 0 if there is none.
int DSystem::GetBestGunForSale() const {
    const UpgradeWeaponRecord *suggested = GetStrongestGunSuggestInMission(),
                              *owned = GetStrongestGunInventory();
    if (!suggested && !owned) return 0;
    if (!suggested) return owned->idItem;
    if (!owned) return suggested->idItem;
    return GetStrongerGun(suggested->idItem, owned->idItem);
}

// `mapGunIds` lists the guns from the weakest to the strongest, so the last owned gun is the strongest. If
// all owned guns are excluded, the answer is the list's second gun.
int DSystem::GetStrongestGunIdInStock(const std::vector<int>& excluded) const {
    int strongest = static_cast<int>(GunInfos::mapGunIds[1]);
    for (const auto listed : GunInfos::mapGunIds) {
        const int gun = static_cast<int>(listed);
        if (CheckHaveGun(gun) && !IsOneOf(gun, excluded)) strongest = gun;
    }
    return strongest;
}

// The stronger equipped gun. QueryStrongestGunInInventory gives the strongest owned gun.
void DSystem::QueryStrongestGun(std::string& picName, int& level) const {
    const UpgradeWeaponRecord* gun = GetStrongerGun();
    picName = gun ? GunTable().GetPicNameFromID(gun->idItem) : "";
    level = gun ? userData->GunLevel() : 0;
}

void DSystem::QueryStrongestGunInInventory(std::string& picName, int& level) const {
    const UpgradeWeaponRecord* gun = GetStrongestGunInventory();
    picName = gun ? GunTable().GetPicNameFromID(gun->idItem) : "";
    level = gun ? userData->Inventory().at(gun->idItem) : 0;
}

// ---- Sums of the special abilities. A total has the same 8-bit and 16-bit fields as a row, so it can
// overflow.

void DSystem::AddConfig(SkillSpAbConfig& total, const SkillSpAbConfig& node) {
    total.skillId = node.skillId;  // no sum: a total has the id of the last row
    total.totalDam += node.totalDam;
    total.areaOfEffect += node.areaOfEffect;
    total.numChain += node.numChain;
    total.timeAlive += node.timeAlive;
    total.damPerSecond += node.damPerSecond;
    total.specialEff += node.specialEff;
    total.HP += node.HP;
}

SkillSpAbConfig& DSystem::GetTotalSkillByBranch(int branch) {
    constexpr int kWholeTable = 0, kTreeWithBranches = 1;
    std::shared_ptr<SkillSpAbConfig>& total = dicSkillConfig[branch];
    if (total) return *total;
    total = std::make_shared<SkillSpAbConfig>();
    for (const SkillSpAbConfig* node : *ConfigManager::instance()->configSkillSpAb())
        if (branch == kWholeTable || (node->tree == kTreeWithBranches && node->branch == branch))
            AddConfig(*total, *node);
    return *total;
}

}  // namespace Orvale
