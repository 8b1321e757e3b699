#pragma once

#include <cstdint>

#include "engine/scene/component.h"

namespace engine {

// Closes a box of ground to agents while the obstacle is switched on. Switching needs no new mesh, because
// the mesh has separate polygons for the box. These are made when the scene starts, so the box can't move.
class NavigationObstacle final : public Component {
    DESCRIBED(Component)
public:
    bool Blocks() const { return carves && IsActive(); }
    void SetCarves(bool next);       // false opens the box
    static std::uint64_t Changes();  // grows whenever an obstacle is switched

    Vec3 centre, size = Vec3::One();  // the box, in the object's own space

private:
    void OnEnable() override;
    void OnDisable() override;

    bool carves = true;  // whether the active obstacle closes its box
};

}  // namespace engine
