// The small things that hits with some skins of guns send out: a firework rocket, a toy boat, a drone
// (the skill PAW), and a trap that clamps down on an enemy.

#include <algorithm>

#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/tween.h"
#include "engine/render/effect.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/skill_item.h"
#include "terms/effect_id.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// The colourful stars of an exploding rocket. Some of the template's parts light up, chosen at random.
class FireworkSkill : public Component {
    DESCRIBED(Component)
    static constexpr float MaxDelay = 1;    // seconds; the first part lights up at once, the others by then
    static constexpr int NumPartATime = 3;  // how many parts light up

    void OnEnable() override {
        for (const auto& type : types) type->SetActive(false);
        for (int i = 0; i < NumPartATime; ++i) StartRoutine(PlayDelay(i));
    }
    Routine<> PlayDelay(int index) {
        co_await NextFrame();
        if (index > 0) co_await Seconds(Random::Range(0.0f, MaxDelay));
        SceneObject& part = *types.at(Random::Range(0, static_cast<int>(types.size())));
        part.SetActive(false);  // if the part has been chosen before, this starts it anew
        part.SetActive(true);
        SoundManager::instance()->PlayAudio2D(EffectID::Grenades_Explose);
    }
    std::vector<Ref<SceneObject>> types;  // the parts
};
DESCRIBE(FireworkSkill, types)

// The rocket. It starts upwards at an angle, curves to a point above its target, and explodes there, or at
// the first enemy whom it touches. If the target is far away, the rocket flies straight at first.
class FireworkBullet : public SkillItem {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kAboveHead = 0.8f;  // metres; the rocket's goal
        constexpr float kStartsHigher = 4;  // metres by which it first aims above its goal
        const Vec3 goal = launch->target->HeadPosition() + Vec3::Up() * kAboveHead;
        Object().LookAt(goal + Vec3::Up() * kStartsHigher);
        const float distance = Distance(Position(), goal);
        const float straightPart = std::max(0.0f, distance - kHomesWithin);
        // On a short way the rocket is slower, so that the player sees it, and turns faster, or it would
        // circle round the target.
        const float pace = std::min(speed, distance / kShortestFlight);
        // Not turns, but degrees a second.
        const float turnsPerSecond = std::max(turns, kLeastTurn * pace / distance);
        const ZombieHandle met = co_await Fly(Position() + Object().Forward() * straightPart,
                                              {.speed = pace, .touchRadius = kTouches});
        if (!met)
            co_await Fly(goal, {.speed = pace,
                                .touchRadius = kTouches,
                                .turns = turnsPerSecond,
                                .maxSeconds = DestroyForce - straightPart / pace});
        if (!ZombieBase::IsInBattle()) co_return;
        Effect::Play(display, Position());
        launch->player->ShowSkillPopup(launch->kind);                      // the skill's name on the HUD
        launch->player->UseFireworkExplosion(launch->damage, Position());  // hurts everybody nearby
    }
    static constexpr float DestroyForce = 2.5f;     // not a force, but the seconds of the longest flight
    static constexpr float kShortestFlight = 0.5f;  // seconds
    // Metres: how far from its goal the rocket begins to curve, and how near to it an enemy sets it off
    static constexpr float kHomesWithin = 30, kTouches = 0.15f;
    static constexpr float kLeastTurn = 250;  // degrees that the rocket can at least turn on its whole way
    float speed = 13, turns = 220;            // metres and degrees a second
    TemplateRef display;                      // the explosion, with a FireworkSkill
};
DESCRIBE(FireworkBullet, speed, turns, display)

// The boat sails along the ground. Where it meets the first enemy, or at its goal, there are three
// explosions.
class Eff_Boat : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr int MAX_BOAT_EXPLODE = 3;
    static constexpr float delayBoatExplode = 0.8f;  // seconds between two explosions

    Routine<> Live() override {
        hull->SetActive(true);
        const ZombieHandle met = co_await Fly(launch->place, {.speed = speedBoat, .touchRadius = 0.4f});
        const Vec3 place = met ? met->Position() : Position();
        hull->SetActive(false);
        // The stun of the gun's skin is shared out among the explosions.
        const float stun = static_cast<float>(launch->gunSkills.boatStunDuration) / MAX_BOAT_EXPLODE;
        for (int i = 0; i < MAX_BOAT_EXPLODE; ++i) {
            SoundManager::instance()->PlayAudio2D(EffectID::Grenades_Explose);
            Effect::Play(blast, place + Vec3::Up() * 0.5f);
            launch->player->CameraGrenadesExplose();  // shakes the camera
            for (const auto& enemy : Targets::InBall(place, reach)) {
                Hit(*enemy, /*factor=*/1, {.from = place});
                launch->Hold(*enemy, {.kind = Hold::Stun, .seconds = stun});
            }
            co_await Seconds(delayBoatExplode);
        }
    }
    float speedBoat = 12, reach = 3;  // metres a second; metres
    Ref<SceneObject> hull;
    TemplateRef blast;
};
DESCRIBE(Eff_Boat, speedBoat, reach, hull, blast)

// The drone darts at an enemy's head and explodes there.
class Eff_Drone : public SkillItem {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        co_await Fly(launch->target->HeadPosition(), {.speed = speedDrone, .height = 0.6f});
        // The explosion hurts everybody nearby.
        launch->player->UseDroneExplosion(Position(), launch->damage, launch->kind);
    }
    float speedDrone = 16;  // metres a second
};
DESCRIBE(Eff_Drone, speedDrone)

// The trap flies to an enemy, clamps down on him, holds him for a while, and explodes. An enemy carries only
// one trap at a time: `eff_Trapper` names it.
class Eff_Trapper : public SkillItem {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        const ZombieHandle enemy = launch->target;
        enemy->eff_Trapper = Object();
        ticking->SetActive(false);
        co_await Fly(enemy, {.speed = speed});
        ticking->SetActive(true);
        const float seconds = launch->gunSkills.trapperStunDuration;
        if (enemy.IsAlive()) Hold(*enemy, {.kind = Hold::Stun, .seconds = seconds});
        // The trap snaps shut: it swells by up to 40 % for a moment.
        Tween::Punch(Object(), Tween::Of::Scale, Vec3::One() * 0.4f, /*seconds=*/0.4f);
        co_await Seconds(seconds);
        if (ZombieBase::IsInBattle())  // the explosion hurts everybody nearby
            launch->player->UseTrapperExplosion(enemy.Get(), Position(), launch->damage);
    }
    // Once the trap has clamped down, it stays on the enemy when he moves.
    void OnLateFrame() override {
        if (ticking->IsActiveSelf() && launch->target) SetPosition(Targets::AimPoint(*launch->target));
    }
    void OnEnd() override {
        if (launch->target) launch->target->eff_Trapper = nullptr;
    }
    float speed = 22;          // metres a second
    Ref<SceneObject> ticking;  // shown while the trap is on the enemy
};
DESCRIBE(Eff_Trapper, speed, ticking)

}  // namespace Orvale
