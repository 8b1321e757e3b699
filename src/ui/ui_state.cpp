#include "ui/ui_state.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/user_data.h"

namespace Orvale {

namespace {
DataNetworkTransfer::UserData& ShownRecord() { return *DSystem::instance()->userData; }
}  // namespace

void UIState::Init() {
    UpdateWeaponShopData();
    UpdateBattlePreparationData();
    UpdateLevelData();
}

void UIState::UpdateWeaponShopData(int selected, bool) {
    auto& record = ShownRecord();
    if (selected == -1) {
        const int* first = record.EquipedItems().Find(DataPlayerDefault::Default_SlotEqui1);
        selected = WeaponShopData.SelectedWpId || !first ? WeaponShopData.SelectedWpId : *first;
    }
    const auto& guns = ConfigManager::instance()->configItem()->GetAllConfig();
    WeaponShopData = {
        guns,    record.ammoInventory, record.Inventory(), record.EquipedItems(), record.GunSkinData(),
        selected};
}

void UIState::UpdateBattlePreparationData() {
    auto& record = ShownRecord();
    BattlePreparationData.armor = record.armor;
    BattlePreparationData.curArmor = record.curArmor;
    BattlePreparationData.equippedDrone = record.equippedDrone;
    BattlePreparationData.equipedItems = record.EquipedItems();
}

void UIState::UpdateLevelData() { LevelData.PlayerLevel = DSystem::instance()->level(); }

void UIState::UpdateMissionInfoData(MissionType type, int idMark) {
    MissionInfoData.MissionType = type;
    MissionInfoData.IdMark = idMark;
    MissionInfoData.equipedItems = ShownRecord().EquipedItems();
}

void UIState::UpdateWorldMapViewData() {
    WMViewData.dicMission = ShownRecord().DicMission();
    WMViewData.level = DSystem::instance()->level();
    WMViewData.newUserVersion = ShownRecord().newUserVersion;
}

void UIState::UpdatePopupEquipment(int itemIdToChange) {
    PopupEquippedData = {{}, itemIdToChange};
    for (const int slot : {DataPlayerDefault::Default_SlotEqui1, DataPlayerDefault::Default_SlotEqui2}) {
        const int* gun = ShownRecord().EquipedItems().Find(slot);
        PopupEquippedData.ItemConfigs.push_back(
            gun ? ConfigManager::instance()->configItem()->GetConfigByID(*gun) : nullptr);
    }
}

}  // namespace Orvale
