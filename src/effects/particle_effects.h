#pragma once

#include <string_view>

#include "effects/hits/env_hit_eff.h"

namespace engine {
class Collider;
}

namespace Orvale {

// One ready effect for each thing that a battle shows often: none is pooled, a request moves it and fires it
// again. A battle scene brings them with the template "Prefab/Effect/ParticleEffects".
class ParticleEffects final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Slot = engine::Ref<EnvHitEff>;

    static const engine::Ref<ParticleEffects>& instance();  // absent in scenes without one

    engine::Ref<engine::SceneObject> effBulletTrail, effBulletTrailDrone;
    Slot effBulletHitWall, effBulletHitWall_Far, effBulletHitWall_Metal_Far, effBulletHitWall_01,
        effBulletHitWall_02, effBulletHitGround_01, effBulletHitGround_02, effBulletHitLeaf,
        effBulletHitWater, effBulletHitWood, effBulletHitSand, effBulletHitShield;
    Slot effBeShot_01, effBeShot_02, effBeShot_Pumpkin_01, vulcanZbBehit;
    Slot effBulletHitZombieProtected, effBulletHitEquipmentProtected, effLaserHit, effLaserHitBig;
    Slot effBossTrollAttack, effBossTrollPowAttack, effTrollHowl, effZombieServantDead, effBommerExplode;
    Slot effzombieexplosion, effzombieexplosion_green;
    Slot effParasite_Activated, effParasiteBurst_green, effParasiteBurst_red;

    // In the colour of blood that the player and the server want.
    const Slot& EffZombieExplosion() const;
    const Slot& EffParasiteBurst() const;

    // ---- Placed and fired
    void ZombieServantDead(engine::Vec3 pos);
    void HitProtectedEquipment(engine::SceneObject* par, engine::Vec3 pointHit);
    void HitProtectedZombie(engine::SceneObject* par, engine::Vec3 pointHit);
    void HitProtectedZombie(engine::SceneObject* par, engine::Vec3 pointHit, float startSize);
    void BossTrollAttack(engine::Vec3 pointHit);
    void BossTrollPowAttack(engine::Vec3 pointHit);
    void DoExplode(const Slot& ef, engine::Vec3 position);
    void ResetEnvHitEff();  // takes back those that hit objects have borrowed

    // ---- Placing any effect, at scale 1
    // It looks at `from`, if there is one.
    static void PrepareEffect(EnvHitEff& eff, engine::Vec3 pointHit, engine::SceneObject* from);
    static void PrepareEffect(EnvHitEff& eff, engine::Vec3 pointHit, float startSize,
                              engine::SceneObject* from);
    // Below `transform`, turned out of the side of the box that the point lies on, or as `rotation` says.
    static void PrepareEffect(engine::SceneObject& transform, const engine::Collider* boxCollider,
                              engine::SceneObject* eff, engine::Vec3 pointHit, bool needDirection,
                              const engine::Rotation& rotation, bool lookAtPlayer);
    static void PrepareEffect(engine::SceneObject& transform, engine::SceneObject* eff, engine::Vec3 pointHit,
                              engine::Vec3 normal);
    // Turns the axis `dirEff` ("z") out of the side of a box that `myPos` lies on.
    static void DirectionEff(engine::SceneObject& transform, engine::Vec3 myPos, float xSize, float ySize,
                             float zSize, std::string_view dirEff);
    // The angles that turn one side to another: "z", "-x".
    static engine::Vec3 GetTran(std::string_view from, std::string_view to);
    static bool CompareFloat(float a, float b);  // within a thousandth

private:
    void OnCreate() override;
};

}  // namespace Orvale
