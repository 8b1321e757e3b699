#include "zombies/zombie_egg.h"

#include <limits>

#include "battle/fast_collider.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/enemies/config_zombie_egg.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/render/particle_system.h"
#include "game/d_system.h"
#include "guns/gun_controller.h"
#include "meta/achievements/achievement_v2_manager.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(EggLevelInfo, view, collider, fastCollider, levelUpFxScale)
DESCRIBE(ZombieEgg, boxCollider, fastCollider, eggInfos, hatchFx, explosionFx, levelUpFx, lvUpScaler)

void ZombieEgg::Init(std::vector<ZombieEggRecord*> eggConfig, const ConfigMissionRecord& eggRecord) {
    this->eggConfig = std::move(eggConfig);
    position = eggRecord.Position;
    isHatched = isLeveling = false;
    hatchTimer = 0;
    Level = 0;
    SetupLevel();
    const engine::Vec3 toPlayer = (DSystem::instance()->player->Position() - Position()).Flat();
    SetTurn(engine::Rotation::Look(toPlayer) *
            engine::Rotation::Euler(0, engine::Random::Range(-10.0f, 10.0f), 0));
}

void ZombieEgg::SetupLevel() {
    for (const EggLevelInfo& info : eggInfos) info.view->SetActive(&info == &Info());
    boxCollider->SetSize(Info().collider->Size());
    boxCollider->SetCentre(Info().collider->Centre());
    // Each node takes the shape of the new level, but stays on its own bone.
    for (std::size_t i = 0; i < fastCollider->colliderNodes.size(); ++i) {
        FastColliderNode& node = fastCollider->colliderNodes[i];
        const auto bone = node.transform;
        node = Info().fastCollider->colliderNodes.at(i);
        node.transform = bone;
    }
}

void ZombieEgg::LevelUp() {
    if (IsHittable() && Level + 1 < std::ssize(eggInfos)) StartRoutine(Grow());
}

engine::Routine<> ZombieEgg::Grow() {
    constexpr float kGrowTime = 1.5f;  // seconds
    lvUpScaler->SetLocalScale(engine::Vec3::One() * Info().levelUpFxScale);
    isLeveling = true;
    ++Level;
    levelUpFx->Play();
    co_await engine::Seconds(kGrowTime);
    isLeveling = false;
    SetupLevel();
}

void ZombieEgg::SignalHatching(bool isFinalWave) {
    if (std::exchange(isHatched, true)) return;
    isAuto = isFinalWave;
    constexpr int kLargestLevel = 3;
    const float seconds = Level == kLargestLevel ? 2.5f : 0.5f;
    hatchTimer = seconds + (isFinalWave ? engine::Random::Range(0.5f, 2.0f) : 0);
}

void ZombieEgg::OnFrame() {
    if (DSystem::instance()->IsGameEnd()) return Despawn();
    if (isLeveling || hatchTimer <= 0) return;
    hatchTimer -= engine::Time::Delta();
    if (hatchTimer <= 0) StartRoutine(Hatch());
}

// Shows how the egg bursts, hides it, and only then sends the enemies out. The object stays for some seconds
// more, until its effects have ended.
engine::Routine<> ZombieEgg::Hatch() {
    explosionFx->Play();
    co_await engine::Seconds(2);
    hatchFx->Play();
    co_await engine::Seconds(1.5f);
    Info().view->SetActive(false);
    co_await engine::Seconds(1.5f);
    AchievementV2Manager::Counter(isAuto ? Achievement2Type::EggAutoHatched : Achievement2Type::EggBroken,
                                  /*extra=*/std::numeric_limits<int>::min());
    OnHatched(Brood());
    co_await engine::Seconds(4.5f);
    Despawn();
}

std::vector<ZombieSpawned> ZombieEgg::Brood() const {
    constexpr int kFirstEggPoint = 10000;  // the spawn points of eggs are numbered from here
    std::vector<ZombieSpawned> slots;
    for (const ZombieEggRecord* row : eggConfig) {
        ZombieSpawned slot;
        slot.zombieId = row->zombieId;
        slot.zombieType = DSystem::instance()->GetConfigZombie()->GetZombieType(row->zombieId);
        slot.spawnImmediately = true;
        slot.spawnPointIndex = position + kFirstEggPoint;
        slot.zombieAction = "0";  // no script
        slot.zombieMoveSpeed = row->speed;
        for (int i = 0; i < row->amount; ++i) slots.push_back(slot);
    }
    return slots;
}

// The pool of the guns manages eggs, too.
void ZombieEgg::Despawn() { DSystem::instance()->player->gun->Despawn(Object()); }

}  // namespace Orvale
