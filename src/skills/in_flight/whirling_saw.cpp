// Two blades fly side by side along the ground, past the enemy who was hit, and back to where they began.
// They cut everybody on their way. If the enemy hangs high, they stop below him, rise to his head and come
// down again before they return.

#include "engine/core/tween.h"
#include "engine/render/effect.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

class WhirlingSaw : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr float kOpen = 1.5f, kClosed = 0.5f;  // metres from the middle to each blade

    Routine<> Live() override {
        constexpr float kHigh = 1;     // an enemy who is more metres than this over the ground hangs high
        constexpr float kBeyond = 15;  // metres that the blades fly past an enemy who stands
        constexpr float kOpensBefore = 10;  // metres before the end of the way back: the blades move apart
        cut = Contacts(Contacts::Again::Yes);
        const ZombieHandle enemy = launch->target;
        const Vec3 start = Position();
        const Vec3 ground = launch->place;  // below the enemy who was hit
        const bool hangsHigh = enemy->Position().y > ground.y + kHigh;
        Spread(kOpen, kClosed);
        const Vec3 turningPoint = hangsHigh ? ground : ground + (ground - start).Normalized() * kBeyond;
        co_await Fly(turningPoint, {.speed = Speed});
        if (hangsHigh) {
            if (enemy.IsAlive()) co_await Fly(enemy->HeadPosition(), {.speed = Speed});
            if (enemy.IsAlive()) Cut(*enemy);  // OnFrame may miss him, because it measures from his feet
            co_await Fly(ground, {.speed = Speed});
        }
        // The way back has two parts: the blades move apart when the last `kOpensBefore` metres begin.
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
    // An event in an animation clip could call this by its name. No clip does so today.
    void FinalDamage() {
        constexpr float kReach = 3;  // metres
        for (const auto& enemy : Targets::InBall(Position(), kReach)) Cut(*enemy);
    }

    // Moves both blades from one distance to the middle to another.
    void Spread(float from, float to) const {
        constexpr float kMoves = 0.5f;  // seconds
        for (const auto& [saw, side] : {std::pair(saw1, 1.0f), {saw2, -1.0f}}) {
            saw->SetLocalPosition(Vec3::Right() * (side * from));
            Tween::MoveLocal(*saw, Vec3::Right() * (side * to), kMoves);
        }
    }

    float Speed = 16;    // metres a second
    float reach = 1.3f;  // metres within which the blades cut
    Ref<SceneObject> saw1, saw2;
    TemplateRef dmgFx;
    Contacts cut;  // the enemies near the blades; whoever gets away and comes back is cut again
};
DESCRIBE(WhirlingSaw, Speed, reach, saw1, saw2, dmgFx, FinalDamage)

}  // namespace Orvale
