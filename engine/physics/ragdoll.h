#pragma once

#include <vector>

#include "engine/physics/rigid_body.h"

namespace engine {

// Lets an animated figure fall as a loose body. Its limbs are the bones that have a RigidBody which is
// switched off; colliders on and below them give them their forms, joints hold them together.
class Ragdoll final : public Component {
    DESCRIBED(Component)
public:
    void GoLimp();  // its limbs go on at the speed that the figure had
    // Stands again as it did before, and its animation goes on. Happens by itself when the figure is
    // switched off, so that a pool hands it out whole.
    void Recover();
    bool IsLimp() const { return limp; }

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnLateFrame() override;
    void OnDisable() override { Recover(); }

    struct Limb {
        Ref<RigidBody> body;
        Vec3 position;  // as they stood before
        Rotation turn;
    };
    std::vector<Limb> limbs;
    bool limp = false;
    Vec3 lastPosition, speed;
};

}  // namespace engine
