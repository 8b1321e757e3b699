#pragma once

#include <string>

#include "battle/fast_collider.h"
#include "zombies/zombie_hit.h"

namespace Orvale {

class GunController;
class ZombieBase;
struct BulletHit;

// A part of an enemy's body that shots can hit, such as an upper arm. It is on the bone of this part. BeHit
// works out the damage of a shot, passes it to the enemy, and shows the number.
class ZombiePartDetectOnHit : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Returns false if the part is protected, or the enemy immune. `dameDealer` is the gun or the drone that
    // shoots. Null stands for the player's gun if `fromGun` is true, and else for one of his drones.
    // `extraeffect`, `freezeBySkin` and `powerFirstBullet` are explained at PartHit.
    bool BeHit(const PlayerRef& player, engine::Vec3 pointHit, engine::Vec3 dir, bool freezeBySkin = false,
               const std::string& extraeffect = {}, bool fromGun = true, IDealDamage* dameDealer = nullptr,
               bool powerFirstBullet = false);
    // The part of BeHit that does the damage.
    void CallMyPartHit(const PlayerRef& player, engine::Vec3 pointHit, engine::Vec3 dir, bool freezeBySkin,
                       const std::string& extraeffect, bool fromGun, IDealDamage* dameDealer,
                       bool powerFirstBullet);

    engine::Ref<ZombieBase> zombieBase();
    void SetZombie(const engine::Ref<ZombieBase>& zb);
    void Init();
    void Register();  // adds this part to the enemy's list; further calls do nothing

    // ---- Whether shots can hit the part
    void EnableDetect();
    void DisableDetect();
    void ResetDetect() { EnableDetect(); }
    void HealPart() { EnableDetect(); }
    // Whether hits on this part do no damage. "Environment" is the tag of such parts, not only of the
    // scenery.
    bool IsProtected() const { return part == ZombiePart::NonHit || Object().Tag() == "Environment"; }
    void RestorePart() { part = cachePart; }                 // some kinds change `part` to NonHit for a while
    bool NeedDetectWithMissPart(ZombiePart misspart) const;  // false if the enemy has lost this part

    static bool IsPartDead(ZombiePart part, ZombieBase& zombie);  // a limb or the head has no health left
    static bool IsActuallyZombiePart(ZombiePart zombiePart);      // belongs to the body, not to the gear
    // Shows the model that lacks these limbs. Nothing calls this today.
    void CalReloadModel(ZombiePart misspart, engine::SceneObject& zombieRoot);

    void CreateArrow(GunController& gun, engine::SceneObject& arrow, const BulletHit& bulletHit);
    void RemoveAllArrow();

    ZombiePart part = ZombiePart::None;
    engine::Ref<engine::SceneObject> zombieRoot;  // the enemy's object; if absent, one above this object
    engine::Ref<FastCollider> fastCollider;

private:
    void OnCreate() override;
    void OnSceneStart() override { Register(); }
    void OnZombieInit() { EnableDetect(); }
    void OnMissPartChange();  // the enemy has lost a part, maybe this one

    void BeHitProtected(PartHit hit);             // a hit without damage
    void RollDamage(PartHit& hit, bool fromGun);  // sets the damage and its type
    void ShowDamageNumber(const PartHit& hit, bool hasHurt);
    engine::Routine<> CriticalDelay();  // shows the popup of the skin "Aristocrat"
    // Tears the part off, or lets it or the whole enemy burst, if the hit has used up the health.
    engine::Routine<> DoSomethingWithMyPart(engine::Vec3 dir, PlayerRef player);

    ZombiePart cachePart = ZombiePart::None;  // `part` as the template has it
    engine::Ref<ZombieBase> _zombieBase;
    PlayerRef _player;  // who has hit this part last
};

}  // namespace Orvale
