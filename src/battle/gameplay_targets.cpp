#include <algorithm>

#include "battle/fast_collider.h"
#include "battle/gameplay.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "core/is_one_of.h"
#include "debug/bot/player_auto_play.h"
#include "engine/render/camera.h"
#include "game/d_system.h"
#include "player/auto_aim_manager.h"
#include "player/player_controller.h"
#include "zombies/kinds/parasite/zombie_parasite_new.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_normal_new.h"

// Picks targets for drones, skills and the player's rage, and knows which enemies can be revived or carry a
// parasite.
namespace Orvale {

namespace {

bool IsStanding(const Gameplay::Zombie& zombie) {
    return zombie && zombie->IsInitialized() && !zombie->isDead();
}
bool IsAlive(const GPWave::Slot& slot) { return slot && slot->zombieBase && !slot->zombieBase->isDead(); }

bool CanRageAt(const GPWave::Slot& slot) {
    return slot->hasEntered && IsStanding(slot->zombieBase) && slot->zombieBase->headPart;
}

// An enemy who is still appearing cannot die: his head keeps its last point of health. The player would only
// waste his rage on him.
bool IsWorthRage(const Gameplay::Zombie& zombie) {
    return IsStanding(zombie) && zombie->CurTotalHP() > 0 &&
           !(zombie->GetCurrentState() == ZombieState::Appear && zombie->curHeadHP == 1);
}

GPWave::Slot LivingBossOf(const GPWave& wave) {
    if (IsAlive(wave.zombileBoss)) return wave.zombileBoss;
    const auto other = std::ranges::find_if(wave.otherBoss, IsAlive);
    return other == wave.otherBoss.end() ? nullptr : *other;
}

}  // namespace

// Notes an enemy who has hit the player with this id, so that drones attack him first.
void Gameplay::AddAttackingPlayerZombie(int id, const Zombie& zb) {
    if (!zb) return;
    std::vector<Zombie>& attackers = AttackingPlayerZombie[id];
    std::erase_if(attackers, [](const Zombie& attacker) { return !attacker; });
    if (!IsOneOf(zb, attackers)) attackers.push_back(zb);
    std::ranges::stable_sort(attackers, {}, [](const Zombie& attacker) { return attacker->CurTotalHP(); });
}

bool Gameplay::CheckIfValidTarget(const Zombie& zb, engine::SceneObject& eye, float range) const {
    return IsStanding(zb) && !zb->isBehindWall(eye) &&
           (zb->IsBossType() || engine::Distance(eye.Position(), zb->Position()) <= range);
}

// Prefers the weakest of the enemies who have hit the player, then the nearest enemy, then a boss.
Gameplay::Zombie Gameplay::FindDroneTargetZombie(PlayerController& beHitPlayer, float range) const {
    engine::SceneObject& eye = beHitPlayer.Object();
    const auto attackers = AttackingPlayerZombie.find(beHitPlayer.id);
    if (attackers != AttackingPlayerZombie.end() && !attackers->second.empty() &&
        CheckIfValidTarget(attackers->second.front(), eye, range))
        return attackers->second.front();

    Zombie nearest;
    float nearestDistance = engine::kInfinity;
    GPWave::Slot boss;
    for (const GPWave& wave : gamePlayWaves) {
        for (const GPWave::Slot& slot : wave.zombieList) {
            if (!IsStanding(slot->zombieBase)) continue;
            const float distance = engine::Distance(eye.Position(), slot->zombieBase->Position());
            if (distance >= nearestDistance || distance > range || slot->zombieBase->isBehindWall(eye))
                continue;
            nearestDistance = distance;
            nearest = slot->zombieBase;
        }
        // The central boss is preferred to further bosses.
        if (!boss || IsAlive(wave.zombileBoss)) boss = LivingBossOf(wave);
    }
    if (nearest || !boss) return nearest;
    return CheckIfValidTarget(boss->zombieBase, eye, range) ? boss->zombieBase : nullptr;
}

// Each enemy in sight replaces the one before with a probability of about one half. So later slots are picked
// more often, and sometimes no enemy is picked at all. A boss is only picked if no other enemy was.
Gameplay::Zombie Gameplay::FindZombieRandom(engine::SceneObject& eye) const {
    Zombie pick;
    GPWave::Slot boss;
    for (const GPWave& wave : gamePlayWaves) {
        if (!boss) boss = LivingBossOf(wave);
        const int count = static_cast<int>(wave.zombieList.size());
        for (const GPWave::Slot& slot : wave.zombieList) {
            const Zombie& zombie = slot->zombieBase;
            if (IsStanding(zombie) && zombie->IsLiving() && !zombie->isBehindWall(eye) &&
                engine::Random::Range(0, count) >= count / 2)
                pick = zombie;
        }
    }
    return pick || !boss ? pick : boss->zombieBase;
}

// These targets are no enemies: enemies attack them, as they attack the players.
void Gameplay::AddZbTarget(IEnemyTarget* newTarget) {
    if (!IsOneOf(newTarget, listZbTarget)) listZbTarget.push_back(newTarget);
}
void Gameplay::RemoveZbTarget(IEnemyTarget* removed) { std::erase(listZbTarget, removed); }

IEnemyTarget* Gameplay::GetTargetZb() const {
    const auto best = std::ranges::max_element(listZbTarget, {}, &IEnemyTarget::Priority);
    return best == listZbTarget.end() ? nullptr : *best;
}

// ---- Enemies who wait to be revived, and enemies who carry a parasite

// A dead enemy only waits if a living Mad Genius is near enough to revive him.
bool Gameplay::AddZombieWaitingRevive(ZombieNormalNew& zombie) {
    const auto canRevive = [&](const Zombie& other) { return other->CanRevive(zombie); };
    if (IsZombieWaitingRevive(zombie) ||
        std::ranges::none_of(DSystem::instance()->zombilePool->GetLivingZombie(), canRevive))
        return false;
    ZombieWaitingRevive.push_back(&zombie);
    return true;
}

bool Gameplay::RemoveZombieWaitingRevive(ZombieNormalNew& zombie) {
    return std::erase(ZombieWaitingRevive, engine::Ref<ZombieNormalNew>(zombie)) > 0;
}

bool Gameplay::IsZombieWaitingRevive(const ZombieNormalNew& zombie) const {
    return IsOneOf(&zombie, ZombieWaitingRevive, &engine::Ref<ZombieNormalNew>::Get);
}

// Gives the first enemy whom this Mad Genius can revive and nobody revives yet, or else the last whom he can
// revive.
engine::Ref<ZombieNormalNew> Gameplay::GetZombieWaitingRevive(const ZombieBase& zombieMadGenius) const {
    engine::Ref<ZombieNormalNew> last;
    for (const auto& waiting : ZombieWaitingRevive) {
        if (!waiting || !zombieMadGenius.CanRevive(*waiting)) continue;
        last = waiting;
        if (!waiting->IsReviving()) break;
    }
    return last;
}

void Gameplay::AddParasiticTarget(ZombieBase& parasite, ZombieBase& host) {
    dicParasiticTarget[&parasite] = &host;
}
bool Gameplay::RemoveParasiticTarget(ZombieParasiteNew& parasite) {
    return dicParasiticTarget.erase(&parasite) > 0;
}
// Whether this parasite sits on another enemy, its host.
bool Gameplay::ContainKeyParasiticTarget(ZombieBase& parasite) const {
    return dicParasiticTarget.contains(&parasite);
}

bool Gameplay::RemoveParasiticTarget(const ZombieBase& host) {
    const auto ride = std::ranges::find_if(dicParasiticTarget,
                                           [&](const auto& each) { return each.second.Get() == &host; });
    if (ride == dicParasiticTarget.end()) return false;
    const auto parasite = ride->first.As<ZombieParasiteNew>();
    dicParasiticTarget.erase(ride);
    if (parasite) parasite->ForcedDrop();
    return true;
}

// Whether a parasite sits on this enemy.
bool Gameplay::ContainValueParasiticTarget(const ZombieBase& host) const {
    return std::ranges::any_of(dicParasiticTarget,
                               [&](const auto& ride) { return ride.second.Get() == &host; });
}

// ---- The player's rage

// Turns the player from one enemy to the next during a rage, in which enemies hardly move. False when no
// enemy is left, which ends the rage.
bool Gameplay::AutoFindTarget() {
    PlayerController& player = *DSystem::instance()->player;
    const auto facing = [&] {
        const auto aim = stone ? stone->GetBelow<FastCollider>() : target->zombieBase->headCollider;
        return aim ? engine::Rotation::Look(aim->GetWorldCenter() - player.Position()) : player.Turn();
    };
    // If the target is a boss, the choice is made again in each frame: he may have thrown a stone.
    if (!target || !target->zombieBase || target->zombieBase->IsBoss()) {
        ChooseRageTarget(player);
        tweener1.Complete();
        if (target)
            tweener1 =
                engine::Tween::Turn(player.Object(), facing(), timeChangeTarget).Ease(engine::Ease::Linear);
    } else if (!IsWorthRage(target->zombieBase)) {
        target = nullptr;
    } else if (!tweener1.IsRunning()) {
        player.SetTurn(facing());
    }
    if (PlayerAutoPlay& bot = DSystem::instance()->autoPlay(); bot.isAutoPlayBattle())
        bot.AutoShotWhenRage(target ? target->zombieBase : nullptr, stone);

    const auto isSeen = [&](const GPWave::Slot& slot) {
        return CanRageAt(slot) && !slot->zombieBase->isBehindWall(player.mainCamera->Object());
    };
    return target || std::ranges::any_of(CurrentWave().zombieList, isSeen) ||
           (IsCentralBossMission() && LivingBossOf(CurrentWave()));
}

// Chooses in three steps:
// 1. Outside of boss battles, the enemy of the current wave whose head is nearest.
// 2. A living boss takes this enemy's place. If the boss has thrown a stone, the player aims at the stone.
// 3. Any enemy who is nearer than the target of the first two steps takes its place.
void Gameplay::ChooseRageTarget(const PlayerController& player) {
    const bool seesThroughWalls = player.autoAimManager->gunConfigCur()->CanPiercing();
    float targetDistance = engine::kInfinity;
    const auto takeIfNearer = [&](const GPWave::Slot& slot, engine::Vec3 point) {
        const float distance = engine::Distance(player.Position(), point);
        if (distance >= targetDistance) return;
        if (!seesThroughWalls && slot->zombieBase->isBehindWall(player.mainCamera->Object())) return;
        targetDistance = distance;
        target = slot;
        stone = nullptr;
    };
    target = nullptr;
    stone = nullptr;
    if (!IsCentralBossMission())
        for (const GPWave::Slot& slot : CurrentWave().zombieList)
            if (CanRageAt(slot) && slot->zombieBase->CurTotalHP() > 0)
                takeIfNearer(slot, slot->zombieBase->headPart->Position());
    if (IsAlive(CurrentWave().zombileBoss)) AutoTargetBoss(CurrentWave().zombileBoss, targetDistance);
    for (const GPWave::Slot& other : CurrentWave().otherBoss)
        if (IsAlive(other)) AutoTargetBoss(other, targetDistance);
    for (const GPWave& wave : gamePlayWaves)
        for (const GPWave::Slot& slot : wave.zombieList)
            if (CanRageAt(slot)) takeIfNearer(slot, slot->zombieBase->Position());
}

// Makes the boss the target. If he throws stones, `stone` becomes the nearest stone that is nearer than he
// is. `distance` becomes the distance to the stone or else to the boss.
void Gameplay::AutoTargetBoss(const GPWave::Slot& bossSpawned, float& distance) {
    const engine::Vec3 eye = DSystem::instance()->player->Position();
    const Zombie& boss = bossSpawned->zombieBase;
    target = bossSpawned;
    distance = engine::Distance(eye, boss->Position());
    const bool isRocky = bossSpawned->Kind() == ZombieModel::Rocky;
    if (!isRocky && bossSpawned->Kind() != ZombieModel::Butcher) return;
    stone = nullptr;
    // While Rocky throws, the player aims at him.
    if (isRocky && boss->GetCurrentState() == ZombieState::Throw) return;
    for (const auto& thrown : OBThrowByZombie::obthrows()) {
        if (!thrown || thrown->zombie != boss || !thrown->Object().IsActive() ||
            engine::Distance(eye, thrown->Position()) >= distance)
            continue;
        distance = engine::Distance(eye, thrown->Position());
        stone = thrown->Object();
    }
}

}  // namespace Orvale
