// The shocks that an arrow of the charge bow gives to enemies around it while it sticks in something.
#include <algorithm>
#include <cmath>
#include <map>

#include "battle/gameplay.h"
#include "config/tables/guns/config_static_bow_level.h"
#include "core/is_one_of.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "guns/gun_controller.h"
#include "guns/static_bow/static_bow_arrow.h"
#include "guns/static_bow/static_bow_chaining_effect.h"
#include "guns/static_bow/static_bow_helper.h"
#include "player/player_controller.h"
#include "zombies/body/health_loss.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

namespace {

constexpr float SHOCK_DELAY = 0.25f, SHOCK_DELAY_ON_BOSS = 0.125f;  // seconds between two shocks
// Parts of the arrow's damage. ShockDamage tells how they count.
constexpr double SHOCK_DAMAGE_RATIO = 0.25, SHOCK_DAMAGE_RATIO_ON_BOSS = 0.125;
constexpr const char* CLIP_CHAIN_LIGHTNING = "Staticbow - 05. Chain Lightning";

PerRun<std::map<ZombieHandle, int>> zombieArrowShockingCount;  // the number of arrows that shock each enemy

// `by` is 1 when an arrow begins to shock the enemy, and -1 when it ends.
void CountArrow(const ZombieHandle& zombie, int by) {
    int& count = (*zombieArrowShockingCount)[zombie];
    count += by;
    if (zombie) zombie->isBeingShockedByStaticBowArrow = count > 0;
    if (count <= 0) zombieArrowShockingCount->erase(zombie);
}

// The lowest and the highest part of an enemy's body, without gear and stones.
std::pair<SceneObject*, SceneObject*> EndsOf(ZombieBase& zombie) {
    SceneObject *low = &zombie.Object(), *high = nullptr;
    for (const auto& part : zombie.listParts) {
        if (!part || !ZombiePartDetectOnHit::IsActuallyZombiePart(part->part)) continue;
        if (!high) low = high = &part->Object();
        if (part->Position().y < low->Position().y) low = &part->Object();
        if (part->Position().y > high->Position().y) high = &part->Object();
    }
    return {low, high ? high : low};
}

}  // namespace

// The ratio counts twice: with 0.25, a shock does a sixteenth of the arrow's damage.
double StaticBowArrow::ShockDamage(double ratio) const {
    return std::trunc(shot.damage * sideDamageMultiplier * ratio * ratio);
}

// Called in each frame in which the arrow sticks in something and still has energy.
void StaticBowArrow::ShockOn() {
    ShowFill(std::min(activeCounter / StaticBowHelper::CurrentLevelRecord().shockZombieDuration, 1.0f));
    // ShockObThrowByZombieInRange counts `shockCounter` on, and starts it again at 0. So enemies and thrown
    // things are shocked in the same frame.
    if (shockCounter + Time::Delta() >= SHOCK_DELAY) ShockAround();
    ShockObThrowByZombieInRange();
    ShockBossParts();
}

// An enemy who is shocked for the first time also gets an arc of lightning, which then stays on him.
void StaticBowArrow::ShockAround() {
    constexpr float kBetweenStarts = 0.05f;  // seconds: new arcs reach the enemies one after the other
    const double strength = ShockDamage(SHOCK_DAMAGE_RATIO);
    const Zombies struck = FindShocked();
    std::erase_if(chainingEffects, [](const auto& arc) { return !arc || !arc->IsLinked(); });
    // An arc ends when its enemy is no longer shocked.
    for (const auto& arc : chainingEffects)
        if (arc->Zombie() && !IsOneOf(arc->Zombie().Get(), struck, &Ref<ZombieBase>::Get)) arc->Unlink();

    float wait = 0;
    for (const auto& zombie : struck) {
        if (IsOneOf(ZombieHandle(zombie), shockedOnceZombies)) {
            Shock(*zombie, strength);
        } else {
            CountArrow(zombie, /*by=*/1);
            shockedOnceZombies.push_back(zombie);
            StartRoutine(DelayShock(zombie, std::min(wait, SHOCK_DELAY), strength));
        }
        if (zombie->IsBoss()) LinkPartsOf(*zombie);
        wait += kBetweenStarts;
    }
    if (!chainingEffects.empty())
        Gun().Playsound(CLIP_CHAIN_LIGHTNING, Gun().Position(), /*pitch=*/1, /*loop=*/true,
                        /*fadeDuration=*/0, /*volume=*/1);
}

// Gives the enemies in reach, and those who were shocked before and have not gone far. Walls protect all but
// bosses and the enemy whom the arrow has hit.
StaticBowArrow::Zombies StaticBowArrow::FindShocked() {
    const StaticBowLevelRecord& abilities = StaticBowHelper::CurrentLevelRecord();
    const float radius = abilities.shockZombieRadius;
    // Without `sameheigh`, `diff_heigh` has no effect.
    Zombies struck = ZombiePoolManager::Instance()->GetZombieInRange(Position(), radius, /*sameheigh=*/false,
                                                                     /*diff_heigh=*/1);
    std::erase_if(shockedOnceZombies, [&](const ZombieHandle& zombie) {
        const bool isGone = !zombie.IsAlive() || Distance(zombie->Position(), Position()) > 1.5f * radius;
        if (isGone) CountArrow(zombie, /*by=*/-1);
        return isGone;
    });
    for (const ZombieHandle& zombie : shockedOnceZombies)
        if (!IsOneOf(zombie.Get(), struck, &Ref<ZombieBase>::Get)) struck.push_back(zombie.Get());
    const auto& camera = launch->player->mainCamera;
    std::erase_if(struck, [&](const Ref<ZombieBase>& zombie) {
        if (zombie->isDead()) return true;
        return !zombie->IsBoss() && zombie.Get() != mainTarget.Get() &&
               ((camera && zombie->isBehindWall(camera->Position())) ||
                zombie->isBehindWall(_arrowFillStart->Position()));
    });
    const auto most = static_cast<std::size_t>(abilities.shockZombieLimit);
    const bool hasLimit = abilities.shockZombieLimit != -1;  // -1 means all
    if (hasLimit && struck.size() > most) struck.resize(most);
    return struck;
}

Routine<> StaticBowArrow::DelayShock(ZombieHandle zombie, float seconds, double strength) {
    co_await Seconds(seconds);
    if (!zombie.IsAlive()) co_return;
    const auto [low, high] = EndsOf(*zombie);
    SpawnChainingEffect(zombie, /*thrown=*/nullptr, *low, *high);
    Shock(*zombie, strength);
}

// Notes on a dead enemy that the bow has killed him. Nothing reads this note at present.
void StaticBowArrow::MarkKiller(ZombieBase& zombie) const {
    if (zombie.isDead())
        zombie.KilledByDamageSourceType =
            isFullCharge ? DamageSourceType::StaticBowFullCharge : DamageSourceType::StaticBowShock;
}

void StaticBowArrow::Shock(ZombieBase& zombie, double strength) const {
    constexpr float kThrow = 15000;  // newtons
    if (zombie.IsBoss()) {
        zombie.BeHit({.player = launch->player,
                      .damage = strength,
                      .beHitPart = ZombiePart::BodyUpper,
                      .pointHit = zombie.Position(),
                      .dir = way,
                      .specialMissionType = Gameplay::instance()->specialMissionType});
        return MarkKiller(zombie);
    }
    // The usual flinch is left out, because the clip of an electric shock plays instead. A force of 1 hardly
    // moves the body of a killed enemy, which is thrown below.
    zombie.BeHitWithoutAnim(launch->player, strength, /*skillRagdollForce=*/1);
    MarkKiller(zombie);
    zombie.PlayAnimBehit(ZombiePart::None, AnimSkill::Lightning);
    if (!zombie.isDead() || !zombie.bodyPart) return;
    const Vec3 body = zombie.bodyPart->Position();
    // The shock throws a dead enemy up and towards the arrow.
    zombie.ApplyRagdollByGunForceInSecond(Position() - body + Vec3::Up() * 5, body, /*duration=*/1, kThrow,
                                          /*reuseRagdoll=*/false);
}

// ---- A boss is shocked at each part of his body

void StaticBowArrow::LinkPartsOf(ZombieBase& boss) {
    for (const auto& part : boss.listParts) {
        if (!part || !ZombiePartDetectOnHit::IsActuallyZombiePart(part->part) ||
            IsOneOf(part, shockedOnceBossPart))
            continue;
        SpawnChainingEffect(&boss, /*thrown=*/nullptr, part->Object(), part->Object());
        shockedOnceBossPart.push_back(part);
    }
}

void StaticBowArrow::ShockBossParts() {
    shockBossPartCounter += Time::Delta();
    if (shockBossPartCounter < SHOCK_DELAY_ON_BOSS || shockedOnceBossPart.empty()) return;
    shockBossPartCounter = 0;
    // These are copies, because a boss's death may end the arrow, which clears the lists.
    const auto shocked = shockedOnceZombies;
    const auto parts = shockedOnceBossPart;
    for (const ZombieHandle& zombie : shocked) {
        const Ref<ZombieBase> boss = zombie.Get();
        if (!boss || !boss->IsBoss() || boss->isDead()) continue;
        const HealthLoss loss(*boss);  // the screen shows one number for all parts
        double dealt = 0;
        for (const auto& part : parts) {
            if (!part || part->zombieBase() != boss || boss->isDead()) continue;
            const double strength = ShockDamage(SHOCK_DAMAGE_RATIO_ON_BOSS);
            boss->BeHit({.player = launch->player,
                         .damage = strength,
                         .beHitPart = part->part,
                         .pointHit = part->Position(),
                         .dir = way});
            dealt += strength;
        }
        loss.Show(dealt, DamageType::Normal, boss->HeadPosition());
        MarkKiller(*boss);
    }
}

// ---- Shocks for things that enemies have thrown. The arrow gives them in its flight, too.

void StaticBowArrow::ShockObThrowByZombieInRange() {
    shockCounter += Time::Delta();
    if (shockCounter < SHOCK_DELAY) return;
    shockCounter = 0;
    const float radius = StaticBowHelper::CurrentLevelRecord().shockZombieRadius;
    for (const auto& thrown : OBThrowByZombie::List(OBThrowByZombie::CurActivated())) {
        if (!thrown || !thrown->obThrow || Distance(thrown->obThrow->Position(), Position()) > radius)
            continue;
        SpawnChainingEffect(/*zombie=*/{}, thrown, *thrown->obThrow, *thrown->obThrow);
        thrown->ForceVulnerable();  // shocks also break what bullets can't break
        thrown->Behit(/*pointHitFast=*/{}, ShockDamage(SHOCK_DAMAGE_RATIO), DamageType::Normal,
                      /*target=*/nullptr, /*powerFirstBullet=*/false);
    }
}

// ---- The arcs of lightning

// Connects the arrow with an enemy or with a thrown thing. The lightning's end wanders between `low` and
// `high`.
void StaticBowArrow::SpawnChainingEffect(const ZombieHandle& zombie, const Ref<OBThrowByZombie>& thrown,
                                         SceneObject& low, SceneObject& high) {
    const auto spawned = Gun().PoolSpawn(_chainingEffectPrefab, Position());
    const auto arc = spawned ? spawned->Get<StaticBowArrowChainingEffect>() : nullptr;
    if (!arc) return;
    arc->Init(Gun(), *_arrowFillStart, {.zombie = zombie, .thrown = thrown, .low = low, .high = high},
              activeCounter);
    chainingEffects.push_back(arc);
}

void StaticBowArrow::LetGoOfShocked() {
    for (const ZombieHandle& zombie : std::exchange(shockedOnceZombies, {})) CountArrow(zombie, /*by=*/-1);
    shockedOnceBossPart.clear();
    const auto arcs = std::exchange(chainingEffects, {});
    for (const auto& arc : arcs)
        if (arc) arc->Unlink();
    if (!arcs.empty() && launch->player) Gun().StopSound(CLIP_CHAIN_LIGHTNING, /*fadeDuration=*/0.5f);
}

}  // namespace Orvale
