#include "skills/companions/ghost.h"

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/render/effect.h"
#include "engine/scene/tree_tools.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/launched_skills.h"
#include "skills/frame/skill_manager.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(Ghost, maxspeed, accelerate, reach, blood, trail)

int Ghost::GetActiveGhost(const PlayerController& player) {
    const auto item = player.skillMng->launched->Held(DamageType::Ghost);
    const auto* ghost = dynamic_cast<const Ghost*>(item.Get());
    return ghost && ghost->IsHunting() ? 1 : 0;
}

Routine<> Ghost::Live() {
    const auto place = FindNearestBelow(launch->player->Object(), "ghost_pos");
    home = place ? *place : launch->player->Object();
    trail->SetActive(false);
    co_await Until([] { return false; });  // the ghost stays until the battle ends
}

// Between two hunts, the ghost floats beside the player.
void Ghost::OnLateFrame() {
    if (IsOut() && !IsHunting()) Object().SetPlace(home->Position(), home->Turn());
}

void Ghost::Launched() {
    constexpr float kSmall = 0.1f;  // size at first, because a large ghost beside the player would hide much
    constexpr float kGrows = 1.2f;  // seconds
    // For a ghost, `launch->place` is beside the player's eyes.
    Object().SetPlace(launch->place, launch->player->Turn());
    speed = 0;
    trail->SetActive(false);
    Object().SetLocalScale(Vec3::One() * kSmall);
    Tween::Scale(Object(), Vec3::One(), kGrows);
    hunt.Stop();
    hunt = StartRoutine(Hunt());
}

// Bites one enemy after another until the time is over or nobody is left, and then flies back to the player.
Routine<> Ghost::Hunt() {
    constexpr float kExtraTime = 1;   // seconds that are added to the time from the gun's skin
    constexpr float kLongestWay = 5;  // seconds for the way back; then the ghost is put at its place
    constexpr float kIsHome = 0.5f;   // metres
    constexpr float kIsAway = 4;      // metres from the player at which the ghost gets a trail
    const GunSkills& gun = launch->gunSkills;
    const float pause = 1 / static_cast<float>(std::max(gun.GhostAttackPerSecs, 1));
    const float end = Time::Now() + gun.GhostTime + kExtraTime;
    ZombieHandle enemy = launch->target;
    for (float nextBite = 0; Time::Now() < end;) {
        if (!enemy.IsAlive())
            enemy = ZombiePoolManager::Instance()->FindZombieNearThisPos(launch->player->Position());
        if (!enemy) break;
        FlyTowards(enemy->HeadPosition());
        if (Distance(Position(), launch->player->Position()) > kIsAway) trail->SetActive(true);
        if (Time::Now() >= nextBite && Distance(Position(), enemy->HeadPosition()) < reach) {
            nextBite = Time::Now() + pause;
            speed = 0;
            Bite(*enemy);
            enemy = {};
        }
        co_await NextFrame();
    }
    for (const float latest = Time::Now() + kLongestWay;
         Time::Now() < latest && Distance(Position(), home->Position()) > kIsHome;) {
        FlyTowards(home->Position());
        co_await NextFrame();
    }
    trail->SetActive(false);
}

void Ghost::FlyTowards(Vec3 place) {
    constexpr float kTurns = 15;  // a larger value makes the ghost turn faster
    speed = std::min(speed + accelerate * Time::Delta(), maxspeed);
    const Vec3 way = place - Position();
    if (way.Length() > 0) SetTurn(Slerp(Turn(), Rotation::Look(way), Clamp01(kTurns * Time::Delta())));
    SetPosition(Position() + Object().Forward() * std::min(speed * Time::Delta(), way.Length()));
}

// Each bite does twice the damage of a usual hit, and counts as a critical hit. Half of the bites, chosen at
// random, are "excellent" hits instead, which the HUD announces in another way. Some skins make the damage of
// excellent hits even larger.
void Ghost::Bite(ZombieBase& enemy) {
    constexpr float kCritical = 2;
    constexpr int kExcellentPercent = 50;
    const float skinFactor = launch->gunSkills.excellentDamageCriticalDamageRate;  // 0 for skins without it
    const bool isExcellent = Random::Range(0, 100) < kExcellentPercent;
    const DamageType kind = isExcellent ? DamageType::Excellent : DamageType::Critical;
    Effect::Play(blood, enemy.HeadPosition(), Rotation::Look(-Object().Forward()));
    // Without a push, a dead body just falls.
    Hit(enemy, isExcellent && skinFactor > 0 ? kCritical * skinFactor : kCritical,
        {.push = 0, .part = ZombiePart::Head, .kind = kind});
    launch->player->ShowSkillPopup(kind);
}

}  // namespace Orvale
