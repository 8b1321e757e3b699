#pragma once

#include "zombies/zombie_normal_new.h"

namespace Orvale {

// What an enemy shoots and nobody can shoot down. It waits below its owner, flies, hurts as it arrives,
// sticks to the target for a second and goes back.
class ReturningShot : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Play(ZombieNormalNew& shooter, engine::Vec3 start, engine::SceneObject& target, float wait = 0);
    bool IsPlaying() const { return myState != MyState::None; }
    void Recall();  // at once, and without hurting

protected:
    virtual float Aim();  // may change `des`; the seconds of the flight
    virtual void Arrive(ZombieNormalNew& shooter) { shooter.AttackDone(); }

    float Speed = 100;
    float subDistance = 0;  // how far it flies beyond the target
    float lingers = 1;      // seconds after it has arrived
    bool sticks = true;

    engine::Vec3 from, des;
    float delay = 0;  // before it sets out

private:
    void OnFrame() override;

    enum class MyState { None, Move, Delay } myState = MyState::None;
    engine::Ref<ZombieNormalNew> zombie;
    engine::Ref<engine::SceneObject> cacheParent, desTransform;
    float totalTime = 0, counter = 0;
};

}  // namespace Orvale
