#pragma once

#include <memory>
#include <optional>

#include "engine/scene/component.h"
#include "terms/card_stat.h"

namespace Orvale {

class CardActivity;
class GunController;
class HittableObject;
class PlayerController;
class ZombieBase;
struct UpgradeWeaponRecord;

// What the player's cards do to each of his guns, from one reload to the next.
class CardEquipmentBehavior : public engine::Component {
    DESCRIBED(engine::Component)
public:
    CardEquipmentBehavior();
    ~CardEquipmentBehavior() override;

    void InitCardSystemIngame(bool first);          // the gun is taken out
    void CacheAndHideCardSystemIngame();            // and put away
    std::optional<int> OnGunReload(int curBullet);  // another count for the clip
    void ChargeBullets();                           // as after a reload

    bool BeginPowerFirstBullet();  // whether this shot is one
    void TriggerPowerFirstBullet(ZombieBase* zombie);
    double TriggerPowerFirstBullet(double damage, HittableObject* target);
    void TriggerIceBullet(ZombieBase* zombie);

    // Of the gun in his hands. A factor only holds while its card does.
    bool IsAddClipSize() const { return OnGun(CardStat::DoubleClipSize); }
    bool IsAddDamage() const { return OnGun(CardStat::DoubleDamageInClipSize); }
    bool IsAddCritChange() const { return OnGun(CardStat::DoubleCritChangeInClipSize); }
    bool IsAddCritDamage() const { return OnGun(CardStat::AddCritDamageInClipSize); }
    bool IsIceBullet() const { return OnGun(CardStat::IceBullet); }
    double multiplyClipSize = 0, multiplyDamage = 0, multiplyCritChange = 0, addCritDamage = 0;

    // What awakened cards add after a reload.
    double GetGunPowerIncreasement(UpgradeWeaponRecord& gunConfig, int skinIndex) const;
    int GetClipSizeIncreasement(UpgradeWeaponRecord& gunConfig, int skinIndex) const;
    float GetFatalPercentIncreasement(UpgradeWeaponRecord& gunConfig, int skinIndex) const;

    engine::Ref<PlayerController> player;
    engine::Ref<GunController> gun;

private:
    struct GunCards;
    struct CardsByGun;
    GunCards& CardsInHands() const;
    CardActivity* OnGun(CardStat stat) const;
    CardActivity* RollAgain(CardStat stat);
    void ChargeFirstBullets();
    void ShowCards(bool isInHands);

    const std::unique_ptr<CardsByGun> cardsByGun;
};

}  // namespace Orvale
