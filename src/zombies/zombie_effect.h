#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/singleton.h"
#include "engine/scene/component.h"
#include "terms/effect_id.h"
#include "terms/performance_type.h"
#include "terms/zombie_part.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

class PlayerController;
class ZombieBase;
class ZombiePartDetectOnHit;

// Shows blood and sparks when enemies are hit, and the stains on walls and ground. Requests wait until the
// HUD calls Update. All sprays of one kind are particles of the same object, and so are all stains of one
// kind. So hits and stains create no objects while the battle goes on.
class ZombieEffect : public Singleton<ZombieEffect> {
public:
    using Player = engine::Ref<PlayerController>;
    using Vec3 = engine::Vec3;

    ~ZombieEffect();

    void Update();    // plays the requested effects in the order of the requests
    void ResetAll();  // for a new battle: forgets requests, sprays and stains

    // ---- Requests. A `facing` of zero doesn't turn the effect, and a `scale` of zero doesn't resize it. In
    // South Korea blood is green, and some effects don't show.
    void PlayEffect(Vec3 point, EffectID id, const Player& player);
    void PlayEffect(EffectID id, const Player& player, Vec3 point, Vec3 facing, Vec3 scale);
    // The usual effect of a bullet. It depends on the enemy, the gun and its skin. `howl` means that the
    // gun's skin ability "howl" is active, which has an effect of its own. `normal` is not used.
    void PlayEffectByPart(const Player& player, ZombiePart part, ZombiePartDetectOnHit& detector, bool howl,
                          Vec3 hitPoint, Vec3 normal, Vec3 direction);
    // Nothing calls the next two functions today. The first one has an effect for shields and one for all
    // other parts.
    void PlayEffectByPart(Vec3 point, ZombiePart part, const Player& player);
    void PlayBeHitEffect(Vec3 point, const Player& player);
    void PlayEffectHeadShotDead(Vec3 point, const Player& player, const ZombieBase* zombie);
    // The blood of a lost limb.
    void PlayEffectPartExplodeBlood(const Player& player, Vec3 point, Vec3 facing, Vec3 scale);
    void PlayEffectPartExplodeBlood(Vec3 point, const Player& player);  // another effect; nothing calls this
    void PlayEffectZombiePartDead(Vec3 point, const Player& player);    // a part without health bursts
    void PlayEffectExplosionZombie(Vec3 point, const Player& player);   // the whole enemy bursts
    void PlayEffectIceExplosionZombie(Vec3 point, const Player& player);
    void PlayEffectZombiePumpkin(Vec3 point, const Player& player);  // the pumpkin on a head bursts
    void PlayEffectSnowHeadShot(Vec3 point, const Player& player);   // the same for a Christmas hat

    // ---- These play at once.
    // Despite its name, PlayEffDelay doesn't wait. Update calls it for each request.
    void PlayEffDelay(EffectID id, const Player& player, Vec3 point, Vec3 facing, Vec3 scale);
    void PlayEffectParasiticBlood(Vec3 point, const Player& player);
    // Hangs the mark of the skin "Aristocrat" on an enemy whom this skin's extra damage has just hit. Either
    // `detector` or `zombie` may be null; without a `detector` the part is random. `removeRecord` removes the
    // hit from the gun's `damageTypeRecords`, so that it gives no second mark.
    void PlayAristocratEffectOnZombie(const Player& player, ZombiePartDetectOnHit* detector,
                                      ZombieBase* zombie, bool removeRecord);
    void PlayChainsawBulletHit(Vec3 point, ZombiePartDetectOnHit& detector);
    // Both versions place, turn and scale an effect.
    static void PrepareEffect(engine::SceneObject& node, Vec3 point, Vec3 facing, Vec3 scale);
    static void PrepareEffect(engine::SceneObject& node, Vec3 point, const engine::Rotation& turn,
                              Vec3 scale);
    static std::string GetPathEffectID();  // the path of the plain hit effect `BeShoot`

    // ---- Stains. The functions with "Effects" look for walls or ground near an enemy; those with "Decal"
    // put a stain on a place that is given.
    void SpawnBloodWallEffects(Vec3 position, const ZombieBase* zombie, bool headShot);
    void PlayEnvironmentBloodEffects(Vec3 position, bool headShot);  // nothing calls this today
    void SpawnBloodWallDecal(Vec3 point, Vec3 normal, const ZombieBase* zombie);
    void SpawnBloodGroundEffects(Vec3 position);                          // nothing calls this today
    void SpawnBloodGroundNoRaycast(Vec3 point, Vec3 normal, bool green);  // the same as SpawnBloodGroundDecal
    void SpawnBloodGroundDecal(Vec3 point, Vec3 normal, bool green);
    // Nothing calls RegisterDecal and UnregisterDecal today, so the count is always 0
    // and GetMaxDecalsForDevice never limits the stains on the ground.
    int GetActiveDecalCount(const std::string& path) const;
    void RegisterDecal(const std::string& path);
    void UnregisterDecal(const std::string& path);
    static int GetMaxDecalsForDevice(PerformanceType level);

private:
    struct ZombieEffectData {
        EffectID id;
        Player player;
        Vec3 pos, dir, scale;
    };

    engine::Ref<engine::SceneObject> Shared(EffectID id);  // the one object of these sprays or stains
    void Stain(EffectID id, Vec3 point, const engine::Rotation& turn);
    void PlayBulletHit(const Player& player, Vec3 point);
    bool PlaySkinHit(const Player& player, ZombiePartDetectOnHit& detector, Vec3 point);
    void PlaySpray(const Player& player, ZombieBase& zombie, ZombiePart part, Vec3 point, Vec3 direction);

    std::vector<ZombieEffectData> dicPointPlay;                      // the requests for the next Update
    std::map<EffectID, engine::Ref<engine::SceneObject>> cachedVFX;  // the objects of sprays and stains
    std::map<std::string, int> _activeDecalCountByPath;
};

}  // namespace Orvale
