#include "zombies/kinds/returning_shot.h"

#include "engine/core/time.h"

namespace Orvale {

DESCRIBE(ReturningShot, Speed, subDistance, lingers, sticks)

void ReturningShot::Play(ZombieNormalNew& shooter, engine::Vec3 start, engine::SceneObject& target,
                         float wait) {
    if (!cacheParent) cacheParent = Object().Parent();
    zombie = shooter;
    desTransform = target;
    from = start;
    des = target.Position();
    Object().SetParent(nullptr);  // in flight, the shot doesn't move with the shooter
    SetPosition(from);
    Object().LookAt(des);
    Object().SetActive(true);
    totalTime = Aim();
    delay = wait;
    counter = -wait;  // below 0 the shot waits at its start
    myState = MyState::Move;
}

void ReturningShot::Recall() {
    const bool wasPlaying = IsPlaying();
    myState = MyState::None;
    if (!wasPlaying) return;
    Object().SetParent(cacheParent.Get());
    Object().SetActive(false);
}

float ReturningShot::Aim() {
    des += (des - from).Normalized() * subDistance;
    return Distance(from, des) / Speed;
}

void ReturningShot::OnFrame() {
    counter += engine::Time::Delta();
    if (myState == MyState::Move) {
        SetPosition(counter < totalTime ? Lerp(from, des, engine::Clamp01(counter / totalTime)) : des);
        if (counter < totalTime) return;
        if (sticks) Object().SetParent(desTransform.Get());
        counter = 0;
        myState = MyState::Delay;
        if (zombie && zombie->IsLiving()) Arrive(*zombie);  // the shot of a dead enemy hurts nobody
    } else if (myState == MyState::Delay && counter >= lingers) {
        Recall();
    }
}

}  // namespace Orvale
