#pragma once

#include <algorithm>
#include <map>
#include <string>

#include "engine/core/time.h"
#include "zombies/zombie_base.h"

namespace Orvale::test {

// How much farther a part of him has gone within a frame than its speed before and after explains.
class PoseWatch {
public:
    void Look(const ZombieBase& enemy) {
        for (const auto& part : enemy.listParts) {
            Way& way = ways[part.Get()];
            if (!part || !part->Object().IsActive() || part->part == ZombiePart::Stone) {
                way = {};
                continue;
            }
            // A corner of it, so that it is seen to turn.
            const engine::Vec3 place = part->Position() + part->Turn() * engine::Vec3{0.25f, 0.25f, 0.25f};
            const Step next{way.isKnown ? Distance(place, way.place) : 0, engine::Time::Delta()};
            if (way.steps >= 2 && way.last.seconds > 0) {
                const float usual = std::max(way.before.Speed(), next.Speed()) * way.last.seconds;
                if (const float leap = way.last.metres - 2 * usual; leap > farthest)
                    farthest = leap, when = engine::Time::Now(), which = part->Object().Name();
            }
            way = {place, way.last, next, way.isKnown ? way.steps + 1 : 0, true};
        }
    }

    float farthest = 0, when = 0;
    std::string which;

private:
    struct Step {
        float metres = 0, seconds = 0;
        float Speed() const { return seconds > 0 ? metres / seconds : 0; }
    };
    struct Way {
        engine::Vec3 place;
        Step before, last;
        int steps = 0;
        bool isKnown = false;
    };
    std::map<const void*, Way> ways;
};

}  // namespace Orvale::test
