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
    Object().SetParent(nullptr);
    SetPosition(from);
    Object().LookAt(des);
    Object().SetActive(true);
    totalTime = Aim();
    delay = wait;
    counter = -wait;
    myState = MyState::Move;
}

void ReturningShot::Recall() {
    if (std::exchange(myState, MyState::None) == MyState::None) return;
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
        if (zombie && zombie->IsLiving()) Arrive(*zombie);
    } else if (myState == MyState::Delay && counter >= lingers) {
        Recall();
    }
}

}  // namespace Orvale
