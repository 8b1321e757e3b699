#pragma once

#include <vector>

#include "battle/gp_wave.h"
#include "battle/hittable_object.h"
#include "engine/core/event.h"
#include "engine/scene/scene_object.h"

namespace engine {
class BoxCollider;
class ParticleSystem;
}  // namespace engine

namespace Orvale {

class FastCollider;
struct ConfigMissionRecord;
struct ZombieEggRecord;

// How an egg looks at one level, and where shots can hit it then.
struct EggLevelInfo {
    DESCRIBED_RECORD()
    engine::Ref<engine::SceneObject> view;
    engine::Ref<engine::BoxCollider> collider;
    engine::Ref<FastCollider> fastCollider;
    float levelUpFxScale = 1;  // the size of the effect with which the egg leaves this level
};

// An egg that grows by one level with each wave until enemies hatch from it. No mission contains eggs yet.
class ZombieEgg : public HittableObject {
    DESCRIBED(HittableObject)
public:
    // `eggConfig` lists the enemies in the egg. `eggRecord` says where the egg lies.
    void Init(std::vector<ZombieEggRecord*> eggConfig, const ConfigMissionRecord& eggRecord);
    void BeHit() override {}  // a hit doesn't harm the egg
    void LevelUp();           // does nothing at the last level
    // Lets the enemies hatch after a short time. `isFinalWave` means that the egg hatches by itself because
    // the last wave has come; it then takes a little longer.
    void SignalHatching(bool isFinalWave);
    void Despawn();
    bool IsHittable() const { return !isHatched && !isLeveling; }

    engine::Event<const std::vector<ZombieSpawned>&> OnHatched;  // the enemies who come out
    engine::Ref<FastCollider> fastCollider;
    int Level = 0;  // from 0

private:
    void OnFrame() override;
    const EggLevelInfo& Info() const { return eggInfos.at(static_cast<std::size_t>(Level)); }
    void SetupLevel();  // shows the egg as it is at `Level`
    engine::Routine<> Grow();
    engine::Routine<> Hatch();
    std::vector<ZombieSpawned> Brood() const;  // the enemies of this egg

    engine::Ref<engine::BoxCollider> boxCollider;
    std::vector<EggLevelInfo> eggInfos;
    engine::Ref<engine::ParticleSystem> hatchFx, explosionFx, levelUpFx;
    engine::Ref<engine::SceneObject> lvUpScaler;  // gets the scale `levelUpFxScale`

    std::vector<ZombieEggRecord*> eggConfig;
    int position = 0;         // the number of the place where the egg lies
    float hatchTimer = 0;     // seconds until the egg hatches; 0 if it doesn't hatch yet, or has begun to
    bool isHatched = false;   // the egg is about to hatch, or has hatched
    bool isLeveling = false;  // the egg grows at the moment
    bool isAuto = false;      // the egg hatches because the last wave has come
};

}  // namespace Orvale
