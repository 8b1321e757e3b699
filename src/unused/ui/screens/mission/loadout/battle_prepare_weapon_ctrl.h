#pragma once

#include "engine/ui/widgets.h"
#include "meta/equipment/gear_info.h"

namespace Orvale {

class BattlePreparationView;
struct UpgradeWeaponRecord;

// A slot's gun, with two ways into the shop.
class BattlePrepareWeaponCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Setup(const UpgradeWeaponRecord* gun);
    void ShowLockGun(bool locked) { challengeLockObj->SetActive(locked); }
    bool IsGunIconAvailable() const {
        return !record || weaponInfoCtrl->IsGunIconAvailable();
    }  // an empty slot needs none

private:
    void OnShopClick();
    void OnSkinClick();

    engine::Ref<WeaponInfoCtrl> weaponInfoCtrl;
    engine::Ref<engine::SceneObject> challengeLockObj;
    engine::Ref<BattlePreparationView> view;
    const UpgradeWeaponRecord* record = nullptr;
};

}  // namespace Orvale
