#pragma once

#include <array>

#include "engine/scene/component.h"

namespace engine {
class RigidBody;
}

namespace Orvale {

// A charm that hangs from a gun by a hook. It has three parts: `anchor` moves with the hook, the invisible
// body `physic` swings below `anchor`, and the player sees `display`. `display` is always at the hook and
// only leans like the body, so the charm never lags behind the gun.
class SkinAttachment : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int kFrameOrder = 100;  // late, so that the gun has already moved in this frame

    void Init(engine::SceneObject& firePoint);
    void SetActive(bool active);
    void AddRandomForce();  // makes the charm swing after a shot; in spite of the name, nothing is random
    bool IsValid() const { return static_cast<bool>(firePoint); }  // whether the charm hangs from a gun

    // The hook's place in the world. With `isTF` the place comes from `mark`, else from
    // `anchorOffsetPosition`.
    engine::Vec3 GetAnchorPos(bool isTF);
    engine::Rotation GetAnchorRot() const;
    void CreateAnchorInGun();  // makes the hook, unless the gun has it already
    // The game does not call the next two functions. They help developers to place a charm by hand, and turn
    // a place in the world into the offsets below.
    void FindAnchorOffsetPos(engine::Vec3 anchorPos);
    void FindAnchorOffsetRot(const engine::Rotation& anchorRot);

private:
    void OnLateFrame() override { UpdateTransform(); }
    void UpdateTransform();
    engine::Rotation SideOfGun() const;  // the muzzle's rotation, turned by 90 degrees to the side
    std::array<engine::SceneObject*, 3> Parts() const { return {anchor.Get(), physic.Get(), display.Get()}; }

    engine::Ref<engine::SceneObject> anchor, physic, display;
    engine::Ref<engine::SceneObject> mark;  // the mark's local position is the hook's, relative to the muzzle
    engine::Vec3 anchorOffsetPosition;      // from the muzzle to the hook, along the muzzle's axes
    engine::Vec3 anchorOffsetRotation;      // degrees from SideOfGun() to the hook
    bool isFreeRotation = false;            // whether `display` takes the body's lean at once, without easing

    struct Pose {
        engine::Vec3 position;
        engine::Rotation turn;
    };
    std::array<Pose, 3> origins;                     // where Parts() were before the charm was on a gun
    engine::Ref<engine::SceneObject> firePoint;      // the gun's muzzle
    engine::Ref<engine::SceneObject> anchorInGunTF;  // the hook, a child of the muzzle
    engine::Ref<engine::RigidBody> body;             // of `physic`
    bool isInit = false;
    bool isOnHook = false;  // whether the charm has been moved to the gun since it was switched on
};

}  // namespace Orvale
