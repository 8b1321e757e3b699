#pragma once

#include <utility>
#include <vector>

#include "engine/scene/scene_object.h"
#include "terms/zombie_part.h"

namespace engine {
class Solids;
}

namespace Orvale {

class ZombieBase;

// Shows alike on all bosses where they are open: the dark seams of such a part pulse in gold, and the first
// has a marker. One who can't be hurt has the look "Unhurt" all over.
//
// A seam is a child of the object "Seams" that is named after its part: "RightArmBelow", or "OnHead" where a
// bone has that name too.
class BossLook : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static void LightSeam(engine::Solids& seam, bool isOpen);
    bool IsHere() const;  // scripts wait for these four
    bool IsOpen() const;
    bool IsBeaten() const;
    float Health() const;  // a share

private:
    void OnSceneStart() override;
    void OnLateFrame() override;

    float markerSize = 1;  // 0 for who has a sign of his own

    engine::Ref<ZombieBase> boss;
    std::vector<std::pair<ZombiePart, engine::Ref<engine::Solids>>> seams;
    bool isSafe = false;
};

}  // namespace Orvale
