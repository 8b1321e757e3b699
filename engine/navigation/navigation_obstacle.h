#pragma once

#include <cstdint>

#include "engine/scene/component.h"

namespace engine {

// A box of ground that is closed to agents while this is on. Switching it needs no new bake: the mesh is cut
// along it beforehand, where it stands when the scene starts. It does not move.
class NavigationObstacle final : public Component {
    DESCRIBED(Component)
public:
    bool Blocks() const { return carves && IsActive(); }
    void SetCarves(bool next);
    static std::uint64_t Changes();  // grows whenever one is switched

    Vec3 centre, size = Vec3::One();

private:
    void OnEnable() override;
    void OnDisable() override;

    bool carves = true;
};

}  // namespace engine
