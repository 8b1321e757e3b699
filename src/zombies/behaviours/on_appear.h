#pragma once

#include "engine/core/time.h"
#include "engine/scene/template.h"
#include "zombies/behaviours/zombie_state_behaviour.h"

namespace Orvale {

// The base of all animator states in which an enemy comes in. The clip moves his body away from his object,
// for example out of the ground. So his collider and his shadow are moved after the body in every frame.
class Appearing : public ZombieStateBehaviour<> {
protected:
    virtual void Begin() {}
    virtual void Move(float /*progress*/) {}

    void EndAppearing() {
        zombie->SetInteger(DAnimParam::AppearType, 0);  // 0: the entrance is over
        zombie->SetBool(DAnimParam::InBlockStep, false);
        zombie->EndUpdateBoxCollider();
        zombie->ForedUpdateShadow(false);
    }

    float _currentTime = 0;  // seconds since the entry

private:
    void Enter() final {
        _currentTime = 0;
        FollowBody();
        Begin();
    }
    void Frame(float progress) final {
        _currentTime += engine::Time::Delta();
        Move(progress);
        FollowBody();
    }
    void FollowBody() {
        zombie->UpdateBoxCollider();
        zombie->ForedUpdateShadow(true);
    }
};

// Any entrance in which the clip alone moves the enemy, for example out of the ground. Towards the end of the
// clip he steps aside if others already stand at his place.
class OnAppear : public Appearing {
    DESCRIBED(engine::StateBehaviour)
protected:
    void Begin() override;
    void Move(float progress) override;
    void Exit() override;

private:
    // Whether the enemy steps aside: not yet, now, or no longer.
    enum class MyState { Waiting, Updating, Done } myState = MyState::Waiting;
    engine::TemplateRef breaks;  // the effect of the ground that bursts under him; empty for other entrances
};

}  // namespace Orvale
