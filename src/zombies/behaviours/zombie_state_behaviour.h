#pragma once

#include "engine/animation/state_behaviour.h"
#include "zombies/d_anim_param.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

// Something that happens once in each visit of a state.
class Moment {
public:
    void Reset() { hasCome = false; }
    bool ComesNow(bool isDue) { return isDue && !std::exchange(hasCome, true); }

private:
    bool hasCome = false;
};

// What plays with one state of an enemy's animator. Every enemy has its own, so fields last from one visit
// to the next. While a fade leads from one state to another, the new one enters before the old one exits.
template <class Zombie = ZombieNormalNew>
class ZombieStateBehaviour : public engine::StateBehaviour {
protected:
    using Vec3 = engine::Vec3;

    virtual void Enter() {}
    virtual void Frame(float /*progress*/) {}
    virtual void Exit() {}

    bool IsFading() const { return animator->IsFading(Layer()); }

    engine::Ref<Zombie> zombie;
    engine::Ref<engine::Animator> animator;
    Moment moment;  // reset at each entry

private:
    void OnEnter(engine::Animator& playing) final {
        animator = playing;
        zombie = playing.Get<Zombie>();
        moment.Reset();
        Enter();
    }
    void OnFrame(engine::Animator&, float progress) final { Frame(progress); }
    void OnExit(engine::Animator&) final { Exit(); }
};

}  // namespace Orvale
