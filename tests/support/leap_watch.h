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

// Finds enemies and dead bodies that jump in the picture by a metre or more, appear from one frame to the
// next, or vanish from one frame to the next. Call Look once a frame, also during films such as the kill-cam.
class LeapWatch {
public:
    void Look();
    const std::vector<std::string>& Found() const { return found; }  // a sentence for each fault

private:
    using Bones = std::vector<engine::Vec3>;
    struct Figure {
        engine::Ref<ZombieBase> enemy;
        float shown = 0;            // how much of the body shows, from 0 (dissolved) to 1 (whole)
        std::array<Bones, 4> last;  // where the bones were in the last four frames, the newest first
    };

    bool IsInSight(engine::Vec3 point) const;
    bool IsInSight(const Bones& bones) const;  // whether the player sees more than half of the bones
    // Compares an enemy with how he was in the last frames.
    void Follow(Figure& figure, float shown, Bones bones);
    void FindLeap(const Figure& figure);
    // Adds a sentence to `found`.
    void Tell(const Figure& figure, const std::string& what, engine::Vec3 where);

    engine::Ref<engine::Camera> eye;  // the camera whose picture the player sees
    engine::Vec3 from;                // where this camera stands
    // Whether another camera took over in this frame. Enemies may then appear and vanish.
    bool hasCut = false;
    std::map<std::uint64_t, Figure> figures;  // by the id of ZombieBase
    std::vector<std::string> found;
};

}  // namespace Orvale::test
