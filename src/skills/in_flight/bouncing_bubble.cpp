// A bubble hops from the player to the enemy who was hit, and bursts into three smaller ones, each of which
// bursts into three again. Whoever is near is hurt and slow.

#include "engine/core/tween.h"
#include "engine/physics/physics.h"
#include "engine/render/effect.h"
#include "game/helpers/d_define.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

class SmallBubble : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(int generation, float degrees, const TemplateRef& next) {
        wave = generation, angle = degrees, smaller = next;
    }

protected:
    TemplateRef smaller;

    Routine<> Live() override {
        const Wave& now = kWaves[wave];
        Object().SetLocalScale(Vec3::One() * now.size);
        const Vec3 end = Position() + Rotation::Euler(0, angle, 0) * Vec3::Forward() * now.length;
        const auto ground = Physics::Raycast(end + Vec3::Up(), -Vec3::Up(), 15, DDefine::WallLayerMask);
        Tween::Punch(Object(), Tween::Of::Scale, Vec3(1, -1, 1) * (0.2f * now.size), time, 3);
        co_await Hop(ground ? ground->point : end, now.length, now.height);
    }

    Routine<> Hop(Vec3 to, float length, float height) {
        constexpr float kSlow = 4;  // seconds
        const Wave& now = kWaves[wave];
        co_await Fly(to, {.speed = length / time, .height = height});
        for (const auto& enemy : Targets::InBall(Position(), now.reach)) {
            Hit(*enemy, now.damage);
            if (!enemy->isDead())
                launch->Hold(*enemy, {.kind = Hold::Slow,
                                      .seconds = kSlow,
                                      .strength = 0.5,
                                      .bossSeconds = kSlow / 2,
                                      .look = "Soaked"});
        }
        Effect::Play(impactFx, Position())->SetSize(now.size);
        if (wave + 1 < std::ssize(kWaves))
            for (const float next : {0.0f, 120.0f, 240.0f})
                launch->Spawn<SmallBubble>(smaller, Position(), wave + 1, next, smaller);
    }

private:
    struct Wave {
        float reach, damage, size, length, height;
    };
    static constexpr std::array<Wave, 3> kWaves{
        {{3, 1, 1, 0, 0}, {2, 0.5f, 0.7f, 4, 1.4f}, {1, 0.25f, 0.4f, 2, 0.8f}}};

    int wave = 0;
    float angle = 0, time = 0.55f;
    TemplateRef impactFx;
};
DESCRIBE(SmallBubble, time, impactFx)

class BouncingBubble : public SmallBubble {
    DESCRIBED(SmallBubble)
    Routine<> Live() override {
        constexpr float kGrows = 0.4f;  // seconds
        const Vec3 to = launch->place;
        Object().SetLocalScale({});  // or it would cover the screen
        Tween::Scale(Object(), Vec3::One(), kGrows);
        co_await Hop(to, Distance(Position(), to), 1.75f);
    }
};
DESCRIBE(BouncingBubble, smaller)

}  // namespace Orvale
