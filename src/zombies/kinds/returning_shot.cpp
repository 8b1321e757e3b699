#include "zombies/kinds/returning_shot.h"

#include "engine/core/time.h"

namespace Orvale {

DESCRIBE(ReturningShot, Speed, subDistance)

void ReturningShot::Play(ZombieNormalNew& shooter, engine::Vec3 start, engine::SceneObject& target) {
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
    counter = 0;
    myState = MyState::Move;
}

float ReturningShot::Aim() {
    des += (des - from).Normalized() * subDistance;
    return Distance(from, des) / Speed;
}

void ReturningShot::OnFrame() {
    constexpr float kSticksFor = 1;
    counter += engine::Time::Delta();
    if (myState == MyState::Move) {
        SetPosition(counter < totalTime ? Lerp(from, des, counter / totalTime) : des);
        if (counter < totalTime) return;
        if (zombie && zombie->IsLiving()) zombie->AttackDone();
        Object().SetParent(desTransform.Get());
        counter = 0;
        myState = MyState::Delay;
    } else if (myState == MyState::Delay && counter >= kSticksFor) {
        myState = MyState::None;
        Object().SetParent(cacheParent.Get());
        Object().SetActive(false);
    }
}

}  // namespace Orvale
