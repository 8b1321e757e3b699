#pragma once

#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "player/player_controller.h"
#include "skills/frame/base_skill.h"
#include "skills/frame/rhythm.h"
#include "skills/frame/skill_item.h"
#include "skills/frame/vanish.h"

namespace Orvale {

// A thing that hangs in the air over a place and shoots at the enemies around it. Then it drops to the
// ground, and throws the enemies who are near into the air. If its skill set has no damage for the drop, it
// vanishes instead.
//
// The skill set needs these fields:
//   sizeMul                      a factor for the thing's size
//   attackTime                   seconds that the thing stays in the air
//   attackDuration               in spite of the name, seconds between two shots
//   moveTime                     seconds that the drop lasts
//   reachGroundRange             metres within which the drop reaches enemies
//   reachGroundDamageMultiplier  the damage of the drop, as a multiple of the skill's damage
template <class SkillSet>
class Hoverer : public SkillItemWith<SkillSet> {
protected:
    virtual void Shoot() = 0;                             // is called every `attackDuration` seconds
    virtual void DropOn(ZombieBase& /*enemy*/) {}         // is called for each enemy whom the drop reaches
    virtual engine::Routine<> AfterDrop() { co_return; }  // runs before the thing vanishes

    // Hits all enemies within `reach` metres, and shakes the camera.
    void StrikeAround(float reach, float factor) {
        const auto struck = Targets::InDisc(this->Position(), reach);
        for (std::size_t i = 0; i < struck.size(); ++i)
            this->Hit(*struck[i], factor, {.shows = ShowsNumber(i, struck.size())});
        shakeCameraData.Play(this->launch->Gun());
    }

    engine::Routine<> Live() override {
        using namespace engine;
        constexpr float kAppears = 0.125f;            // seconds
        constexpr float kHigh = 4.5f, kLow = 0.658f;  // metres over the ground, at size 1
        constexpr float kShoots = 0.8f;               // the part of `attackTime` in which the thing shoots
        constexpr float kTossed = 3.25f;    // seconds that the enemies are in the air and then stunned
        constexpr float kVanishes = 0.05f;  // seconds
        const SkillSet& set = this->set;
        this->Object().SetLocalScale(Vec3::One() * set.sizeMul);
        this->SetTurn(Rotation::Look((this->launch->player->Position() - this->Position()).Flat()));
        _goView->SetLocalScale(Vec3::One());
        _goView->SetLocalPosition({0, kHigh, 0});
        co_await Seconds(kAppears);

        const float end = Time::Now() + set.attackTime;
        for (Rhythm shot(set.attackDuration, kShoots * set.attackTime); !shot.IsOver();) {
            for (; shot.IsDue(); ++shot) Shoot();
            co_await NextFrame();
        }
        co_await Seconds(end - Time::Now());

        if (set.reachGroundDamageMultiplier > 0) {
            Tween::MoveLocal(*_goView, {0, kLow, 0}, set.moveTime).Ease(Ease::InBack);
            co_await Seconds(set.moveTime);
            Effect::Play(_reachEfx, this->Position());
            for (const auto& enemy : Targets::InDisc(this->Position(), set.reachGroundRange)) {
                this->launch->Hold(*enemy, {.kind = Hold::Toss, .seconds = kTossed});
                DropOn(*enemy);
            }
            StrikeAround(set.reachGroundRange, set.reachGroundDamageMultiplier);
            co_await AfterDrop();
        }
        co_await Vanish(*_goView, kVanishes);
    }

    // ---- Set in the template
    engine::Ref<engine::SceneObject> _goView;  // what hangs in the air; the thing itself stays on the ground
    engine::TemplateRef bullet;                // what Shoot sends out
    engine::TemplateRef _reachEfx;             // the effect of the drop
    ShakeCameraData shakeCameraData;
};

}  // namespace Orvale
