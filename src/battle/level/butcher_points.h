#pragma once

#include <vector>

#include "core/singleton_mono.h"

namespace Orvale {

// Points of which a map has one set: a second one goes.
template <class T>
class MapPoints : public SingletonMono<T> {
public:
    static constexpr bool kMadeOnDemand = false;
    using Point = engine::Ref<engine::SceneObject>;

protected:
    void OnCreate() override {
        if (SingletonMono<T>::instance().Get() != this) this->Object().Destroy();
    }
};

// Where the butcher comes into a map and hides in it.
class ButcherMovement : public MapPoints<ButcherMovement> {
    DESCRIBED(engine::Component)
public:
    std::vector<Point> BeginAppearPos, AppearPos, HidePos, ShowAfterPos;
};

// Where he fights.
class ButcherPositionManager : public MapPoints<ButcherPositionManager> {
    DESCRIBED(engine::Component)
public:
    static constexpr int PlayerPositionIndex = 5;

    bool IsAtPos(engine::Vec3 position, std::size_t attackPoint) const;

    Point AppearPos, DrewBackDir, Target;
    std::vector<Point> GunAttackPos, MovingCheckPoint;
};

}  // namespace Orvale
