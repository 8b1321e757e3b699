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

// Null in a scene without the game, such as those of some tests.
const engine::Ref<ZombiePoolManager>& ZombiePoolManager::Instance() {
    static const engine::Ref<ZombiePoolManager> none;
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
    return SpawnZombieType(zombieType, zombieId, position, needInit, biasHealth, /*egg=*/nullptr, /*wave=*/0);
}

// The enemy's object isn't switched off. The enemy has already moved to a place where nobody sees him.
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
    // This goes through a copy of the list, because DestroyNow changes the list itself.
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
    for (const Zombie& zombie : List(zombiesSpawned)) {  // a copy of the list, because a death can change it
        const ZombieLivingState state = zombie->GetLivingState();
        // A Desmodus flies about before its action has begun.
        const bool isFlyingDesmodus = zombie->GetZombieType() == ZombieModel::Desmodus &&
                                      state == ZombieLivingState::ZOMBIE_INITIALIZED;
        if (state != ZombieLivingState::ZOMBIE_LIVING && !isFlyingDesmodus) continue;
        zombie->BeHitSkill({.player = player,
                            .skill = AnimSkill::Fire,
                            .damage = kDeadlyDamage,
                            .pointHit = zombie->Position(),
                            .dir = zombie->Position()});  // the blow comes from no side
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
