#pragma once

#include <vector>

#include "core/singleton_mono.h"

namespace Orvale {

// The base of point sets of which a map has only one. If a scene has a second set, that set destroys itself.
template <class T>
class MapPoints : public SingletonMono<T> {
public:
    static constexpr bool kMadeOnDemand = false;  // on a map without such points, instance() is empty
    using Point = engine::Ref<engine::SceneObject>;

protected:
    void OnCreate() override {
        if (SingletonMono<T>::instance().Get() != this) this->Object().Destroy();
    }
};

// Where the boss "butcher" comes into a map, where he hides, and where he comes out again.
class ButcherMovement : public MapPoints<ButcherMovement> {
    DESCRIBED(engine::Component)
public:
    // He lands at the first of AppearPos, jumps into the holes at HidePos, and comes out at the nearest of
    // ShowAfterPos. BeginAppearPos is not used.
    std::vector<Point> BeginAppearPos, AppearPos, HidePos, ShowAfterPos;
};

// Meant for the places where the butcher fights. Neither the maps nor the butcher use this class yet.
class ButcherPositionManager : public MapPoints<ButcherPositionManager> {
    DESCRIBED(engine::Component)
public:
    static constexpr int PlayerPositionIndex = 5;

    bool IsAtPos(engine::Vec3 position, std::size_t attackPoint) const;  // `attackPoint` is from GunAttackPos

    Point AppearPos, DrewBackDir, Target;
    std::vector<Point> GunAttackPos, MovingCheckPoint;
};

}  // namespace Orvale
