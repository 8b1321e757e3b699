#pragma once

#include <vector>

#include "engine/math/rotation.h"
#include "engine/navigation/ground.h"

namespace engine {

// Lets agents walk on walls and ceilings, although Recast and Detour only know ground that faces up. The
// navigation mesh contains each wall as a flat piece of ground. These pieces lie in a row behind the real
// ground. This class converts places on the mesh, called `flat`, to places in the world, and back. On the
// real ground both are the same.
class Unfolding {
public:
    struct Wall {
        Vec3 centre;           // in the world
        Rotation turn;         // turns directions on the mesh into those of the world
        Vec2 size;             // metres along the x and z axes of the flat piece
        Vec3 flatCentre = {};  // the wall's centre on the mesh

        Vec3 ToFlat(Vec3 point) const;  // the place on this wall that is nearest to a point of the world
    };

    Unfolding() = default;
    // Chooses a flat place for each wall, and adds it to the solids of which the mesh is made.
    Unfolding(std::vector<Wall> walls, const AgentType& type, std::vector<GroundSolid>& solids);

    const std::vector<Wall>& Walls() const { return walls; }
    Vec3 ToWorld(Vec3 flat) const;
    // Converts a point of the world to a place on the wall, or on the ground, on which `flat` lies.
    Vec3 ToFlatAt(Vec3 flat, Vec3 point) const;
    Rotation TurnAt(Vec3 flat) const;  // turns directions on the mesh at `flat` into those of the world

private:
    const Wall* WallAt(Vec3 flat) const;  // null for the real ground

    std::vector<Wall> walls;
    float groundEndsAt = kInfinity;  // places with a larger z are on walls
};

}  // namespace engine
