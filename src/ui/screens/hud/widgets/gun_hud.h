#pragma once

#include <vector>

#include "config/tables/guns/config_weapon_skin.h"
#include "engine/ui/text_widget.h"

namespace Orvale {

// A panel for developers, which changes the player's first gun during a battle: its buttons step through all
// guns of the game and their skins, and give them to the player for free. While cheats are off, the panel is
// hidden and its buttons do nothing.
class GunHUD : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show() { Object().SetActive(true); }
    void OnGunChange();  // shows the names of the first gun and its skin
    void NextGun() { StepGun(1); }
    void BackGun() { StepGun(-1); }
    void NextSkin() { StepSkin(1); }
    void BackSkin() { StepSkin(-1); }
    // `skinIndex` is the skin's index in the tables, and not its place in `_listSkinRecord`. With -1 the gun
    // keeps the skin that it wears.
    void ForceEquipGun(int gunId, int skinIndex);

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnEnable() override;
    void OnGunChangeInCombat(const struct OnGunChangeInCombatEvent&) { OnGunChange(); }
    void StepGun(int step);  // 1 for the next gun, -1 for the one before
    void StepSkin(int step);

    engine::Ref<engine::Label> _gunName, _skinName;
    engine::Ref<engine::SceneObject> _loading;      // shown while a gun is downloaded
    int _curGunIndex = 0;                           // the gun's row in the table of guns
    int _curSkinIndex = 0;                          // the skin's place in `_listSkinRecord`
    std::vector<WeaponSkinRecord> _listSkinRecord;  // the gun without a skin, then its skins that are sold
};

}  // namespace Orvale
