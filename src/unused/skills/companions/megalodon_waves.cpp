// What could follow the giant shark as well: a wave and a flying shark. No skill sends them out; `--scene
// Workbench` shows them.

#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/render/effect.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// Rolls ahead and strikes each whom it reaches once.
class MegalodonTsunamiItem : public SkillItem {
    DESCRIBED(SkillItem)
    void Roll() { StartRoutine(Live()); }

    // At the default values a run takes about 3.1 s: 0.1 s of waiting, 20 units at 10 a second,
    // then 1 s of shrinking.
    Routine<> Live() override {
        constexpr float kSpeed = 10, kInTheAir = 3;
        // Lives as long as one run: an enemy in reach for many frames is struck on the first, and
        // a new roll can strike him again.
        Contacts touched;
        // An earlier run leaves the object at the far end, shrunk to nothing, so a second Roll has
        // to set it back.
        megalondonTsunamiObject->SetLocalPosition({});
        megalondonTsunamiObject->SetLocalScale(Vec3::One());
        co_await Seconds(delayHitTime);
        for (float way = 0; way < length; way += kSpeed * Time::Delta()) {
            megalondonTsunamiObject->SetLocalPosition({0, 0, way});
            // The place in the world, read after the move. The ball is 5 units across, so the
            // steps leave no gap along the path unless a frame lasts over 0.5 s.
            const Vec3 crest = megalondonTsunamiObject->Position();
            for (const auto& enemy : touched.New(Targets::InBall(crest, reach))) {
                Hit(*enemy, damageMultiplier);
                launch->Hold(*enemy, {.kind = Hold::Slow, .seconds = slowTime, .strength = 0.5});
                launch->Hold(*enemy, {.kind = Hold::Toss, .seconds = kInTheAir});
            }
            co_await NextFrame();
        }
        Tween::Scale(*megalondonTsunamiObject, {}, endTime);
        co_await Seconds(endTime);
    }

    Ref<SceneObject> megalondonTsunamiObject;
    float delayHitTime = 0.1f, length = 20, reach = 2.5f, damageMultiplier = 15, slowTime = 5, endTime = 1;
};
DESCRIBE(MegalodonTsunamiItem, megalondonTsunamiObject, delayHitTime, length, reach, damageMultiplier,
         slowTime, endTime, Roll)

// Leaps ahead and bursts.
class MegalodonShark : public SkillItem {
    DESCRIBED(SkillItem)
    void Leap() { StartRoutine(Live()); }

    Routine<> Live() override {
        constexpr float kSpeed = 20, kStays = 1;
        _go->SetLocalPosition({});
        _go->SetActive(true);
        // Off for a frame while the body is already at the start, so that _goEfx comes on afresh
        // there and not where the last leap ended.
        _goEfx->SetActive(false);
        co_await NextFrame();
        _goEfx->SetActive(true);
        // 12 units at 20 a second last 0.6 s. Nobody is struck on the way, as this Live calls no
        // Hit.
        for (float way = 0; way < length; way += kSpeed * Time::Delta()) {
            _go->SetLocalPosition({0, 0, way});
            co_await NextFrame();
        }
        _go->SetActive(false);
        Effect::Play(burst, _go->Position());
        co_await Seconds(kStays);
    }

    Ref<SceneObject> _go, _goEfx;  // its body, and what it leaves behind
    TemplateRef burst;
    float length = 12;
};
DESCRIBE(MegalodonShark, _go, _goEfx, burst, length, Leap)

}  // namespace Orvale
