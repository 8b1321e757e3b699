#pragma once

#include <string>
#include <vector>

#include "guns/gun_controller.h"
#include "terms/damage_type.h"

namespace Orvale {

class OBThrowByZombie;

// A bolt of the blaster. A normal one ends after as many enemies as the gun's penetration allows; a charged
// one passes through all of them and explodes at each. In each physics step it sweeps its form along its
// way, so that it meets everything, in order, however fast it is.
class Blaster : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using DmgState = GunController::eBlasterDmgState;
    struct Shot {
        double damage = 0;
        DamageType damType = DamageType::Normal;
        DmgState dmgState = DmgState::Normal;
        ZombiePart hitPart{};  // that the player aimed at
        int penetrateLimit = 1;
        engine::Vec3 desPoint, direction;
        bool freezeBySkin = false, powerFirstBullet = false;
        bool hasHit = false;  // as the accuracy counts it
    };
    void Init(GunController& gunController, const Shot& shot);
    void AddKill() { ++kills; }
    static void DebugPos(engine::Vec3 point);  // marks it for a while
    DamageType GetDamageType() const { return shot.damType; }

    engine::Ref<GunController> gun;
    DmgState currentDmgState = DmgState::Normal;
    bool firstHit = false;  // the latest enemy that it hit was its first
    int kills = 0;

private:
    enum class eBlaster { Move, Destroy };

    void OnPhysicsStep() override;
    void StartCharged();
    void Fly(float distance);
    void Touch(engine::Collider& collider, engine::Vec3 point);
    void HitZombie(ZombieBase& zombie, engine::Vec3 point);
    void HitThrown(OBThrowByZombie& thrown, engine::Vec3 point);
    bool IsFirstTouch(std::uint64_t id);
    void HitScenery(engine::Collider& collider, engine::Vec3 point);
    void Explode(engine::Vec3 point);
    static bool CheckBehindWall(engine::Vec3 from, engine::Vec3 to);
    bool IsCharged() const { return currentDmgState == DmgState::xDmg; }

    float lifeTime = 2, speedNormal = 60, speedBurst = 40;
    std::vector<engine::Ref<engine::SceneObject>> fxs;  // by state
    engine::Ref<engine::SoundSource> audio;
    float normalRadius = 0.1f, xDmgRadius = 0.6f;  // within which it touches things
    engine::TemplateRef normalImpact;

    Shot shot;
    eBlaster _currentState = eBlaster::Move;
    float currentTime = 0, lastExplosionTime = 0;
    int countPenetrate = 0;
    std::vector<std::uint64_t> touched;  // the ids of what it has met
};

}  // namespace Orvale
