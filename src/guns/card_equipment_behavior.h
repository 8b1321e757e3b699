#pragma once

#include <optional>

#include "engine/scene/component.h"

namespace Orvale {

class GunController;
class HittableObject;
class PlayerController;
class ZombieBase;
struct UpgradeWeaponRecord;

// What the player's cards do to the gun in his hands, from one reload to the next. No card acts in battles
// yet.
class CardEquipmentBehavior : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void InitCardSystemIngame(bool /*first*/) {}
    void CacheAndHideCardSystemIngame() {}
    std::optional<int> OnGunReload(int /*curBullet*/) { return {}; }  // another count for the clip

    bool BeginPowerFirstBullet() { return false; }
    void TriggerPowerFirstBullet(ZombieBase*) {}
    double TriggerPowerFirstBullet(double damage, HittableObject*) { return damage; }
    void TriggerIceBullet(ZombieBase*) {}

    bool IsAddClipSize() const { return false; }
    bool IsAddDamage() const { return false; }
    bool IsAddCritChange() const { return false; }
    bool IsAddCritDamage() const { return false; }
    bool IsIceBullet() const { return false; }
    double multiplyClipSize = 0, multiplyDamage = 0, multiplyCritChange = 0, addCritDamage = 0;

    // What awakened cards add after a reload.
    double GetGunPowerIncreasement(UpgradeWeaponRecord& gunConfig, int skinIndex) const;
    int GetClipSizeIncreasement(UpgradeWeaponRecord& gunConfig, int skinIndex) const;
    float GetFatalPercentIncreasement(UpgradeWeaponRecord& gunConfig, int skinIndex) const;

    engine::Ref<PlayerController> player;
    engine::Ref<GunController> gun;
};

}  // namespace Orvale
