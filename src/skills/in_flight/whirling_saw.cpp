// Two blades side by side cut through the crowd to the enemy who was hit, on beyond him, and back. To one who
// hangs high they rise.

#include "engine/core/tween.h"
#include "engine/render/effect.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

class WhirlingSaw : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr float kOpen = 1.5f, kClosed = 0.5f;

    Routine<> Live() override {
        constexpr float kHigh = 1, kBeyond = 15, kOpensBefore = 10;
        cut = Contacts(Contacts::Again::Yes);
        const ZombieHandle enemy = launch->target;
        const Vec3 start = Position(), ground = launch->place;
        const bool hangsHigh = enemy->Position().y > ground.y + kHigh;
        Spread(kOpen, kClosed);
        co_await Fly(hangsHigh ? ground : ground + (ground - start).Normalized() * kBeyond, {.speed = Speed});
        if (hangsHigh) {
            if (enemy.IsAlive()) co_await Fly(enemy->HeadPosition(), {.speed = Speed});
            if (enemy.IsAlive()) Cut(*enemy);
            co_await Fly(ground, {.speed = Speed});
        }
        if (Distance(Position(), start) > kOpensBefore)
            co_await Fly(MoveTowards(start, Position(), kOpensBefore), {.speed = Speed});
        Spread(kClosed, kOpen);
        co_await Fly(start, {.speed = Speed});
    }

    void OnFrame() override {
        if (!IsOut()) return;
        for (const auto& enemy : cut.New(Targets::InBall(Position(), reach))) Cut(*enemy);
    }

    void Cut(ZombieBase& enemy) const {
        Hit(enemy);
        Effect::Play(dmgFx, Targets::AimPoint(enemy));
    }
    void FinalDamage() {  // for clips
        for (const auto& enemy : Targets::InBall(Position(), 3)) Cut(*enemy);
    }

    void Spread(float from, float to) const {
        for (const auto& [saw, side] : {std::pair(saw1, 1.0f), {saw2, -1.0f}}) {
            saw->SetLocalPosition(Vec3::Right() * (side * from));
            Tween::MoveLocal(*saw, Vec3::Right() * (side * to), 0.5f);
        }
    }

    float Speed = 16, reach = 1.3f;
    Ref<SceneObject> saw1, saw2;
    TemplateRef dmgFx;
    Contacts cut;
};
DESCRIBE(WhirlingSaw, Speed, reach, saw1, saw2, dmgFx, FinalDamage)

}  // namespace Orvale
