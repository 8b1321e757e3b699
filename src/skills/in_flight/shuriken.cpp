// Five throwing stars leave one after another. Each flies in an arc to one side of the player, stops at the
// top of the arc, and dives to the ground near the enemy who was hit. It explodes there several times. Each
// explosion reaches a little farther than the one before, and does half its damage.

#include "core/util/geometry.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "game/helpers/d_define.h"
#include "player/player_controller.h"
#include "skills/frame/skill_item.h"
#include "terms/effect_id.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using namespace engine;

// The explosions of one star.
class ShurikenExplode : public SkillItem {
    DESCRIBED(SkillItem)
    // How hard dead bodies are thrown away, see HitOptions::push.
    static constexpr float RAGDOLL_FORCE = 20000;
    static constexpr float DMG_INTERVAL = 0.3f;  // seconds between two explosions
    Routine<> Live() override {
        SoundManager::instance()->PlayAudio2D(EffectID::Grenades_Explose);
        for (int pulse = 0; pulse < pulses; ++pulse) {
            const float reach = EXPL_AOE + EXPL_INCRE_RADIUS * static_cast<float>(pulse);
            const float factor = 1 / static_cast<float>(1 << pulse);  // 1, 1/2, 1/4 and so on
            Hit(Targets::InBall(Position(), reach), factor, {.push = RAGDOLL_FORCE});
            co_await Seconds(DMG_INTERVAL);
        }
    }
    int pulses = 4;                                    // explosions
    float EXPL_AOE = 2.5f, EXPL_INCRE_RADIUS = 0.25f;  // metres: the first reach, and what each pulse adds
};
DESCRIBE(ShurikenExplode, pulses, EXPL_AOE, EXPL_INCRE_RADIUS)

// A star on its way.
class ShurikenItem : public SkillItem {
    DESCRIBED(SkillItem)
public:
    // `points` are those of a cubic Bézier curve. `isLeft` tells on which side of the player the star flies.
    void Init(const std::array<Vec3, 4>& points, bool isLeft) {
        constexpr float kLeansLeft = -117, kLeansRight = 150;  // degrees by which the star leans in its arc
        arc = points;
        core->SetLocalTurn(Rotation::Euler(0, 0, isLeft ? kLeansLeft : kLeansRight));
    }

private:
    Routine<> Live() override {
        constexpr float kTop = 0.5f;  // the part of the curve where the star stops
        constexpr float kClimb = 0.3f, kRest = 0.2f, kDive = 0.2f;  // seconds
        for (float age = 0; age < kClimb; age += Time::Delta()) {
            Follow(kTop * Eased(Ease::OutSine, age / kClimb));
            co_await NextFrame();
        }
        co_await Seconds(kRest);
        for (float age = 0; age < kDive; age += Time::Delta()) {
            Follow(kTop + (1 - kTop) * Eased(Ease::InQuad, age / kDive));
            co_await NextFrame();
        }
        launch->Spawn<ShurikenExplode>(baseExplode, arc[3]);
    }
    void Follow(float t) { SetPosition(DUtil::CalculateCubicBezierPoint(t, arc[0], arc[1], arc[2], arc[3])); }

    Ref<SceneObject> core;    // the star that players see
    TemplateRef baseExplode;  // the star's explosions
    std::array<Vec3, 4> arc;
};
DESCRIBE(ShurikenItem, core, baseExplode)

// The invisible thing that throws the stars.
class Shuriken : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr int NUM_OF_WAVE = 4;  // stars after the first one

    Routine<> Live() override {
        constexpr float kSooner = 0.2f;  // seconds by which each pause is shorter than the one before
        const ZombieHandle enemy = launch->target;
        places = {launch->place};
        Throw();
        for (int wave = 1; wave <= NUM_OF_WAVE; ++wave) {
            co_await Seconds(DELAY_EACH_WAVE - kSooner * static_cast<float>(wave - 1));
            // If the target is a boss, every second star lands exactly on him.
            const bool isForBoss = wave % 2 == 0 && enemy.IsAlive() && enemy->IsBoss();
            places.push_back(isForBoss ? enemy->Position() : NextPlace());
            Throw();
        }
    }

    // A random place on the ground near the target, but not too near to the places of earlier stars. If no
    // such place is found, this gives the last place that was tried.
    Vec3 NextPlace() const {
        constexpr int kTries = 50;
        constexpr float kDeepest = 15;  // metres
        // The search for the ground begins a little above the target's feet. An enemy on a ceiling has the
        // ceiling there, so it begins below him.
        const Vec3 start = Vec3::Up() * (hangsHigh() ? -0.5f : 0.5f);
        Vec3 place;
        for (int i = 0; i < kTries; ++i) {
            const Vec2 aside = Random::InsideUnitCircle() * WAVE_AOE;
            place = places[0] + Vec3(aside.x, 0, aside.y);
            const auto isNear = [&](Vec3 other) { return Distance(other, place) < apart; };
            if (std::ranges::any_of(places, isNear)) continue;
            const auto ground =
                Physics::Raycast(place + start, -Vec3::Up(), kDeepest, DDefine::WallLayerMask);
            if (ground) return ground->point;
        }
        return place;
    }
    bool hangsHigh() const { return launch->target && launch->target->traits->hangsHigh; }

    // Throws a star to the last of `places`.
    void Throw() {
        const PlayerController& player = *launch->player;
        const Vec3 eye = player.Position(), goal = places.back();
        const bool isLeft = Random::Range(0, 2) == 0;
        const auto [left, right] = DUtil::TwoPosAppearInfrontPlayer(
            eye, player.mainCamera->Object().Forward(), FRONT_LEN, APPEAR_ANGLE, APPEAR_HEIGHT);
        const Vec3 start = eye - (goal - eye).Normalized() * backLenOffset;
        const Vec3 top = (isLeft ? left : right) + Random::InsideUnitSphere();
        const Vec3 aside = isLeft ? DUtil::CalMidPointLeft(start, top, CURVE_WIDTH)
                                  : DUtil::CalMidPointRight(start, top, CURVE_WIDTH);
        launch->Spawn<ShurikenItem>(baseItem, {start, Rotation::Look(goal - start)},
                                    std::array{start, aside, top, goal}, isLeft);
    }

    float DELAY_EACH_WAVE = 1;  // seconds from the first star to the second
    float WAVE_AOE = 5;         // metres around the target in which stars land
    float apart = 2.5f;         // metres at least between two stars on the ground
    // Where a star begins, in metres behind the player's eye
    float backLenOffset = 0.5f;
    // Where it stops: degrees to the side of the player's view, metres ahead of his eye, and metres above it
    float APPEAR_ANGLE = 20, FRONT_LEN = 4, APPEAR_HEIGHT = 0.4f;
    float CURVE_WIDTH = 2;  // metres by which the arc bends to the side on its way there
    TemplateRef baseItem;   // a star
    DUtil::Points places;   // where the stars that have been thrown land
};
DESCRIBE(Shuriken, DELAY_EACH_WAVE, WAVE_AOE, apart, APPEAR_ANGLE, CURVE_WIDTH, APPEAR_HEIGHT, FRONT_LEN,
         backLenOffset, baseItem)

}  // namespace Orvale
