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

// Blood and sparks of hits on enemies, and the stains that they leave. Requests wait until the HUD calls
// Update. Sprays have one object for each look and stains are its particles, so a hit makes no object.
class ZombieEffect : public Singleton<ZombieEffect> {
public:
    using Player = engine::Ref<PlayerController>;
    using Vec3 = engine::Vec3;

    ~ZombieEffect();

    void Update();    // plays what was asked for, in that order
    void ResetAll();  // for a new battle: forgets requests, sprays and stains

    // ---- Requests. A facing or a scale of zero changes nothing.
    void PlayEffect(Vec3 point, EffectID id, const Player& player);
    void PlayEffect(EffectID id, const Player& player, Vec3 point, Vec3 facing, Vec3 scale);
    // Whatever a bullet's hit looks like, by the enemy, the gun and its skin.
    void PlayEffectByPart(const Player& player, ZombiePart part, ZombiePartDetectOnHit& detector, bool howl,
                          Vec3 hitPoint, Vec3 normal, Vec3 direction);
    void PlayEffectByPart(Vec3 point, ZombiePart part, const Player& player);
    void PlayBeHitEffect(Vec3 point, const Player& player);
    void PlayEffectHeadShotDead(Vec3 point, const Player& player, const ZombieBase* zombie);
    void PlayEffectPartExplodeBlood(const Player& player, Vec3 point, Vec3 facing, Vec3 scale);
    void PlayEffectPartExplodeBlood(Vec3 point, const Player& player);
    void PlayEffectZombiePartDead(Vec3 point, const Player& player);
    void PlayEffectExplosionZombie(Vec3 point, const Player& player);
    void PlayEffectIceExplosionZombie(Vec3 point, const Player& player);
    void PlayEffectZombiePumpkin(Vec3 point, const Player& player);
    void PlayEffectSnowHeadShot(Vec3 point, const Player& player);

    // ---- At once
    void PlayEffDelay(EffectID id, const Player& player, Vec3 point, Vec3 facing, Vec3 scale);
    void PlayEffectParasiticBlood(Vec3 point, const Player& player);
    // Hangs the mark of the aristocrat's skin on an enemy; one of detector and zombie is enough.
    void PlayAristocratEffectOnZombie(const Player& player, ZombiePartDetectOnHit* detector,
                                      ZombieBase* zombie, bool removeRecord);
    void PlayChainsawBulletHit(Vec3 point, ZombiePartDetectOnHit& detector);
    static void PrepareEffect(engine::SceneObject& node, Vec3 point, Vec3 facing, Vec3 scale);
    static void PrepareEffect(engine::SceneObject& node, Vec3 point, const engine::Rotation& turn,
                              Vec3 scale);
    static std::string GetPathEffectID();

    // ---- Stains
    void SpawnBloodWallEffects(Vec3 position, const ZombieBase* zombie, bool headShot);
    void PlayEnvironmentBloodEffects(Vec3 position, bool headShot);
    void SpawnBloodWallDecal(Vec3 point, Vec3 normal, const ZombieBase* zombie);
    void SpawnBloodGroundEffects(Vec3 position);
    void SpawnBloodGroundNoRaycast(Vec3 point, Vec3 normal, bool green);
    void SpawnBloodGroundDecal(Vec3 point, Vec3 normal, bool green);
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

    engine::Ref<engine::SceneObject> Shared(EffectID id);
    void Stain(EffectID id, Vec3 point, const engine::Rotation& turn);
    void PlayBulletHit(const Player& player, Vec3 point);
    bool PlaySkinHit(const Player& player, ZombiePartDetectOnHit& detector, Vec3 point);
    void PlaySpray(const Player& player, ZombieBase& zombie, ZombiePart part, Vec3 point, Vec3 direction);

    std::vector<ZombieEffectData> dicPointPlay;
    std::map<EffectID, engine::Ref<engine::SceneObject>> cachedVFX;  // sprays and stains
    std::map<std::string, int> _activeDecalCountByPath;
};

}  // namespace Orvale
