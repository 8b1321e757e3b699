#pragma once

#include <vector>

#include "engine/physics/rigid_body.h"

namespace engine {

// Lets an animated figure fall as a limp body. The limbs are the bones whose RigidBody is disabled when the
// figure is created.
// Colliders on and below a bone give the limb its form. Joints hold the limbs together.
class Ragdoll final : public Component {
    DESCRIBED(Component)
public:
    void GoLimp();  // the animation stops, and the limbs go on at the speed that the figure had
    // Puts the limbs back to where they were before GoLimp, and lets the animation go on. This also happens
    // when the figure is switched off, so that a pool never hands out a limp figure.
    void Recover();
    bool IsLimp() const { return limp; }

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnLateFrame() override;
    void OnDisable() override { Recover(); }

    struct Limb {
        Ref<RigidBody> body;
        // The place of the bone before GoLimp, in the space of its parent.
        Vec3 position;
        Rotation turn;
    };
    std::vector<Limb> limbs;
    bool limp = false;
    Vec3 lastPosition;  // where the figure was in the last frame
    Vec3 velocity;      // the speed of the figure, in metres a second
};

}  // namespace engine
