#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "engine/core/referable.h"
#include "engine/math/vector.h"

namespace engine {
class Camera;
}

namespace Orvale {
class ZombieBase;
}

namespace Orvale::test {

// Holds what a player sees of enemies and their bodies against the frames before: nobody leaps by a metre or
// more, is there all at once or is gone all at once. Looks once a frame, also at films.
class LeapWatch {
public:
    void Look();
    const std::vector<std::string>& Found() const { return found; }

private:
    using Bones = std::vector<engine::Vec3>;
    struct Figure {
        engine::Ref<ZombieBase> whose;
        float shown = 0;           // from 0, dissolved, to 1, whole
        std::array<Bones, 4> was;  // in the last frames, the newest first
    };

    bool IsInSight(engine::Vec3 point) const;
    bool IsInSight(const Bones& bones) const;
    void Follow(Figure& figure, float shown, Bones bones);
    void FindLeap(const Figure& figure);
    void Tell(const Figure& figure, const std::string& what, engine::Vec3 where);

    engine::Ref<engine::Camera> eye;
    engine::Vec3 from;    // where it looks from
    bool hasCut = false;  // to another camera, which hides who comes and goes with it
    std::map<std::uint64_t, Figure> figures;
    std::vector<std::string> found;
};

}  // namespace Orvale::test
