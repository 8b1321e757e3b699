#include "ui/screens/loading/load_out_battle.h"

#include "config/config_manager.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/loading/config_after_loading.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "core/is_one_of.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "meta/cards/card_system_controller.h"
#include "meta/encyclopedia/zombie_portrait.h"
#include "ui/gui_manager.h"
#include "ui/screens/loading/loading_card.h"
#include "ui/screens/loading/shuffled_queue.h"

namespace Orvale {

DESCRIBE(LoadOutTypeGameobject, loadOutType, gameObject)
DESCRIBE(LoadOutBattle, loadOutTypeGameobjects, description, gunName, gunPic, emblem, enemy, loadingCard,
         MaxNumberScan)

namespace {

constexpr int kGoldSkinPrice = 7;
constexpr int skinRandomsDes[] = {10641, 10685, 10689, 10692, 10693};

template <class List>
auto AnyOf(const List& list) {
    return list[engine::Random::Range(0, static_cast<int>(std::size(list)))];
}

bool OwnsGun(const ItemConfig* gun) { return DSystem::instance()->CheckHaveGun(gun->idItem); }

// Those of the equipped guns; else of the best other gun of the player's that has any.
std::vector<const SkinForSaleRecord*> SkinsToWishFor(bool isGold) {
    std::vector<const SkinForSaleRecord*> skins;
    const auto addSkinsOf = [&](const ItemConfig* gun) {
        for (const auto* skin :
             ConfigManager::instance()->configSkinForSale()->GetRecordsByPicName(gun->picName))
            if (skin->skinIndex != 0 && (skin->pricetype == kGoldSkinPrice) == isGold &&
                !DSystem::instance()->isOwnedGunSkin(gun->picName, skin->skinIndex))
                skins.push_back(skin);
    };
    const auto& guns = ConfigManager::instance()->configItem()->records;
    for (const ItemConfig* gun : guns)
        if (DSystem::instance()->HaveEquipGun(gun->idItem)) addSkinsOf(gun);
    for (auto gun = guns.rbegin(); gun != guns.rend() && skins.empty(); ++gun)
        if (OwnsGun(*gun)) addSkinsOf(*gun);
    return skins;
}

}  // namespace

void LoadOutBattle::Show(int forcedConfigAfterLoading) {
    const DSystem& system = *DSystem::instance();
    const ConfigAfterLoading& table = *ConfigManager::instance()->ConfigAfterLoading();
    std::vector<int>& queue = listBattleInfoIDQueue;
    if (std::exchange(cacheMissionType, system.missiontype()) != system.missiontype()) {
        queue.clear();
        for (const auto* record : table)
            if (record->IsRandom == 1) queue.push_back(record->BattleInfoID);
        queue = ShuffledQueue(std::move(queue));
    }
    Object().SetActive(true);

    std::vector<int> rows = queue;
    const bool isOfMission =
        !IsOneOf(system.missiontype(), {MissionType::RaidBoss_QZ2, MissionType::FarmMode});
    if (forcedConfigAfterLoading)
        rows.insert(rows.begin(), forcedConfigAfterLoading);
    else if (isOfMission)
        rows.insert(rows.begin(), std::max(system.curBattleIDSelect, 1));
    for (const int row : rows) {
        ConfigAfterLoadingRecord* record =
            table.records.empty() ? nullptr : table.GetConfigAfterLoadingByID(row);
        if (!record) continue;
        MoveToEnd(queue, row);
        if (ShowRecord(*table.CheckOverrideConfigInterstitialAd(record))) return;
    }
    ShowPanel(LoadOutBattleType::ShowText);
    description->SetText("");  // the last one tells of an item that is not shown
}

void LoadOutBattle::ShowPanel(LoadOutBattleType type) {
    const auto own = std::ranges::find(loadOutTypeGameobjects, type, &LoadOutTypeGameobject::loadOutType);
    const auto& shown =
        (own == loadOutTypeGameobjects.end() ? loadOutTypeGameobjects.front() : *own).gameObject;
    for (const LoadOutTypeGameobject& panel : loadOutTypeGameobjects)
        panel.gameObject->SetActive(panel.gameObject == shown);
}

bool LoadOutBattle::ShowRecord(const ConfigAfterLoadingRecord& record) {
    const LoadOutBattleType type{record.LoadOutBattleType};
    ShowPanel(type);
    if (type == LoadOutBattleType::ShowText) ShowEnemy(record);
    description->SetText(record.KeyResourceString ? DUtil::GetString(record.KeyResourceString) : "");
    if (type == LoadOutBattleType::Gun || type == LoadOutBattleType::ShowBuyGun) return ShowGun(record);
    if (type == LoadOutBattleType::GunSkin || type == LoadOutBattleType::GunSkinGold)
        return ShowSkin(record, type == LoadOutBattleType::GunSkinGold);
    return type != LoadOutBattleType::Card || ShowCard(record);
}

void LoadOutBattle::ShowEnemy(const ConfigAfterLoadingRecord& record) {
    const ZombieRecord* row = ConfigManager::instance()->configZombie()->GetZombieRecord(
        engine::ParseInt(record.PicName).value_or(0));
    enemy->SetActive(row && ZombiePortrait::Show(*enemy, *row));
    emblem->SetActive(!enemy->IsActive());
}

bool LoadOutBattle::ShowCard(const ConfigAfterLoadingRecord& record) {
    const int id = engine::ParseInt(record.PicName).value_or(0);
    const ConfigCardRecord* card = ConfigManager::instance()->ConfigCard()->GetConfigById(id);
    if (!card || !CardSystemController::IsOpen()) return false;
    loadingCard->Init(*card);
    return true;
}

bool LoadOutBattle::ShowGun(const ConfigAfterLoadingRecord& record) {
    const ItemConfig* gun = ConfigManager::instance()->configItem()->GetConfigByName(record.PicName);
    if (!gun) return false;
    if (LoadOutBattleType{record.LoadOutBattleType} == LoadOutBattleType::Gun && record.IsForce != 1 &&
        OwnsGun(gun)) {
        const auto others = GunsToWishFor();
        if (others.empty()) return false;
        gun = AnyOf(others);
        description->SetText(DUtil::GetString(gun->idDes));
    }
    ShowItem(gun->idName, gun->picName);
    return true;
}

// Those above the player's best gun stand in the list twice.
std::vector<const ItemConfig*> LoadOutBattle::GunsToWishFor() const {
    const auto& guns = ConfigManager::instance()->configItem()->records;
    const auto best = std::find_if(guns.rbegin(), guns.rend(), OwnsGun);
    std::vector<const ItemConfig*> wishes;
    int taken = 0;
    for (auto gun = best.base(); gun != guns.end() && taken < MaxNumberScan; ++gun, ++taken)
        wishes.insert(wishes.end(), 2, *gun);
    for (auto gun = best; gun != guns.rend() && taken < MaxNumberScan; ++gun) {
        if (OwnsGun(*gun)) continue;
        wishes.push_back(*gun);
        ++taken;
    }
    return wishes;
}

bool LoadOutBattle::ShowSkin(const ConfigAfterLoadingRecord& record, bool isGold) {
    const std::size_t mark = record.PicName.rfind('_');
    std::string gun = record.PicName.substr(0, mark);
    int index = engine::ParseInt(record.PicName.substr(mark + 1)).value_or(0);
    if (record.IsForce != 1 && DSystem::instance()->isOwnedGunSkin(gun, index)) {
        const auto others = SkinsToWishFor(isGold);
        if (others.empty()) return false;
        const SkinForSaleRecord* other = AnyOf(others);
        gun = other->picName;
        index = other->skinIndex;
        description->SetText(engine::ToUpper(DUtil::GetString(AnyOf(skinRandomsDes))));
    }
    const WeaponSkinRecord* skin = ConfigManager::instance()->configItemSkin()->GetSkinRecord(gun, index);
    if (skin) ShowItem(skin->nameID, GunSkinManager::LookName(gun, index));
    return skin != nullptr;
}

void LoadOutBattle::ShowItem(int nameText, const std::string& picture) {
    gunName->SetText(engine::ToUpper(DUtil::GetString(nameText)));
    GUIManager::instance()->LoadSpriteGunOrSkin(*gunPic, picture);
}

}  // namespace Orvale
