// Five stars leave one after another, each in an arc to one side of the player. It stops at the top, then
// dives to the ground near the enemy who was hit, and bursts there again and again, wider and weaker.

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

class ShurikenExplode : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr float RAGDOLL_FORCE = 20000, DMG_INTERVAL = 0.3f;
    Routine<> Live() override {
        SoundManager::instance()->PlayAudio2D(EffectID::Grenades_Explose);
        for (int pulse = 0; pulse < pulses; ++pulse) {
            Hit(Targets::InBall(Position(), EXPL_AOE + EXPL_INCRE_RADIUS * static_cast<float>(pulse)),
                1 / static_cast<float>(1 << pulse), {.push = RAGDOLL_FORCE});
            co_await Seconds(DMG_INTERVAL);
        }
    }
    int pulses = 4;
    float EXPL_AOE = 2.5f, EXPL_INCRE_RADIUS = 0.25f;
};
DESCRIBE(ShurikenExplode, pulses, EXPL_AOE, EXPL_INCRE_RADIUS)

class ShurikenItem : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const std::array<Vec3, 4>& way, bool isLeft) {
        arc = way;
        core->SetLocalTurn(Rotation::Euler(0, 0, isLeft ? -117 : 150));
    }

private:
    Routine<> Live() override {
        constexpr float kTop = 0.5f, kClimb = 0.3f, kDive = 0.2f, kRest = 0.2f;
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

    Ref<SceneObject> core;
    TemplateRef baseExplode;
    std::array<Vec3, 4> arc;
};
DESCRIBE(ShurikenItem, core, baseExplode)

class Shuriken : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr int NUM_OF_WAVE = 4;

    Routine<> Live() override {
        const ZombieHandle enemy = launch->target;
        places = {launch->place};
        Throw();
        for (int wave = 1; wave <= NUM_OF_WAVE; ++wave) {
            co_await Seconds(DELAY_EACH_WAVE - 0.2f * static_cast<float>(wave - 1));
            const bool isForBoss = wave % 2 == 0 && enemy.IsAlive() && enemy->IsBoss();
            places.push_back(isForBoss ? enemy->Position() : NextPlace());
            Throw();
        }
    }

    // On the ground near the target, and not too near to the others.
    Vec3 NextPlace() const {
        constexpr int kTries = 50;
        const Vec3 start = Vec3::Up() * (hangsHigh() ? -0.5f : 0.5f);
        Vec3 place;
        for (int i = 0; i < kTries; ++i) {
            const Vec2 aside = Random::InsideUnitCircle() * WAVE_AOE;
            place = places[0] + Vec3(aside.x, 0, aside.y);
            const auto isNear = [&](Vec3 other) { return Distance(other, place) < apart; };
            if (std::ranges::any_of(places, isNear)) continue;
            if (const auto ground = Physics::Raycast(place + start, -Vec3::Up(), 15, DDefine::WallLayerMask))
                return ground->point;
        }
        return place;
    }
    bool hangsHigh() const { return launch->target && launch->target->traits->hangsHigh; }

    void Throw() {
        const PlayerController& player = *launch->player;
        const Vec3 eye = player.Position(), goal = places.back();
        const bool isLeft = Random::Range(0, 2) == 0;
        const auto [left, right] = DUtil::TwoPosAppearInfrontPlayer(
            eye, player.mainCamera->Object().Forward(), FRONT_LEN, APPEAR_ANGLE, APPEAR_HEIGHT);
        const Vec3 start = eye - (goal - eye).Normalized() * backLenOffset,
                   top = (isLeft ? left : right) + Random::InsideUnitSphere(),
                   aside = isLeft ? DUtil::CalMidPointLeft(start, top, CURVE_WIDTH)
                                  : DUtil::CalMidPointRight(start, top, CURVE_WIDTH);
        launch->Spawn<ShurikenItem>(baseItem, {start, Rotation::Look(goal - start)},
                                    std::array{start, aside, top, goal}, isLeft);
    }

    float DELAY_EACH_WAVE = 1, WAVE_AOE = 5, apart = 2.5f, APPEAR_ANGLE = 20, CURVE_WIDTH = 2,
          APPEAR_HEIGHT = 0.4f, FRONT_LEN = 4, backLenOffset = 0.5f;
    TemplateRef baseItem;
    DUtil::Points places;  // where the stars go
};
DESCRIBE(Shuriken, DELAY_EACH_WAVE, WAVE_AOE, apart, APPEAR_ANGLE, CURVE_WIDTH, APPEAR_HEIGHT, FRONT_LEN,
         backLenOffset, baseItem)

}  // namespace Orvale
