// A bubble hops from the player to the enemy who was hit, and bursts into three smaller bubbles. Each of
// these hops aside and bursts into three tiny ones. Every burst hurts and slows the enemies nearby.

#include "engine/core/tween.h"
#include "engine/physics/physics.h"
#include "engine/render/effect.h"
#include "game/helpers/d_define.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// A small or tiny bubble. The class of the first bubble, BouncingBubble, derives from this class.
class SmallBubble : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(int waveIndex, float degrees, const TemplateRef& original) {
        wave = waveIndex;
        angle = degrees;
        smaller = original;
    }

protected:
    TemplateRef smaller;  // the template of all bubbles but the first one

    Routine<> Live() override {
        constexpr float kDeepest = 15;   // metres
        constexpr float kWobble = 0.2f;  // the part of its size by which the bubble wobbles
        constexpr int kWobbles = 3;      // in a second
        const Wave& values = kWaves[wave];
        Object().SetLocalScale(Vec3::One() * values.size);
        const Vec3 end = Position() + Rotation::Euler(0, angle, 0) * Vec3::Forward() * values.length;
        const auto ground = Physics::Raycast(end + Vec3::Up(), -Vec3::Up(), kDeepest, DDefine::WallLayerMask);
        Tween::Punch(Object(), Tween::Of::Scale, Vec3(1, -1, 1) * (kWobble * values.size), time, kWobbles);
        co_await Hop(ground ? ground->point : end, values.length, values.height);
    }

    // Hops to a place and bursts there. `length` is the length of the way.
    Routine<> Hop(Vec3 to, float length, float height) {
        constexpr float kSlow = 4;  // seconds
        const Wave& values = kWaves[wave];
        co_await Fly(to, {.speed = length / time, .height = height});
        for (const auto& enemy : Targets::InBall(Position(), values.reach)) {
            Hit(*enemy, values.damage);
            if (!enemy->isDead())
                launch->Hold(*enemy, {.kind = Hold::Slow,
                                      .seconds = kSlow,
                                      .strength = 0.5,  // half his speed
                                      .bossSeconds = kSlow / 2,
                                      .look = "Soaked"});
        }
        Effect::Play(impactFx, Position())->SetSize(values.size);
        const bool isLastWave = wave + 1 == std::ssize(kWaves);
        if (isLastWave) co_return;
        for (const float degrees : {0.0f, 120.0f, 240.0f})
            launch->Spawn<SmallBubble>(smaller, Position(), wave + 1, degrees, smaller);
    }

private:
    struct Wave {
        float reach;           // metres
        float damage, size;    // compared with the first bubble
        float length, height;  // metres of a hop; not used for the first bubble, which hops to its target
    };
    static constexpr std::array<Wave, 3> kWaves{
        {{.reach = 3, .damage = 1, .size = 1, .length = 0, .height = 0},
         {.reach = 2, .damage = 0.5f, .size = 0.7f, .length = 4, .height = 1.4f},
         {.reach = 1, .damage = 0.25f, .size = 0.4f, .length = 2, .height = 0.8f}}};

    int wave = 0;        // an index in kWaves
    float angle = 0;     // degrees; the direction of the hop, seen from above
    float time = 0.55f;  // seconds of a hop
    TemplateRef impactFx;
};
DESCRIBE(SmallBubble, time, impactFx)

// The first bubble.
class BouncingBubble : public SmallBubble {
    DESCRIBED(SmallBubble)
    Routine<> Live() override {
        constexpr float kGrows = 0.4f;    // seconds
        constexpr float kHeight = 1.75f;  // metres
        const Vec3 to = launch->place;
        Object().SetLocalScale({});  // the bubble starts at the player, where it would cover the screen
        Tween::Scale(Object(), Vec3::One(), kGrows);
        co_await Hop(to, Distance(Position(), to), kHeight);
    }
};
DESCRIBE(BouncingBubble, smaller)

}  // namespace Orvale
