#pragma once

#include <vector>

#include "engine/math/rotation.h"

namespace engine {

// How a bone stands, seen from its place at rest.
struct BonePose {
    Rotation turn;
    Vec3 move;
    Vec3 scale = Vec3::One();
    float share = 0;  // how much of it there is; 0 for a bone that the clip leaves alone

    void Approach(const BonePose& to, float way) {
        if (way >= 1) {
            *this = to;
        } else if (way > 0) {
            turn = Lerp(turn, to.turn, way);
            move = Lerp(move, to.move, way);
            scale = Lerp(scale, to.scale, way);
        }
    }
};

// One for each bone of a rig, in its order.
using Pose = std::vector<BonePose>;

// Goes `way` (0 to 1) from a pose to another. A bone that only one of them moves stands as in that one and
// fades.
inline void Mix(Pose& pose, const Pose& to, float way) {
    for (std::size_t i = 0; i < pose.size(); ++i) {
        const float share = pose[i].share * (1 - way) + to[i].share * way;
        if (share > 0) pose[i].Approach(to[i], to[i].share * way / share);
        pose[i].share = share;
    }
}

}  // namespace engine
