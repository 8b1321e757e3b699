#pragma once

#include "zombies/zombie_normal_new.h"

namespace Orvale {

// A shot of an enemy that the player can't shoot down, such as a web or a spike. Each enemy keeps his shots
// as child objects, and uses them again and again. A shot flies to the target and hurts it on arrival. Then
// it sticks to the target for a moment, and goes back to its owner.
class ReturningShot : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The shot sets out after `wait` seconds.
    void Play(ZombieNormalNew& shooter, engine::Vec3 start, engine::SceneObject& target, float wait = 0);
    bool IsPlaying() const { return myState != MyState::None; }
    void Recall();  // takes the shot back at once; if it was still flying, it hurts nobody

protected:
    // Called once before the flight. Gives the seconds that the flight takes, and may move its end, `des`.
    virtual float Aim();
    // Called when the shot reaches the target. AttackDone hurts the target.
    virtual void Arrive(ZombieNormalNew& shooter) { shooter.AttackDone(); }

    float Speed = 100;      // metres a second
    float subDistance = 0;  // metres that the shot flies beyond the target
    float lingers = 1;      // seconds that the shot stays where it has arrived
    bool sticks = true;     // whether the shot moves with the target while it lingers

    engine::Vec3 from, des;  // the start and the end of the flight
    float delay = 0;         // the seconds that Play was told to wait

private:
    void OnFrame() override;

    // Move: the shot waits or flies. Delay: the shot has arrived and lingers.
    enum class MyState { None, Move, Delay } myState = MyState::None;
    engine::Ref<ZombieNormalNew> zombie;
    // The object below which the shot waits for its next flight, and the target.
    engine::Ref<engine::SceneObject> cacheParent, desTransform;
    float totalTime = 0;  // seconds of the flight
    float counter = 0;    // seconds since the shot set out, or since its arrival in the state `Delay`
};

}  // namespace Orvale
