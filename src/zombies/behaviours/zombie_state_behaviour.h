#pragma once

#include "engine/animation/state_behaviour.h"
#include "zombies/d_anim_param.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

// Lets something happen only once while an animator is in a state. ComesNow is true at the first call with
// `isDue`, and false from then on.
class Moment {
public:
    void Reset() { hasCome = false; }
    bool ComesNow(bool isDue) { return isDue && !std::exchange(hasCome, true); }

private:
    bool hasCome = false;
};

// The base of classes whose code runs while an enemy's animator is in a certain state. Every enemy has his
// own instances, and they are used again whenever the state returns. So Enter must set all fields that a
// visit changes. During a fade both states are active: Enter of the new one comes before Exit of the old one.
template <class Zombie = ZombieNormalNew>
class ZombieStateBehaviour : public engine::StateBehaviour {
protected:
    using Vec3 = engine::Vec3;

    virtual void Enter() {}
    // `progress` counts how often the clip has played. In the middle of the second time it is 1.5.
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
