// The small things that some skins' damage sends out: a rocket, a toy boat, a paw and a clamp.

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

// Lights some of its parts, one after another.
class FireworkSkill : public Component {
    DESCRIBED(Component)
    static constexpr float MaxDelay = 1;
    static constexpr int NumPartATime = 3;

    void OnEnable() override {
        for (const auto& type : types) type->SetActive(false);
        for (int i = 0; i < NumPartATime; ++i) StartRoutine(PlayDelay(i));
    }
    Routine<> PlayDelay(int index) {
        co_await NextFrame();
        if (index > 0) co_await Seconds(Random::Range(0.0f, MaxDelay));
        SceneObject& part = *types.at(Random::Range(0, static_cast<int>(types.size())));
        part.SetActive(false);  // it may have burnt already
        part.SetActive(true);
        SoundManager::instance()->PlayAudio2D(EffectID::Grenades_Explose);
    }
    std::vector<Ref<SceneObject>> types;
};
DESCRIBE(FireworkSkill, types)

// Climbs towards a point above its target, wobbling, and bursts there, or at whom it touches before. From
// afar it flies straight at first.
class FireworkBullet : public SkillItem {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        const Vec3 above = launch->target->HeadPosition() + Vec3::Up() * 0.8f;
        Object().LookAt(above + Vec3::Up() * 4);
        const float away = Distance(Position(), above), straight = std::max(0.0f, away - kFeels);
        const float pace = std::min(speed, away / kLeast);          // a near one is seen, too
        const float curve = std::max(turns, kTight * pace / away);  // or it would circle round him
        const ZombieHandle met =
            co_await Fly(Position() + Object().Forward() * straight, {.speed = pace, .meets = kTouches});
        if (!met)
            co_await Fly(
                above,
                {.speed = pace, .meets = kTouches, .turns = curve, .most = DestroyForce - straight / pace});
        if (!ZombieBase::IsInBattle()) co_return;
        Effect::Play(display, Position());
        launch->player->ShowSkillPopup(launch->kind);
        launch->player->UseFireworkExplosion(launch->damage, Position());
    }
    static constexpr float DestroyForce = 2.5f, kLeast = 0.5f;  // seconds
    static constexpr float kFeels = 30, kTouches = 0.15f, kTight = 250;
    float speed = 13, turns = 220;
    TemplateRef display;
};
DESCRIBE(FireworkBullet, speed, turns, display)

// Sails along the ground, and bursts three times where it runs into the first enemy.
class Eff_Boat : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr int MAX_BOAT_EXPLODE = 3;
    static constexpr float delayBoatExplode = 0.8f;

    Routine<> Live() override {
        hull->SetActive(true);
        const ZombieHandle met = co_await Fly(launch->place, {.speed = speedBoat, .meets = 0.4f});
        const Vec3 place = met ? met->Position() : Position();
        hull->SetActive(false);
        const float stun = static_cast<float>(launch->skin.boatStunDuration) / MAX_BOAT_EXPLODE;
        for (int i = 0; i < MAX_BOAT_EXPLODE; ++i) {
            SoundManager::instance()->PlayAudio2D(EffectID::Grenades_Explose);
            Effect::Play(blast, place + Vec3::Up() * 0.5f);
            launch->player->CameraGrenadesExplose();
            for (const auto& enemy : Targets::InBall(place, reach)) {
                Hit(*enemy, 1, {.from = place});
                launch->Hold(*enemy, {.seconds = stun});
            }
            co_await Seconds(delayBoatExplode);
        }
    }
    float speedBoat = 12, reach = 3;
    Ref<SceneObject> hull;
    TemplateRef blast;
};
DESCRIBE(Eff_Boat, speedBoat, reach, hull, blast)

// Darts at a head, and bursts on it.
class Eff_Drone : public SkillItem {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        co_await Fly(launch->target->HeadPosition(), {.speed = speedDrone, .height = 0.6f});
        launch->player->UseDroneExplosion(Position(), launch->damage, launch->kind);
    }
    float speedDrone = 16;
};
DESCRIBE(Eff_Drone, speedDrone)

// Clamps down on an enemy, holds him, and bursts. One at a time on each.
class Eff_Trapper : public SkillItem {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        const ZombieHandle enemy = launch->target;
        enemy->eff_Trapper = Object();
        ticking->SetActive(false);
        co_await Fly(enemy, {.speed = speed});
        ticking->SetActive(true);
        const float seconds = launch->skin.trapperStunDuration;
        if (enemy.IsAlive()) Hold(*enemy, {.seconds = seconds});
        Tween::Punch(Object(), Tween::Of::Scale, Vec3::One() * 0.4f, 0.4f);
        co_await Seconds(seconds);
        if (ZombieBase::IsInBattle())
            launch->player->UseTrapperExplosion(enemy.Get(), Position(), launch->damage);
    }
    void OnLateFrame() override {
        if (ticking->IsActiveSelf() && launch->target) SetPosition(Targets::AimPoint(*launch->target));
    }
    void OnEnd() override {
        if (launch->target) launch->target->eff_Trapper = nullptr;
    }
    float speed = 22;
    Ref<SceneObject> ticking;
};
DESCRIBE(Eff_Trapper, speed, ticking)

}  // namespace Orvale
