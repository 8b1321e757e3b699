#include <algorithm>

#include "battle/boss_traits.h"
#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/liveops/config_raidboss.h"
#include "core/is_one_of.h"
#include "effects/particle_effects.h"
#include "engine/core/time.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "services/analytics/firebase_crashlytics.h"
#include "services/auto_detect_country.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

// Bosses with their summons and servants, and what happens to all enemies at once. Summons are groups of
// which a boss calls one at a time. Servants are the enemies of the waves, if a boss calls these waves
// himself.
namespace Orvale {

namespace {

constexpr float kSecondsWithoutServants = 2;  // from the death of the Troll's old servants to the new ones

// The number before the first ";", or 0. In texts about a boss this is his spawn point.
int FirstNumberIn(std::string_view text) {
    return engine::ParseInt(text.substr(0, text.find(';'))).value_or(0);
}

bool IsActingServant(const GPWave::Slot& slot) {
    return slot->zombieBase && slot->zombieBase->isStartedAction && !slot->zombieBase->IsBoss();
}

// Whether the slot's enemy is ready to enter. After an enemy has entered, his body still lies there or is
// back in the pool, so the slot needs a new enemy.
bool WaitsToEnter(const ZombieSpawned& slot) { return slot.zombieTrans && !slot.hasEntered; }

// The latest battle with a boss of this kind that the player has reached, or else the first battle with one.
const BattleConfig* BattleWithBoss(int kind) {
    ConfigManager& tables = *ConfigManager::instance();
    const auto isOfKind = [kind](const ZombieRecord& zombie) { return zombie.zombieType == kind; };
    const bool isUsual = tables.configZombie()->FindFirst(isOfKind);  // else the boss belongs to raids only
    const auto bosses = (isUsual ? tables.configZombie() : tables.configZombieRaidBoss())->FindAll(isOfKind);
    const int reached = DSystem::instance()->userData->battleCompleted.Max();
    const BattleConfig *latest = nullptr, *first = nullptr;
    for (const BattleConfig* battle : *tables.configBattle()) {
        if (battle->bossID == 0 || !IsOneOf(battle->bossID, bosses, &ZombieRecord::zombieId)) continue;
        if (!first && isUsual && !battle->bossStr.empty()) first = battle;
        if (battle->battleInfoID <= reached && battle->battleInfoID > (latest ? latest->battleInfoID : 0))
            latest = battle;
    }
    return latest ? latest : first;
}

}  // namespace

// Lets the battle load prepare one boss of each kind.
void Gameplay::SetBossNumber(CountByKind& counts) {
    for (const BossTraits& boss : BossTraits::All()) counts[engine::Index(boss.kind)] = 1;
}

// Whether an enemy of the escort stays out for good if there is no room for him: see escortNeverWaits.
bool Gameplay::IsSpecialBoss(int wave) const {
    const GPWave::Slot& boss = gamePlayWaves[wave].zombileBoss;
    return boss && BossTraits::Of(boss->Kind()).escortNeverWaits;
}

GPWave::Slot Gameplay::InitBoss() {
    FirebaseCrashlytics::Log("start init boss");
    DSystem& system = *DSystem::instance();
    if (gamePlayWaves.empty()) gamePlayWaves.emplace_back();  // a wave without enemies, to hold the boss
    const auto boss = std::make_shared<ZombieSpawned>();
    const ZombieRecord* record = system.GetConfigZombie()->GetZombieRecord(currBattle->bossID);
    if (!record) return boss;  // battles with beacons have no boss, so the slot stays empty

    boss->zombieId = record->zombieId;
    boss->zombieType = record->zombieType;
    boss->zombieMoveSpeed = BossTraits::Of(boss->Kind()).speed;
    if (IsRaidBattle())
        boss->spawnPointIndex = FirstNumberIn(system.raidbossInfo->bossSpawnPosId);
    else if (IsNumberedBattle() || system.missiontype() == MissionType::FarmMode)
        boss->spawnPointIndex = FirstNumberIn(currBattle->bossStr);
    // A boss battle without its boss could never end, so the load fails instead.
    if (!CreateZombie(*boss, /*wave=*/0)) throw engine::Error("Null zombie " + engine::ToText(boss->Kind()));
    // Many bosses put themselves into this list.
    if (!system.boss()) system.listBosses.push_back(boss->zombieBase);
    FirebaseCrashlytics::Log(engine::Format("finish init boss {0}", boss->zombieType));
    return boss;
}

void Gameplay::StartBossZb() {
    const GPWave::Slot& boss = CurrentWave().zombileBoss;
    if (!boss || !boss->zombieBase) return;
    StartZombieType(*boss);
    ++currZombieActive;
}

// Adds the bosses to the counts by kind. SpawnZombie does this for other enemies, but the central boss enters
// without it. Further bosses are counted twice: here, and by SpawnZombie when they enter.
void Gameplay::CountBossZb() {
    std::vector<GPWave::Slot> bosses = CurrentWave().otherBoss;
    if (CurrentWave().zombileBoss) bosses.push_back(CurrentWave().zombileBoss);
    for (const GPWave::Slot& boss : bosses) {
        ++activeZombieCounts[boss->zombieType];
        ++liveZombieCounts[boss->zombieType];
    }
}

// "Closest" is the latest battle with this boss that the player has reached.
std::tuple<int, std::uint16_t, std::uint16_t> Gameplay::GetBattleIdClosestWithZbType(int zombieModel) {
    const BattleConfig* battle = BattleWithBoss(zombieModel);
    if (!battle) return {-1, 0, 0};
    return {battle->battleInfoID, battle->bossID, zombieModel};
}

std::optional<std::string> Gameplay::GetRaidBossStri(int zombieModel) {
    const BattleConfig* battle = BattleWithBoss(zombieModel);
    return battle ? std::optional(battle->bossStr) : std::nullopt;
}

// ---- Summons: a boss calls a group of enemies, and a random variant of the group comes. He can call again
// only when all of them are dead.

void Gameplay::Summon(int index) {
    // An enemy who has been called but has not entered yet is nullptr here, and counts as alive.
    const auto isPending = [](const auto& summoned) {
        return !summoned.second || !summoned.second->isDead();
    };
    if (std::ranges::any_of(zombiesSummoned, isPending)) return;
    using Members = std::vector<std::pair<WaveZombie, GPWave::Slot>>;
    engine::OrderedMap<int, engine::OrderedMap<int, Members>> groups;
    for (const auto& member : CurrentWave().zombiesOfBoss)
        groups[member.first.SummonGroup][member.first.SummonVariant].push_back(member);
    if (groups.empty()) return;

    zombiesSummoned.clear();
    const bool isKnownGroup = index < std::ssize(groups);  // else the first group comes
    const auto& variants = std::next(groups.begin(), isKnownGroup ? index : 0)->second;
    const int variant = engine::Random::Range(0, static_cast<int>(variants.size()));
    const Members& members = std::next(variants.begin(), variant)->second;
    for (const auto& [planned, slot] : members) {
        zombiesSummoned[planned.idInMission] = nullptr;
        SpawnZombieCoroutine.push_back(StartRoutine(DelaySummon(planned, slot, currWaveBattle)));
    }
}

engine::Routine<> Gameplay::DelaySummon(WaveZombie planned, GPWave::Slot slot, int wave) {
    co_await engine::Seconds(planned.delayTime);
    if (!WaitsToEnter(*slot) && !CreateZombie(*slot, wave)) {
        zombiesSummoned.erase(planned.idInMission);
        co_return;
    }
    zombiesSummoned[planned.idInMission] = slot->zombieBase;
    slot->hasEntered = true;
    StartZombieType(*slot);
}

// ---- Servants: each call of the boss starts the next wave. After the last wave, the first one follows.

bool Gameplay::IsAllServantDead() const {
    const bool areComing = currentZombieServantState == ZombieServant::SpawnZombieServant ||
                           std::ranges::any_of(SpawnZombieCoroutine, &engine::RoutineHandle::IsRunning);
    if (areComing) return false;
    const GPWave* wave = FindWave(currWaveBattle);
    return !wave || std::ranges::none_of(wave->zombieList, [](const auto& slot) {
        return IsActingServant(slot) && !slot->zombieBase->isDead();
    });
}

void Gameplay::UpdateZombieServant() {
    switch (currentZombieServantState) {
        case ZombieServant::None:
            return;
        case ZombieServant::KillAllZombieServant:
            currentZombieServantState = ZombieServant::WaitingForZombieServantDead;
            timeDead = 0;
            return KillAllZombieServant();
        case ZombieServant::WaitingForZombieServantDead:
            timeDead += engine::Time::Delta();
            if (timeDead >= kSecondsWithoutServants) CallServant();
            return;
        case ZombieServant::SpawnZombieServant:
            currentZombieServantState = ZombieServant::None;
            return SpawnZombieServant();
    }
}

void Gameplay::KillAllZombieServant() {
    StopAllSpawnZombieCoroutine();
    const GPWave* wave = FindWave(currWaveBattle);
    for (const GPWave::Slot& slot : wave ? wave->zombieList : std::vector<GPWave::Slot>()) {
        if (!IsActingServant(slot)) continue;
        const Zombie servant = slot->zombieBase;
        servant->Dead(ZombiePart::BodyBelow, AnimSkill::None, AnimStrength::Normal);
        ParticleEffects::instance()->ZombieServantDead(servant->Position());
        servant->Despawn(/*force=*/true);
    }
    currZombieAlive = 1;  // only the boss is left
}

void Gameplay::SpawnZombieServant() {
    const int next = currWaveBattle + 1;
    IncreaseCurrentWave(numberWaveBattle > 0 ? next % numberWaveBattle : next, /*isForceValue=*/true);
    for (const GPWave::Slot& slot : CurrentWave().zombieList) {
        if (!WaitsToEnter(*slot) && CreateZombie(*slot, /*wave=*/0)) ++curSpawnedZombie[slot->zombieType];
        slot->hasEntered = false;
    }
    CalculateSpawnZombie(currWaveBattle);
}

// ---- All enemies at once. The first two functions go through a copy of the list, so that the list itself
// may change meanwhile.

void Gameplay::PauseAllZombie() {
    for (const Zombie& zombie : std::vector(DSystem::instance()->zombilePool->zombiesSpawned))
        zombie->SetSlowMotion(0);
}

void Gameplay::ResumeAllZombie() {
    for (const Zombie& zombie : std::vector(DSystem::instance()->zombilePool->zombiesSpawned))
        if (zombie->Object().IsActive()) zombie->ResumeSlowMotion();
}

void Gameplay::SlowMotionZombie() {
    const auto slow = [](const GPWave::Slot& slot) {
        if (slot && slot->zombieBase) slot->zombieBase->SetSlowMotion(kRageSlowMotion);
    };
    if (!IsCentralBossMission()) {
        std::ranges::for_each(CurrentWave().zombieList, slow);
        return;
    }
    for (const GPWave& wave : gamePlayWaves) std::ranges::for_each(wave.zombieList, slow);
    slow(CurrentWave().zombileBoss);
    // Only the main boss is slowed. Further bosses, who are in `zombieList`, get their pace back.
    for (const GPWave::Slot& other : CurrentWave().otherBoss) other->zombieBase->ResumeSlowMotion();
}

// While an enemy is faster, another buff neither adds to his speed nor lasts longer.
void Gameplay::BuffMoveSpeed(ZombieBase& zombie, float moveSpeedBuff, float duration) {
    if (ZombieMoveSpeedDurationBuffed.try_emplace(Zombie(zombie), duration).second)
        zombie.BuffMoveSpeed(moveSpeedBuff);
}

void Gameplay::UpdateZombieMoveSpeedDurationBuffed() {
    for (auto buff = ZombieMoveSpeedDurationBuffed.begin(); buff != ZombieMoveSpeedDurationBuffed.end();) {
        auto& [zombie, secondsLeft] = *buff;
        if (zombie && secondsLeft > 0) {
            secondsLeft -= engine::Time::Delta();
            ++buff;
            continue;
        }
        if (zombie) zombie->StopBuffMoveSpeed();
        buff = ZombieMoveSpeedDurationBuffed.erase(buff);
    }
}

// In South Korea, shots never tear parts off enemies.
bool Gameplay::IsApplyLogicDismemberPart() { return *UseLogicDismemberPart && !AutoDetectCountry::IsKR(); }

}  // namespace Orvale
