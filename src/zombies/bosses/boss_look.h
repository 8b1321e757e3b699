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

// Shows where a boss can be hurt, in the same way for all bosses. Each weak point has seams: dark thin shapes
// that pulse in gold while the weak point is open. A marker shows the first open weak point. While nothing
// can hurt the boss, his whole body has the look "Unhurt".
//
// The seams are children of the object "Seams". Each has the name of its ZombiePart, for example
// "RightArmBelow". If a bone has the same name, the seam's name begins with "On": "OnHead".
class BossLook : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static void LightSeam(engine::Solids& seam, bool isOpen);

    // Tours and tests can wait for these values of a boss.
    bool IsHere() const;    // whether the boss is in the battle
    bool IsOpen() const;    // whether the boss has an open weak point
    bool IsBeaten() const;  // whether the boss is dead
    float Health() const;   // from 1 down to 0; see BossFrame::HealthShare

private:
    void OnSceneStart() override;
    void OnLateFrame() override;

    float markerSize = 1;  // 0 hides the marker, for bosses who have a sign of their own

    engine::Ref<ZombieBase> boss;
    std::vector<std::pair<ZombiePart, engine::Ref<engine::Solids>>> seams;
    bool isSafe = false;  // whether nothing can hurt the boss at the moment
};

}  // namespace Orvale
