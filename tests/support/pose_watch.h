#pragma once

#include <algorithm>
#include <map>
#include <string>

#include "engine/core/time.h"
#include "zombies/zombie_base.h"

namespace Orvale::test {

// Finds the largest leap of an enemy's limbs: how much farther a limb has moved in one frame than its speed
// before and after explains. Call Look once a frame.
class PoseWatch {
public:
    void Look(const ZombieBase& enemy) {
        for (const auto& part : enemy.listParts) {
            Track& track = tracks[part.Get()];
            // A stone is no limb: the enemy throws it.
            if (!part || !part->Object().IsActive() || part->part == ZombiePart::Stone) {
                track = {};
                continue;
            }
            // This point is beside the middle of the limb, so it also moves when the limb only turns.
            const engine::Vec3 place = part->Position() + part->Turn() * engine::Vec3{0.25f, 0.25f, 0.25f};
            const Step next{track.isKnown ? Distance(place, track.place) : 0, engine::Time::Delta()};
            // The last step is compared with the steps before and after it. Up to twice their speed is no
            // leap.
            if (track.steps >= 2 && track.last.seconds > 0) {
                const float usual = std::max(track.before.Speed(), next.Speed()) * track.last.seconds;
                const float leap = track.last.metres - 2 * usual;
                if (leap > farthest) {
                    farthest = leap;
                    when = engine::Time::Now();
                    which = part->Object().Name();
                }
            }
            track = {place, track.last, next, track.isKnown ? track.steps + 1 : 0, true};
        }
    }

    float farthest = 0;  // metres
    float when = 0;      // the game's time in seconds
    std::string which;   // the name of the limb

private:
    struct Step {
        float metres = 0, seconds = 0;
        float Speed() const { return seconds > 0 ? metres / seconds : 0; }
    };
    // What one limb has done so far.
    struct Track {
        engine::Vec3 place;
        Step before, last;  // the last two steps
        int steps = 0;
        bool isKnown = false;  // whether `place` has a value
    };
    std::map<const void*, Track> tracks;
};

}  // namespace Orvale::test
