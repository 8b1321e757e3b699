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

// How an egg looks and where it is hit at one level.
struct EggLevelInfo {
    DESCRIBED_RECORD()
    engine::Ref<engine::SceneObject> view;
    engine::Ref<engine::BoxCollider> collider;
    engine::Ref<FastCollider> fastCollider;
    float levelUpFxScale = 1;  // when it leaves this level
};

// An egg that grows from wave to wave until enemies hatch. No mission has one.
class ZombieEgg : public HittableObject {
    DESCRIBED(HittableObject)
public:
    void Init(std::vector<ZombieEggRecord*> eggConfig, const ConfigMissionRecord& eggRecord);
    void BeHit() override {}
    void LevelUp();  // up to its last level
    void SignalHatching(bool isFinalWave);
    void Despawn();
    bool IsHittable() const { return !isHatched && !isLeveling; }

    engine::Event<const std::vector<ZombieSpawned>&> OnHatched;  // who comes out
    engine::Ref<FastCollider> fastCollider;
    int Level = 0;

private:
    void OnFrame() override;
    const EggLevelInfo& Info() const { return eggInfos.at(static_cast<std::size_t>(Level)); }
    void SetupLevel();
    engine::Routine<> Grow();
    engine::Routine<> Hatch();
    std::vector<ZombieSpawned> Brood() const;

    engine::Ref<engine::BoxCollider> boxCollider;
    std::vector<EggLevelInfo> eggInfos;
    engine::Ref<engine::ParticleSystem> hatchFx, explosionFx, levelUpFx;
    engine::Ref<engine::SceneObject> lvUpScaler;

    std::vector<ZombieEggRecord*> eggConfig;
    int position = 0;
    float hatchTimer = 0;
    bool isHatched = false, isLeveling = false;
    bool isAuto = false;  // it hatches because the last wave has come
};

}  // namespace Orvale
