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

// The cards that change a gun in battle. At each reload, random numbers decide which of them take effect
// until the next reload. Each gun keeps its effects while the player holds another gun.
class CardEquipmentBehavior : public engine::Component {
    DESCRIBED(engine::Component)
public:
    CardEquipmentBehavior();
    ~CardEquipmentBehavior() override;

    void InitCardSystemIngame(bool first);  // when the player takes a gun up; `first`: for the first time
    void CacheAndHideCardSystemIngame();    // when the player puts the gun away
    // Decides anew which cards take effect. If one of them changes how many bullets are in the clip, returns
    // the new number.
    std::optional<int> OnGunReload(int curBullet);
    void ChargeBullets();  // only the cards PowerFirstBullet and IceBullet, as after a reload

    // The card PowerFirstBullet makes the first shot after a reload stronger.
    bool BeginPowerFirstBullet();                      // whether the shot that begins now is this first shot
    void TriggerPowerFirstBullet(ZombieBase* zombie);  // does the card's damage to an enemy who was hit
    // Returns the card's damage if it takes effect on the target, else `damage`.
    double TriggerPowerFirstBullet(double damage, HittableObject* target);
    void TriggerIceBullet(ZombieBase* zombie);  // freezes an enemy who was hit, if the clip has this card

    // Whether the card takes effect on the gun in the player's hands. The values below count only then.
    bool IsAddClipSize() const { return OnGun(CardStat::DoubleClipSize); }
    bool IsAddDamage() const { return OnGun(CardStat::DoubleDamageInClipSize); }
    bool IsAddCritChange() const { return OnGun(CardStat::DoubleCritChangeInClipSize); }
    bool IsAddCritDamage() const { return OnGun(CardStat::AddCritDamageInClipSize); }
    bool IsIceBullet() const { return OnGun(CardStat::IceBullet); }
    // The first three are factors; "CritChange" is the chance of critical hits. `addCritDamage` is added to
    // the factor of a critical hit.
    double multiplyClipSize = 0, multiplyDamage = 0, multiplyCritChange = 0, addCritDamage = 0;

    // What awakened cards add after a reload: a card that has reached certain levels awakens, and gets a
    // second effect. These are 0 if the card is not awakened.
    double GetGunPowerIncreasement(UpgradeWeaponRecord& gunConfig, int skinIndex) const;
    int GetClipSizeIncreasement(UpgradeWeaponRecord& gunConfig, int skinIndex) const;
    float GetFatalPercentIncreasement(UpgradeWeaponRecord& gunConfig, int skinIndex) const;

    engine::Ref<PlayerController> player;
    engine::Ref<GunController> gun;

private:
    struct GunCards;
    struct CardsByGun;
    GunCards& CardsInHands() const;
    CardActivity* OnGun(CardStat stat) const;  // the card on the gun in the player's hands, or null
    // Ends the card's effect and tries to start it again. Null if a random number decides against it.
    CardActivity* RollAgain(CardStat stat);
    void ChargeFirstBullets();  // tries to start the card PowerFirstBullet, once for each hand
    void ShowCards(bool isInHands);

    const std::unique_ptr<CardsByGun> cardsByGun;
};

}  // namespace Orvale
