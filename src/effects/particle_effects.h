#pragma once

#include <string_view>

#include "effects/hits/env_hit_eff.h"

namespace engine {
class Collider;
}

namespace Orvale {

// Holds one effect for each thing that a battle shows often. These effects need no pool: whoever wants one
// moves it to the right place and starts it again. Battle scenes contain them with the template
// "Prefab/Effect/ParticleEffects".
class ParticleEffects final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Slot = engine::Ref<EnvHitEff>;

    static const engine::Ref<ParticleEffects>& instance();  // absent in scenes without the template

    // Tracers, see Eff_BulletTrail. Only drones use theirs, because each gun has a tracer of its own.
    engine::Ref<engine::SceneObject> effBulletTrail, effBulletTrailDrone;
    // Bullets that hit a surface. For the variants of a surface, see surface_hits.h.
    Slot effBulletHitWall, effBulletHitWall_Far, effBulletHitWall_Metal_Far, effBulletHitWall_01,
        effBulletHitWall_02, effBulletHitGround_01, effBulletHitGround_02, effBulletHitLeaf,
        effBulletHitWater, effBulletHitWood, effBulletHitSand, effBulletHitShield;
    // Hits on enemies: first those that draw blood, then those that do no damage, and laser beams.
    Slot effBeShot_01, effBeShot_02, effBeShot_Pumpkin_01, vulcanZbBehit;
    Slot effBulletHitZombieProtected, effBulletHitEquipmentProtected, effLaserHit, effLaserHitBig;
    // Attacks and deaths of certain enemies.
    Slot effBossTrollAttack, effBossTrollPowAttack, effTrollHowl, effZombieServantDead, effBommerExplode;
    Slot effzombieexplosion, effzombieexplosion_green;
    Slot effParasite_Activated, effParasiteBurst_green, effParasiteBurst_red;

    // These exist in red and in green. The player chooses the colour of blood in the settings, and the server
    // can make all blood green.
    const Slot& EffZombieExplosion() const;
    const Slot& EffParasiteBurst() const;

    // ---- Each of these moves an effect to a place and starts it. `par`, the object that was hit, is
    // ignored.
    void ZombieServantDead(engine::Vec3 pos);
    void HitProtectedEquipment(engine::SceneObject* par, engine::Vec3 pointHit);
    void HitProtectedZombie(engine::SceneObject* par, engine::Vec3 pointHit);
    // `startSize` has no effect at present, because the template uses an effect of fixed size.
    void HitProtectedZombie(engine::SceneObject* par, engine::Vec3 pointHit, float startSize);
    void BossTrollAttack(engine::Vec3 pointHit);
    void BossTrollPowAttack(engine::Vec3 pointHit);         // the blow with double damage
    void DoExplode(const Slot& ef, engine::Vec3 position);  // calls Play; the functions above call Emit
    void ResetEnvHitEff();  // takes two effects back, in case they were put below an object that was hit

    // ---- Placing any effect, without starting it. PrepareEffect also sets the effect's scale to 1.
    // The effect looks at `from`, if there is such an object. For `startSize`, see EnvHitEff::SetSizeEff.
    static void PrepareEffect(EnvHitEff& eff, engine::Vec3 pointHit, engine::SceneObject* from);
    static void PrepareEffect(EnvHitEff& eff, engine::Vec3 pointHit, float startSize,
                              engine::SceneObject* from);
    // Puts `eff` below `transform`. With `needDirection` it points away from the side of the collider's box
    // on which the point lies. With `lookAtPlayer` it gets `rotation` instead.
    static void PrepareEffect(engine::SceneObject& transform, const engine::Collider* boxCollider,
                              engine::SceneObject* eff, engine::Vec3 pointHit, bool needDirection,
                              const engine::Rotation& rotation, bool lookAtPlayer);
    // Puts `eff` below `transform`, pointing along `normal`.
    static void PrepareEffect(engine::SceneObject& transform, engine::SceneObject* eff, engine::Vec3 pointHit,
                              engine::Vec3 normal);
    // Turns an effect on a box so that its axis `dirEff`, such as "z", points away from the side on which
    // `myPos` lies. `myPos` is measured from the centre of the box.
    static void DirectionEff(engine::SceneObject& transform, engine::Vec3 myPos, float xSize, float ySize,
                             float zSize, std::string_view dirEff);
    // The angles that turn one direction into another. Directions are texts such as "z" and "-x".
    static engine::Vec3 GetTran(std::string_view from, std::string_view to);
    static bool CompareFloat(float a, float b);  // whether both differ by less than a thousandth

private:
    void OnCreate() override;
};

}  // namespace Orvale
