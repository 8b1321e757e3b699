#include "zombies/pool/zombie_pool_manager.h"

#include "engine/core/log.h"
#include "engine/scene/spawn_pool.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "services/analytics/firebase_crashlytics.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(ZombiePoolManager, Pool, zombieFastColliders, otherFastColliders)

namespace {
constexpr double kDeadlyDamage = 10'000'000;
}  // namespace

const engine::Ref<ZombiePoolManager>& ZombiePoolManager::Instance() {
    static const engine::Ref<ZombiePoolManager> none;  // in a scene without the game
    return GameHub::instance() ? GameHub::instance()->zombilePool : none;
}

void ZombiePoolManager::OnCreate() {
    if (!Pool) Pool = Object().GetOrAdd<engine::SpawnPool>();
}

ZombiePoolManager::Copy ZombiePoolManager::SpawnZombieType(ZombieModel zombieType, int zombieId,
                                                           engine::Vec3 position, bool needInit,
                                                           double biasHealth, ZombieEgg* egg, int wave) {
    const engine::TemplateRef& original = zombiePrefabs[zombieType].prefab;
    if (!original) {
        FirebaseCrashlytics::Log("SpawnZombieType null " + engine::ToText(zombieType));
        return {};
    }
    const Copy copy = Pool->Spawn(original, position);
    if (!needInit) return copy;
    const Zombie zombie = copy->Get<ZombieBase>();
    zombie->Init(zombieId, biasHealth, egg, wave);
    zombiesSpawned.push_back(zombie);
    return copy;
}

ZombiePoolManager::Copy ZombiePoolManager::CacheZombieType(ZombieModel zombieType, int zombieId,
                                                           engine::Vec3 position, bool needInit,
                                                           double biasHealth) {
    if (!zombiePrefabs[zombieType].prefab) return {};
    return SpawnZombieType(zombieType, zombieId, position, needInit, biasHealth, nullptr, 0);
}

void ZombiePoolManager::DeSpawnZombie(engine::SceneObject& transform) {
    Pool->GiveBack(transform, engine::SpawnPool::After::StaysActive);
    std::erase(zombiesSpawned, transform.Get<ZombieBase>());
}

void ZombiePoolManager::DeSpawnAllZombie() {
    zombiesSpawned.clear();
    Pool->GiveBackAll();
}

void ZombiePoolManager::DeSpawnAll() {
    zombiesSpawned.clear();
    for (const Copy& copy : std::vector(Pool->Spawned()))
        if (copy) copy->DestroyNow();
}

void ZombiePoolManager::ClearPool() {
    zombiesSpawned.clear();
    Pool->Clear();
    ClearOther();
}

void ZombiePoolManager::ClearOther() {
    for (engine::SceneObject* child : Object().Children())
        if (child->Name().find("Poison") != std::string::npos) child->Destroy();
}

void ZombiePoolManager::KillAllActiveZombies(PlayerController* player) {
    for (const Zombie& zombie : List(zombiesSpawned)) {
        const ZombieLivingState state = zombie->GetLivingState();
        const bool fliesUnstarted = zombie->GetZombieType() == ZombieModel::Desmodus &&
                                    state == ZombieLivingState::ZOMBIE_INITIALIZED;
        if (state != ZombieLivingState::ZOMBIE_LIVING && !fliesUnstarted) continue;
        zombie->BeHitSkill({.player = player,
                            .skill = AnimSkill::Fire,
                            .damage = kDeadlyDamage,
                            .pointHit = zombie->Position(),
                            .dir = zombie->Position()});
    }
}

const ZombiePoolManager::List& ZombiePoolManager::Zombies() {
    listZombies.clear();
    for (const Copy& copy : Pool->Spawned())
        if (Zombie zombie = copy->Get<ZombieBase>()) listZombies.push_back(std::move(zombie));
    return listZombies;
}

const ZombiePoolManager::List& ZombiePoolManager::ZombiesActive() {
    listZombiesActive.clear();
    for (const Zombie& zombie : zombiesSpawned)
        if (zombie->IsActing() && !zombie->isDestroying) listZombiesActive.push_back(zombie);
    return listZombiesActive;
}

}  // namespace Orvale
