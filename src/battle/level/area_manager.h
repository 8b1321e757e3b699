#pragma once

#include <vector>

#include "core/manual_singleton_mono.h"

namespace Orvale {

// A box in the air, in which flying enemies such as bats hover before they attack.
class AttackArea : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Vec3 GetCenterPosition() const { return Position(); }
    engine::Vec3 GetRandomPositionInSide() const;  // a random point inside the box

    engine::Vec3 Size = engine::Vec3::One();  // metres along the three axes; the object is in the middle
};

// The attack areas of the current map, or of the mission if it brings its own.
class AreaManager : public ManualSingletonMono<AreaManager> {
    DESCRIBED(engine::Component)
public:
    // Replaces the areas of the map by those of the mission.
    void Init(std::vector<engine::Ref<AttackArea>> areas) { attackAreas = std::move(areas); }
    // Gives the area itself, not a position. `index` counts from 1. The result is empty if there is no such
    // area.
    static engine::Ref<AttackArea> GetAttackAreaPosWithIndex(int index);

private:
    void OnCreate() override;

    std::vector<engine::Ref<AttackArea>> attackAreas;
};

}  // namespace Orvale
