#include <algorithm>

#include "battle/bias_health_controller.h"
#include "battle/gameplay.h"
#include "battle/level/beacon_manager.h"
#include "battle/level/zombie_placement.h"
#include "config/tables/battles/config_battle.h"
#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/log.h"
#include "engine/render/particle_system.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/helpers/c_debug.h"
#include "player/player_controller.h"
#include "services/analytics/firebase_crashlytics.h"
#include "tutorial/d_tutorial_manager.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

// Brings the enemies of a wave into the fight, each at its turn, and never more at once than the wave allows.
// The routine with V2 in its name serves UseSpawnZombieVersion 0 and 1, and the routine with V3 version 2.
//
// SpawnZombieAtSpawnPointV2 counts an enemy in `currZombieActive` before the enemy's delay begins, so that no
// other enemy can take the place meanwhile. `reserved` counts the enemies in this state. When the routines
// are stopped, they will not enter, and are taken off `currZombieActive` again.
namespace Orvale {

namespace {

constexpr ZombieModel kFlyingKinds[] = {ZombieModel::Desmodus, ZombieModel::Bat, ZombieModel::Raven,
                                        ZombieModel::MadGenius};
constexpr float kSecondsInPortal = 1;  // from the portal's appearance to the enemy's
// The argument `isSpawnZombie` of SpawnZombie: whether it adds the enemy to currZombieActive.
constexpr bool kCountsAsActive = true, kIsCountedAlready = false;

// While a hint of the tutorial slows the enemies down, no new ones enter.
bool MaySpawn() { return DSystem::instance()->isGameStarted && !*DTutorialManager::isSlowMotion; }
bool IsArBattle() { return DSystem::instance()->missiontype() == MissionType::AR; }

}  // namespace

bool Gameplay::IsZombieCanFly(int kind) { return IsOneOf(ZombieModel{kind}, kFlyingKinds); }

// Lets the enemies of a wave enter, each when its turn comes.
void Gameplay::CalculateSpawnZombie(int index) {
    if (!DSystem::instance()->isGameEnded) CalculateSpawnZombieV2(index);
}

void Gameplay::CalculateSpawnZombieV2(int index) {
    StopAllSpawnZombieCoroutine();
    ARZombieQueue.clear();
    zombiesSummoned.clear();
    hasLastZbInWaveSpawned = false;
    lastSpawnedZb = nullptr;

    GPWave& wave = gamePlayWaves.at(index);
    engine::OrderedMap<int, std::vector<ZombieIndexTime>> schedule;
    for (int i = 0; i < std::ssize(wave.zombies); ++i)
        schedule[wave.zombies[i].spawnPoint].push_back({i, wave.zombies[i].delayTime});
    // Finds the enemy whose turn is the last of the wave, because BringEscort waits until he has entered.
    float latest = 0;  // seconds from the wave's start to this turn
    for (auto& [point, turns] : schedule) {
        std::ranges::stable_sort(turns, {}, &ZombieIndexTime::time);
        if (lastSpawnedZb && turns.back().time <= latest) continue;
        latest = turns.back().time;
        lastSpawnedZb = wave.zombieList[turns.back().index];
    }

    SpawnMarkedSlots(index);
    wave.zombiesOfBoss.clear();
    for (const auto& [point, turns] : schedule) {
        if (UseSpawnZombieVersion != 2) {
            SpawnZombieCoroutine.push_back(StartRoutine(SpawnZombieAtSpawnPointV2(turns, index)));
            continue;
        }
        for (const ZombieIndexTime& turn : turns) {
            if (wave.zombies[turn.index].Summoned)
                wave.zombiesOfBoss.emplace_back(wave.zombies[turn.index], wave.zombieList[turn.index]);
            else
                SpawnZombieCoroutine.push_back(StartRoutine(SpawnZombieAtSpawnPointV3(turn, index)));
        }
    }
    CheckSmokeParticleV2(wave.zombieList);
    mustCheckWaveEnd |= wave.zombies.empty();  // no despawn would end an empty wave
}

void Gameplay::StopAllSpawnZombieCoroutine() {
    for (const engine::RoutineHandle& routine : std::exchange(SpawnZombieCoroutine, {})) routine.Stop();
    currZombieActive -= reserved;
    reserved = 0;
}

// Lets the enemies of one spawn point enter one after the other.
engine::Routine<> Gameplay::SpawnZombieAtSpawnPointV2(std::vector<ZombieIndexTime> turns, int index) {
    while (!MaySpawn()) co_await engine::NextFrame();
    const DSystem& system = *DSystem::instance();
    if (system.endBattle) co_return;
    const GPWave& wave = gamePlayWaves[index];
    const auto isFull = [&] { return currZombieActive >= wave.maxZombies; };
    const auto isBossDead = [this] { return IsCentralBossMission() && isKilledBoss; };

    float lastTurn = 0;  // seconds since the wave's start
    for (const ZombieIndexTime turn : turns) {
        if (isFull() && IsSpecialBoss(index)) co_return;  // see BossTraits::escortNeverWaits
        while (*DTutorialManager::isSlowMotion || isFull() || system.player->isDead())
            co_await engine::NextFrame();
        if (isBossDead()) co_return;
        const GPWave::Slot slot = wave.zombieList[turn.index];
        if (slot->isBonus) ARZombieQueue.push_back(turn);
        if (slot->isBonus || slot->spawnImmediately) continue;

        ++currZombieActive;
        ++reserved;
        const float wait = turn.time - lastTurn;
        lastTurn = turn.time;
        if (wait > 0) co_await engine::Seconds(wait);
        --reserved;
        if (IsArBattle() && !IsZombieCanFly(slot->zombieType)) {
            SpawnThroughPortal(slot, index);
            continue;
        }
        if (isBossDead()) {
            --currZombieActive;
            co_return;
        }
        SpawnZombie(*slot, index, /*plane=*/{}, /*egg=*/nullptr, kIsCountedAlready);
        // Without a wait between them, two enemies would enter at the same place. So the next one waits until
        // this one has left the spawn point. Negative times are for enemies without an entrance; no table has
        // any yet.
        if (turn.time < 0 && slot->zombieBase)
            slot->zombieBase->SetAppearanceType(AppearanceType::Normal);
        else if (wait <= 0)
            co_await engine::Seconds(TimeToLeaveSpawnPoint(*slot));
    }
}

// The seconds in which an enemy appears and walks one metre.
float Gameplay::TimeToLeaveSpawnPoint(const ZombieSpawned& slot) const {
    const float walking = slot.zombieMoveSpeed > 0 ? 1 / slot.zombieMoveSpeed : 0;
    return DSystem::TimePlayZombieAppear(PlacementAt(slot.spawnPointIndex).appearanceType) + walking;
}

// Lets a single enemy enter. The enemy counts as active only from then on, not while it waits.
engine::Routine<> Gameplay::SpawnZombieAtSpawnPointV3(ZombieIndexTime turn, int index) {
    while (!MaySpawn()) co_await engine::NextFrame();
    const GPWave& wave = gamePlayWaves[index];
    const GPWave::Slot slot = wave.zombieList[turn.index];
    if (DSystem::instance()->endBattle || slot->spawnImmediately) co_return;
    if (turn.time > 0) co_await engine::Seconds(turn.time);
    while (currZombieActive >= wave.maxZombies) co_await engine::NextFrame();
    SpawnZombie(*slot, index, /*plane=*/{}, /*egg=*/nullptr, kCountsAsActive);
}

void Gameplay::SpawnThroughPortal(const GPWave::Slot& slot, int wave) {
    StartRoutine(SpawnZombieDelay(kSecondsInPortal, slot, wave));
    // This portal is only an effect, and has nothing to do with the class Portal.
    if (const auto portal = EffectPoolManager::instance()->SpawnEff("Effects/EF_ZombiePortal"))
        portal->SetPosition(GetSpawnPosition(slot->spawnPointIndex));
}

engine::Routine<> Gameplay::SpawnZombieDelay(float delay, GPWave::Slot slot, int wave) {
    co_await engine::Seconds(delay);
    SpawnZombie(*slot, wave, /*plane=*/{}, /*egg=*/nullptr, kIsCountedAlready);
}

// Called when the battle's cut scene ends: lets in the enemies of the first wave that don't wait for a turn.
void Gameplay::SpawnZombieImmediately() {
    if (!gamePlayWaves.empty()) SpawnMarkedSlots(0);
}

void Gameplay::SpawnMarkedSlots(int wave) {
    for (const GPWave::Slot& slot : gamePlayWaves[wave].zombieList)
        if (slot->spawnImmediately && !slot->hasEntered)
            SpawnZombie(*slot, wave, /*plane=*/{}, /*egg=*/nullptr, kCountsAsActive);
}

// Lets in all enemies of a wave who have not entered yet, even beyond the wave's maximum.
void Gameplay::SpawnLivingZombie_ImmediatelyCurrentWave(int wave) {
    StopAllSpawnZombieCoroutine();
    for (const GPWave::Slot& slot : gamePlayWaves[wave].zombieList)
        if (!slot->hasEntered) SpawnZombie(*slot, wave, /*plane=*/{}, /*egg=*/nullptr, kCountsAsActive);
}

void Gameplay::SpawnZombie(ZombieSpawned& slot, int wave, const Place& plane, ZombieEgg* egg,
                           bool isSpawnZombie) {
    --gamePlayWaves.at(wave == -1 ? currWaveBattle : wave).remainZombie;
    slot.hasEntered = true;
    if (&slot == lastSpawnedZb.get()) hasLastZbInWaveSpawned = true;
    if (!slot.zombieTrans && !CreateZombie(slot, currWaveBattle, egg)) {
        // An enemy that can't be made counts as beaten, or the battle would never end.
        if (!isSpawnZombie) --currZombieActive;
        ++currentZombieDestroyed;
        mustCheckWaveEnd = true;
        return;
    }
    ++activeZombieCounts[slot.zombieType];
    ++liveZombieCounts[slot.zombieType];
    ++curSpawnedZombie[slot.zombieType];
    ++currZombieAlive;
    if (isSpawnZombie) ++currZombieActive;
    StartZombieType(slot, plane);
    ++countZb;
    // IsBeaconMode is always false, so no enemy starts the beacons yet.
    const bool isFirstOfBattle = countZb == 1;
    if (isFirstOfBattle && DSystem::IsBeaconMode()) BeaconManager::instance()->StartCharging();
}

Gameplay::Place Gameplay::SpawnInitZombieType(int zombieId, int kind, ZombieEgg* egg, int wave) {
    // The bias is a factor on the enemy's health.
    const double multiply = BiasHealthController::Instance()->GetBiasMultiply();
    const double bias = currBattle->biasHealthZombie * multiply;
    CDebug::Warning(engine::Format("Biashealth {0} BiasMultiply {1}", bias, multiply));
    const Place zombie = DSystem::instance()->zombilePool->SpawnZombieType(
        ZombieModel{kind}, zombieId, ZOMBIE_HIDDEN_PLACE, /*needInit=*/true, bias, egg, wave);
    if (!zombie) {
        FirebaseCrashlytics::Log("SpawnInitZombieType NULL");
        engine::log::Warning("Null zombie in pool" + engine::ToText(ZombieModel{kind}));
    }
    return zombie;
}

void Gameplay::RemoveZombie() {
    ZombiePoolManager& pool = *DSystem::instance()->zombilePool;
    if (const auto& all = pool.Zombies(); !all.empty()) pool.DeSpawnZombie(all.front()->Object());
}

// In an AR battle, smoke hides the place from which the walkers come. Waves of flyers have none.
void Gameplay::CheckSmokeParticleV2(const std::vector<GPWave::Slot>& slots) {
    if (!IsArBattle() || !Smoke3) return;
    const bool isOn =
        std::ranges::none_of(slots, &ZombieSpawned::isBonus) &&
        std::ranges::any_of(slots, [](const auto& slot) { return !IsZombieCanFly(slot->zombieType); });
    if (isOn) Smoke3->SetActive(true);
    for (const auto& smoke : Smoke3->GetAllBelow<engine::ParticleSystem>())
        if (isOn)
            smoke->Play();
        else
            smoke->Stop();
}

}  // namespace Orvale
