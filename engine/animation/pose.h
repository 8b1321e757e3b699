#pragma once

#include <vector>

#include "engine/math/rotation.h"

namespace engine {

// How a bone stands in relation to its place at rest.
struct BonePose {
    Rotation turn;
    Vec3 move;
    Vec3 scale = Vec3::One();
    float share = 0;  // 0 if no clip moves the bone, 1 if a clip does, and between them during a fade

    // Goes a part of the way, from 0 to 1, to another pose. `share` is not mixed: where it matters, the
    // caller sets it afterwards.
    void Approach(const BonePose& to, float part) {
        if (part >= 1) {
            *this = to;
        } else if (part > 0) {
            turn = Lerp(turn, to.turn, part);
            move = Lerp(move, to.move, part);
            scale = Lerp(scale, to.scale, part);
        }
    }
};

// One BonePose for each bone of a rig, in the same order.
using Pose = std::vector<BonePose>;

// Goes a part of the way, from 0 to 1, to another pose. If only one of the two poses moves a bone, the bone
// stands as in that pose, and only its share changes.
inline void Mix(Pose& pose, const Pose& to, float part) {
    for (std::size_t i = 0; i < pose.size(); ++i) {
        const float share = pose[i].share * (1 - part) + to[i].share * part;
        if (share > 0) pose[i].Approach(to[i], to[i].share * part / share);
        pose[i].share = share;
    }
}

}  // namespace engine
