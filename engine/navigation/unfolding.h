#pragma once

#include <vector>

#include "engine/math/rotation.h"
#include "engine/navigation/ground.h"

namespace engine {

// Recast and Detour know only ground that faces up. So walls and ceilings are laid flat, in a row behind the
// real ground, and are baked and walked there. This leads from places on the mesh to those in the world, and
// back.
class Unfolding {
public:
    struct Wall {
        Vec3 centre;
        Rotation turn;
        Vec2 size;
        Vec3 flatCentre = {};

        Vec3 ToFlat(Vec3 point) const;  // the nearest place of this wall
    };

    Unfolding() = default;
    // Adds the walls' solids to those of the ground.
    Unfolding(std::vector<Wall> walls, const AgentType& type, std::vector<GroundSolid>& solids);

    const std::vector<Wall>& Walls() const { return walls; }
    Vec3 ToWorld(Vec3 flat) const;
    // Lays a point of the world flat, onto the wall that `flat` is on. On the real ground it stays as it is.
    Vec3 ToFlatAt(Vec3 flat, Vec3 point) const;
    Rotation TurnAt(Vec3 flat) const;  // of directions there

private:
    const Wall* WallAt(Vec3 flat) const;

    std::vector<Wall> walls;
    float groundEndsAt = kInfinity;  // in z
};

}  // namespace engine
