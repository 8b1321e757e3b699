#pragma once

#include <string>
#include <vector>

#include "guns/gun_controller.h"
#include "terms/damage_type.h"

namespace Orvale {

class OBThrowByZombie;

// A bolt of the blaster: `Blaster` is the shot, and not the gun. A normal bolt ends after as many enemies as
// the gun's penetration allows. A charged bolt (DmgState::xDmg) passes through all enemies and explodes at
// each of them. In each physics step the bolt looks for all that lies on its way, so that it misses nothing,
// however fast it is.
class Blaster : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using DmgState = GunController::eBlasterDmgState;
    // What the gun decides when it fires the bolt.
    struct Shot {
        double damage = 0;
        DamageType damType = DamageType::Normal;
        DmgState dmgState = DmgState::Normal;
        ZombiePart hitPart{};              // the part of an enemy at which the player aimed
        int penetrateLimit = 1;            // the number of enemies whom a normal bolt can hit
        engine::Vec3 desPoint, direction;  // the point at which the player aimed, and the way there
        bool freezeBySkin = false;         // whether the skin's skill freezes the enemies
        bool powerFirstBullet = false;     // whether a card makes this shot stronger
        bool hasHit = false;               // whether the player's accuracy already counts this shot as a hit
    };
    void Init(GunController& gunController, const Shot& shot);
    void AddKill() { ++kills; }
    static void DebugPos(engine::Vec3 point);  // shows a small ball for two seconds; nothing calls this
    DamageType GetDamageType() const { return shot.damType; }

    engine::Ref<GunController> gun;
    DmgState currentDmgState = DmgState::Normal;
    bool firstHit = false;  // whether the latest enemy whom the bolt hit was its first
    int kills = 0;          // by this bolt

private:
    enum class eBlaster { Move, Destroy };

    void OnPhysicsStep() override;
    void StartCharged();  // the looks and sounds of a charged bolt
    void Fly(float distance);
    void Touch(engine::Collider& collider, engine::Vec3 point);
    void HitZombie(ZombieBase& zombie, engine::Vec3 point);
    void HitThrown(OBThrowByZombie& thrown, engine::Vec3 point);  // something that an enemy has thrown
    bool IsFirstTouch(std::uint64_t id);  // true once for each object, so that the bolt hits it only once
    void HitScenery(engine::Collider& collider, engine::Vec3 point);
    void Explode(engine::Vec3 point);                                 // only shows the burst; it hurts nobody
    static bool CheckBehindWall(engine::Vec3 from, engine::Vec3 to);  // whether a wall lies between them
    bool IsCharged() const { return currentDmgState == DmgState::xDmg; }

    float lifeTime = 2;                                 // seconds
    float speedNormal = 60, speedBurst = 40;            // metres a second, of a normal and of a charged bolt
    std::vector<engine::Ref<engine::SceneObject>> fxs;  // what the bolt looks like, by DmgState
    engine::Ref<engine::SoundSource> audio;
    float normalRadius = 0.1f, xDmgRadius = 0.6f;  // metres, of a normal and of a charged bolt
    engine::TemplateRef normalImpact;

    Shot shot;
    eBlaster _currentState = eBlaster::Move;       // Destroy: the bolt ends in this step
    float currentTime = 0, lastExplosionTime = 0;  // seconds since the bolt was fired
    int countPenetrate = 0;                        // the number of enemies whom the bolt has hit
    std::vector<std::uint64_t> touched;            // the ids of the objects that the bolt has met
};

}  // namespace Orvale
