#include "ui/screens/hud/widgets/gun_hud.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/events/gun_events.h"
#include "game/user_data.h"
#include "guns/gun_controller.h"
#include "guns/gun_skin_manager.h"
#include "loading/bundle_util.h"
#include "player/player_controller.h"
#include "terms/gun_id.h"

namespace Orvale {

DESCRIBE(GunHUD, _gunName, _skinName, _loading, NextGun, BackGun, NextSkin, BackSkin)

namespace {

constexpr int kKeepsSkin = -1;  // the index with which ForceEquipGun leaves the gun the skin that it wears

// After the last index comes the first, and before the first the last.
int Cycled(int index, std::size_t count) {
    return (index + static_cast<int>(count)) % static_cast<int>(count);
}

}  // namespace

void GunHUD::OnCreate() { DSystem::Events().AddEventHandler<&GunHUD::OnGunChangeInCombat>(this); }
void GunHUD::OnDestroy() { DSystem::Events().RemoveEventHandler<&GunHUD::OnGunChangeInCombat>(this); }

void GunHUD::OnEnable() {
    if (DSystem::instance()->isUseCheat)
        OnGunChange();
    else
        Object().SetActive(false);
}

void GunHUD::OnGunChange() {
    ConfigManager& tables = *ConfigManager::instance();
    const auto& guns = tables.configItem()->records;
    const int id = DSystem::instance()->userData->EquipedItems()[DataPlayerDefault::Default_SlotEqui1];
    const auto gun = std::ranges::find(guns, id, &ItemConfig::idItem);
    if (gun == guns.end()) return;
    _curGunIndex = static_cast<int>(gun - guns.begin());
    _gunName->SetText((*gun)->picName);

    // The table has no row for a gun without a skin, so one is made here. Its skin index is 0.
    _listSkinRecord.assign(1, {});
    _listSkinRecord[0].picName = (*gun)->picName;
    _listSkinRecord[0].nameID = (*gun)->idName;
    for (const WeaponSkinRecord* skin :
         tables.configItemSkin()->GetSkinRecordsForSaleByPicName((*gun)->picName))
        _listSkinRecord.push_back(*skin);
    const auto worn =
        std::ranges::find(_listSkinRecord, GunSkinManager::GetCurSkinIndex(id), &WeaponSkinRecord::index);
    if (worn == _listSkinRecord.end()) return;
    _curSkinIndex = static_cast<int>(worn - _listSkinRecord.begin());
    _skinName->SetTextId(worn->nameID);
}

void GunHUD::StepGun(int step) {
    const auto& guns = ConfigManager::instance()->configItem()->records;
    _curGunIndex = Cycled(_curGunIndex + step, guns.size());
    ForceEquipGun(guns[_curGunIndex]->idItem, kKeepsSkin);
}

void GunHUD::StepSkin(int step) {
    if (_listSkinRecord.empty()) return;
    _curSkinIndex = Cycled(_curSkinIndex + step, _listSkinRecord.size());
    ForceEquipGun(ConfigManager::instance()->configItem()->records[_curGunIndex]->idItem,
                  _listSkinRecord[_curSkinIndex].index);
}

void GunHUD::ForceEquipGun(int gunId, int skinIndex) {
    DSystem& game = *DSystem::instance();
    if (!game.isUseCheat) return;
    auto& record = *game.userData;
    constexpr int kLowestLevel = 0;
    if (!record.Inventory().contains(gunId)) record.Inventory()[gunId] = kLowestLevel;
    record.EquipedItems()[DataPlayerDefault::Default_SlotEqui1] = gunId;
    if (skinIndex != kKeepsSkin)
        record.GunSkinData()[ConfigManager::instance()->configItem()->GetPicNameFromID(gunId)].CurrentIndex =
            skinIndex;

    const std::string name = engine::ToText(GUNID{gunId});
    const std::string look = GunSkinManager::LookName(name, GunSkinManager::GetCurSkinIndex(gunId));
    // The gun, its look and the skin's skill can each be a download of their own.
    std::vector<std::string> bundles{name + ".qzobj", look + ".qzobj"};
    if (const std::string* skill = BundleUtil::weaponSkinHaveSkillBunlde().Find(look))
        bundles.push_back(*skill + ".qzobj");
    _loading->SetActive(true);
    game.DownloadBundles(Object(), bundles, [this] {
        if (const auto& player = DSystem::instance()->player)
            player->gun->StartRoutine(player->gun->LoadAndInitGunFirstSlot());
        _loading->SetActive(false);
        OnGunChange();
    });
}

}  // namespace Orvale
