#pragma once

#include <array>

#include "engine/scene/component.h"

namespace engine {
class RigidBody;
}

namespace Orvale {

// A charm that hangs from a gun. `anchor` goes with the gun, the unseen body `physic` swings below it, and
// `display` leans like that body, so the charm never lags behind its hook.
class SkinAttachment : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int kFrameOrder = 100;  // after whatever moves the gun

    void Init(engine::SceneObject& firePoint);
    void SetActive(bool active);
    void AddRandomForce();  // at each shot
    bool IsValid() const { return static_cast<bool>(firePoint); }

    engine::Vec3 GetAnchorPos(bool isTF);  // by the mark, else by the offset
    engine::Rotation GetAnchorRot() const;
    void CreateAnchorInGun();
    // For placing a charm by hand: they turn a place in the world into the offsets.
    void FindAnchorOffsetPos(engine::Vec3 anchorPos);
    void FindAnchorOffsetRot(const engine::Rotation& anchorRot);

private:
    void OnLateFrame() override { UpdateTransform(); }
    void UpdateTransform();
    engine::Rotation SideOfGun() const;
    std::array<engine::SceneObject*, 3> Parts() const { return {anchor.Get(), physic.Get(), display.Get()}; }

    engine::Ref<engine::SceneObject> anchor, physic, display;
    engine::Ref<engine::SceneObject> mark;  // its local position is that of the hook, seen from the muzzle
    engine::Vec3 anchorOffsetPosition, anchorOffsetRotation;
    bool isFreeRotation = false;  // leans at once

    struct Pose {
        engine::Vec3 position;
        engine::Rotation turn;
    };
    std::array<Pose, 3> origins;  // of the parts
    engine::Ref<engine::SceneObject> firePoint, anchorInGunTF;
    engine::Ref<engine::RigidBody> body;
    bool isInit = false, isOnHook = false;
};

}  // namespace Orvale
