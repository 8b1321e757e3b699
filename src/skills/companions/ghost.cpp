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
    co_await Until([] { return false; });
}

void Ghost::OnLateFrame() {
    if (IsOut() && !IsHunting()) Object().SetPlace(home->Position(), home->Turn());
}

void Ghost::Launched() {
    constexpr float kSmall = 0.1f, kGrows = 1.2f;
    Object().SetPlace(launch->place, launch->player->Turn());
    speed = 0;
    trail->SetActive(false);
    Object().SetLocalScale(Vec3::One() * kSmall);  // it begins at the player's eye
    Tween::Scale(Object(), Vec3::One(), kGrows);
    hunt.Stop();
    hunt = StartRoutine(Hunt());
}

Routine<> Ghost::Hunt() {
    constexpr float kReturns = 5, kIsHome = 0.5f, kIsAway = 4;
    const GunSkills& gun = launch->skin;
    const float pause = 1 / static_cast<float>(std::max(gun.GhostAttackPerSecs, 1)),
                end = Time::Now() + gun.GhostTime + 1;
    ZombieHandle enemy = launch->target;
    for (float next = 0; Time::Now() < end;) {
        if (!enemy.IsAlive())
            enemy = ZombiePoolManager::Instance()->FindZombieNearThisPos(launch->player->Position());
        if (!enemy) break;
        FlyTowards(enemy->HeadPosition());
        if (Distance(Position(), launch->player->Position()) > kIsAway) trail->SetActive(true);
        if (Time::Now() >= next && Distance(Position(), enemy->HeadPosition()) < reach) {
            next = Time::Now() + pause;
            speed = 0;
            Bite(*enemy);
            enemy = {};
        }
        co_await NextFrame();
    }
    for (const float late = Time::Now() + kReturns;
         Time::Now() < late && Distance(Position(), home->Position()) > kIsHome;) {
        FlyTowards(home->Position());
        co_await NextFrame();
    }
    trail->SetActive(false);
}

void Ghost::FlyTowards(Vec3 place) {
    constexpr float kTurns = 15;
    speed = std::min(speed + accelerate * Time::Delta(), maxspeed);
    const Vec3 way = place - Position();
    if (way.Length() > 0) SetTurn(Slerp(Turn(), Rotation::Look(way), Clamp01(kTurns * Time::Delta())));
    SetPosition(Position() + Object().Forward() * std::min(speed * Time::Delta(), way.Length()));
}

// Half of its bites are excellent ones.
void Ghost::Bite(ZombieBase& enemy) {
    const float excellent = launch->skin.excellentDamageCriticalDamageRate;
    const bool isExcellent = Random::Range(0, 100) < 50;
    const DamageType kind = isExcellent ? DamageType::Excellent : DamageType::Critical;
    Effect::Play(blood, enemy.HeadPosition(), Rotation::Look(-Object().Forward()));
    Hit(enemy, isExcellent && excellent > 0 ? 2 * excellent : 2,
        {.push = 0, .part = ZombiePart::Head, .kind = kind});
    launch->player->ShowSkillPopup(kind);
}

}  // namespace Orvale
