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

constexpr int kFirstBattleRow = 1;
constexpr int kGoldSkinPrice = 7;  // the price type of gold skins
// The ids of texts that praise skins, for example "Skins make a gun stronger."
constexpr int skinRandomsDes[] = {10641, 10685, 10689, 10692, 10693};

template <class List>
auto RandomEntry(const List& list) {
    return list[engine::Random::Range(0, static_cast<int>(std::size(list)))];
}

bool OwnsGun(const ItemConfig* gun) { return DSystem::instance()->CheckHaveGun(gun->idItem); }

// The skins that the player lacks for his equipped guns. If he lacks none, these are the missing skins of
// another gun of his: the best one that has missing skins. `isGold` chooses between gold skins and all
// others.
std::vector<const SkinForSaleRecord*> SkinsToWishFor(bool isGold) {
    std::vector<const SkinForSaleRecord*> skins;
    const auto addSkinsOf = [&](const ItemConfig* gun) {
        for (const auto* skin :
             ConfigManager::instance()->configSkinForSale()->GetRecordsByPicName(gun->picName)) {
            const bool isSkin = skin->skinIndex != 0;  // 0 is the gun's own look
            const bool isGoldSkin = skin->pricetype == kGoldSkinPrice;
            if (isSkin && isGoldSkin == isGold &&
                !DSystem::instance()->isOwnedGunSkin(gun->picName, skin->skinIndex))
                skins.push_back(skin);
        }
    };
    const auto& guns = ConfigManager::instance()->configItem()->records;
    for (const ItemConfig* gun : guns)
        if (DSystem::instance()->HaveEquipGun(gun->idItem)) addSkinsOf(gun);
    // The table lists the best guns last.
    for (auto gun = guns.rbegin(); gun != guns.rend() && skins.empty(); ++gun)
        if (OwnsGun(*gun)) addSkinsOf(*gun);
    return skins;
}

}  // namespace

void LoadOutBattle::Show(int forcedConfigAfterLoading) {
    const DSystem& system = *DSystem::instance();
    const ConfigAfterLoading& table = *ConfigManager::instance()->ConfigAfterLoading();
    std::vector<int>& queue = listBattleInfoIDQueue;
    const bool isOtherTable = cacheMissionType != system.missiontype();  // each kind of mission has its own
    cacheMissionType = system.missiontype();
    if (isOtherTable) {
        queue.clear();
        for (const auto* record : table)
            if (record->IsRandom == 1) queue.push_back(record->BattleInfoID);
        queue = ShuffledQueue(std::move(queue));
    }
    Object().SetActive(true);

    // The loop below first tries the forced row or the battle's own row, and then the queue. Raids and
    // hijacks (FarmMode) have no rows of their own.
    std::vector<int> rows = queue;
    const bool hasOwnRow = !IsOneOf(system.missiontype(), {MissionType::RaidBoss_QZ2, MissionType::FarmMode});
    if (forcedConfigAfterLoading)
        rows.insert(rows.begin(), forcedConfigAfterLoading);
    else if (hasOwnRow)
        rows.insert(rows.begin(), std::max(system.curBattleIDSelect, kFirstBattleRow));
    for (const int row : rows) {
        ConfigAfterLoadingRecord* record =
            table.records.empty() ? nullptr : table.GetConfigAfterLoadingByID(row);
        if (!record) continue;
        MoveToEnd(queue, row);
        // After some battles the offer to play without ads replaces the record.
        if (ShowRecord(*table.CheckOverrideConfigInterstitialAd(record))) return;
    }
    // No row could be shown. The label still contains the text of the last row that was tried.
    ShowPanel(LoadOutBattleType::ShowText);
    description->SetText("");
}

void LoadOutBattle::ShowPanel(LoadOutBattleType type) {
    const auto entry = std::ranges::find(loadOutTypeGameobjects, type, &LoadOutTypeGameobject::loadOutType);
    const bool isListed = entry != loadOutTypeGameobjects.end();
    const auto& shown = (isListed ? *entry : loadOutTypeGameobjects.front()).gameObject;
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
    if (type == LoadOutBattleType::Card) return ShowCard(record);
    return true;
}

// For a text, `PicName` is the id of the enemy whom the text is about, or empty.
void LoadOutBattle::ShowEnemy(const ConfigAfterLoadingRecord& record) {
    const ZombieRecord* row = ConfigManager::instance()->configZombie()->GetZombieRecord(
        engine::ParseInt(record.PicName).value_or(0));
    enemy->SetActive(row && ZombiePortrait::Show(*enemy, *row));
    emblem->SetActive(!enemy->IsActive());
}

// For a card, `PicName` is the card's id.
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
    // A row with `IsForce` shows its gun even if the player owns it.
    const bool showsOnlyMissingGuns =
        LoadOutBattleType{record.LoadOutBattleType} == LoadOutBattleType::Gun && record.IsForce != 1;
    if (showsOnlyMissingGuns && OwnsGun(gun)) {
        const auto others = GunsToWishFor();
        if (others.empty()) return false;
        gun = RandomEntry(others);
        description->SetText(DUtil::GetString(gun->idDes));
    }
    ShowItem(gun->idName, gun->picName);
    return true;
}

// Up to MaxNumberScan guns that the player doesn't own: first the guns that are better than his best one, and
// then weaker guns. The screen picks an entry at random. Better guns are in the list twice, so they are shown
// more often.
std::vector<const ItemConfig*> LoadOutBattle::GunsToWishFor() const {
    constexpr int kEntriesOfBetterGun = 2;
    const auto& guns = ConfigManager::instance()->configItem()->records;  // the weakest gun comes first
    const auto best = std::find_if(guns.rbegin(), guns.rend(), OwnsGun);
    const auto firstBetter = best.base();  // the gun after `best` in the table
    std::vector<const ItemConfig*> wishes;
    int taken = 0;
    for (auto gun = firstBetter; gun != guns.end() && taken < MaxNumberScan; ++gun, ++taken)
        wishes.insert(wishes.end(), kEntriesOfBetterGun, *gun);
    for (auto gun = best; gun != guns.rend() && taken < MaxNumberScan; ++gun) {
        if (OwnsGun(*gun)) continue;
        wishes.push_back(*gun);
        ++taken;
    }
    return wishes;
}

// For a skin, `PicName` is the gun's picture name and the skin's index, for example "Blaster_8".
bool LoadOutBattle::ShowSkin(const ConfigAfterLoadingRecord& record, bool isGold) {
    const std::size_t separator = record.PicName.rfind('_');
    std::string gun = record.PicName.substr(0, separator);
    int index = engine::ParseInt(record.PicName.substr(separator + 1)).value_or(0);
    const bool showsOnlyMissingSkins = record.IsForce != 1;
    if (showsOnlyMissingSkins && DSystem::instance()->isOwnedGunSkin(gun, index)) {
        const auto others = SkinsToWishFor(isGold);
        if (others.empty()) return false;
        const SkinForSaleRecord* other = RandomEntry(others);
        gun = other->picName;
        index = other->skinIndex;
        description->SetText(engine::ToUpper(DUtil::GetString(RandomEntry(skinRandomsDes))));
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
