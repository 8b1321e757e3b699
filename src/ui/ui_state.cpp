#include "ui/ui_state.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/user_data.h"

namespace Orvale {

namespace {
DataNetworkTransfer::UserData& PlayerData() { return *DSystem::instance()->userData; }
}  // namespace

void UIState::Init() {
    UpdateWeaponShopData();
    UpdateBattlePreparationData();
    UpdateLevelData();
}

void UIState::UpdateWeaponShopData(int selected, bool /*showChallengeIntro*/) {
    auto& player = PlayerData();
    if (selected == -1) {
        selected = WeaponShopData.SelectedWpId;
        // If no gun has been selected yet, the shop begins with the gun in the player's first slot.
        const int* firstGun = player.EquipedItems().Find(DataPlayerDefault::Default_SlotEqui1);
        if (selected == 0 && firstGun) selected = *firstGun;
    }
    WeaponShopData = {.ItemConfigs = ConfigManager::instance()->configItem()->GetAllConfig(),
                      .AmmoInventory = player.ammoInventory,
                      .Inventory = player.Inventory(),
                      .EquippedItems = player.EquipedItems(),
                      .GunSkinData = player.GunSkinData(),
                      .SelectedWpId = selected};
}

void UIState::UpdateBattlePreparationData() {
    auto& player = PlayerData();
    BattlePreparationData.armor = player.armor;
    BattlePreparationData.curArmor = player.curArmor;
    BattlePreparationData.equippedDrone = player.equippedDrone;
    BattlePreparationData.equipedItems = player.EquipedItems();
}

void UIState::UpdateLevelData() { LevelData.PlayerLevel = DSystem::instance()->level(); }

void UIState::UpdateMissionInfoData(MissionType type, int idMark) {
    MissionInfoData.MissionType = type;
    MissionInfoData.IdMark = idMark;
    MissionInfoData.equipedItems = PlayerData().EquipedItems();
}

void UIState::UpdateWorldMapViewData() {
    WMViewData.dicMission = PlayerData().DicMission();
    WMViewData.level = DSystem::instance()->level();
    WMViewData.newUserVersion = PlayerData().newUserVersion;
}

void UIState::UpdatePopupEquipment(int itemIdToChange) {
    PopupEquippedData = {.ItemConfigs = {}, .ItemIdToChange = itemIdToChange};
    for (const int slot : {DataPlayerDefault::Default_SlotEqui1, DataPlayerDefault::Default_SlotEqui2}) {
        const int* gun = PlayerData().EquipedItems().Find(slot);
        PopupEquippedData.ItemConfigs.push_back(
            gun ? ConfigManager::instance()->configItem()->GetConfigByID(*gun) : nullptr);
    }
}

}  // namespace Orvale
