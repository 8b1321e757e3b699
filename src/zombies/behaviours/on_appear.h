#pragma once

#include "engine/core/time.h"
#include "engine/scene/template.h"
#include "zombies/behaviours/zombie_state_behaviour.h"

namespace Orvale {

// A state in which an enemy comes in: its box and its shadow keep up with wherever its body is.
class Appearing : public ZombieStateBehaviour<> {
protected:
    virtual void Begin() {}
    virtual void Move(float /*progress*/) {}

    void EndAppearing() {
        zombie->SetInteger(DAnimParam::AppearType, 0);
        zombie->SetBool(DAnimParam::InBlockStep, false);
        zombie->EndUpdateBoxCollider();
        zombie->ForedUpdateShadow(false);
    }

    float _currentTime = 0;  // seconds since the entry

private:
    void Enter() final {
        _currentTime = 0;
        KeepUp();
        Begin();
    }
    void Frame(float progress) final {
        _currentTime += engine::Time::Delta();
        Move(progress);
        KeepUp();
    }
    void KeepUp() {
        zombie->UpdateBoxCollider();
        zombie->ForedUpdateShadow(true);
    }
};

// Towards the end of its clip, the enemy steps aside from those who stand there already.
class OnAppear : public Appearing {
    DESCRIBED(engine::StateBehaviour)
protected:
    void Begin() override;
    void Move(float progress) override;
    void Exit() override;

private:
    enum class MyState { Waiting, Updating, Done } myState = MyState::Waiting;
    engine::TemplateRef breaks;  // the ground, where it comes out of that
};

}  // namespace Orvale
