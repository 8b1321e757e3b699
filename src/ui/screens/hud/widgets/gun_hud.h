#pragma once

#include <vector>

#include "config/tables/guns/config_weapon_skin.h"
#include "engine/ui/text_widget.h"

namespace Orvale {

// For developers: steps through all guns and their skins in a running battle, and gives them for nothing.
// Without cheats it neither shows nor acts.
class GunHUD : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show() { Object().SetActive(true); }
    void OnGunChange();
    void NextGun() { StepGun(1); }
    void BackGun() { StepGun(-1); }
    void NextSkin() { StepSkin(1); }
    void BackSkin() { StepSkin(-1); }
    void ForceEquipGun(int gunId, int skinIndex);  // -1: the skin that it wears

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnEnable() override;
    void OnGunChangeInCombat(const struct OnGunChangeInCombatEvent&) { OnGunChange(); }
    void StepGun(int by);
    void StepSkin(int by);

    engine::Ref<engine::Label> _gunName, _skinName;
    engine::Ref<engine::SceneObject> _loading;
    int _curGunIndex = 0, _curSkinIndex = 0;        // in the table of guns, and in the list
    std::vector<WeaponSkinRecord> _listSkinRecord;  // the plain one, and those for sale
};

}  // namespace Orvale
