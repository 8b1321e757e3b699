#pragma once

#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "player/player_controller.h"
#include "skills/frame/base_skill.h"
#include "skills/frame/rhythm.h"
#include "skills/frame/skill_item.h"
#include "skills/frame/vanish.h"

namespace Orvale {

// Hangs high over a place and shoots at who is around it. Then it drops, and throws all near it into the air.
template <class SkillSet>
class Hoverer : public SkillItemWith<SkillSet> {
protected:
    virtual void Shoot() = 0;  // each attackDuration seconds
    virtual void DropOn(ZombieBase& /*enemy*/) {}
    virtual engine::Routine<> AfterDrop() { co_return; }  // what it does on the ground

    void StrikeAround(float reach, float factor) {
        const auto struck = Targets::InDisc(this->Position(), reach);
        for (std::size_t i = 0; i < struck.size(); ++i)
            this->Hit(*struck[i], factor, {.shows = ShowsNumber(i, struck.size())});
        shakeCameraData.Play(this->launch->Gun());
    }

    engine::Routine<> Live() override {
        using namespace engine;
        constexpr float kAppears = 0.125f;            // seconds
        constexpr float kHigh = 4.5f, kLow = 0.658f;  // metres, at size 1
        constexpr float kShoots = 0.8f;               // of the time until it drops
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
                this->launch->Hold(*enemy, {.kind = Hold::Toss, .seconds = 3.25f});
                DropOn(*enemy);
            }
            StrikeAround(set.reachGroundRange, set.reachGroundDamageMultiplier);
            co_await AfterDrop();
        }
        co_await Vanish(*_goView, 0.05f);
    }

    // Of its template
    engine::Ref<engine::SceneObject> _goView;
    engine::TemplateRef bullet, _reachEfx;
    ShakeCameraData shakeCameraData;
};

}  // namespace Orvale
