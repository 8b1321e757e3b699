#include "zombies/body/shadow_controller.h"

#include "core/global_layers_mask.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(ShadowController, MeshRendererRef, Transforms, Footsteps, offsetY, high, interval, beginScale)

void ShadowController::OnCreate() {
    if (beginScale == Vec3{}) beginScale = Object().LocalScale();
    zombie = Object().GetAbove<ZombieBase>();
    // Nothing uses `Footsteps` later, but the log tells when a skeleton lacks this bone.
    if (Footsteps || !zombie) return;
    Footsteps = zombie->GetBoneTransform("Bip001 Footsteps");
    if (!Footsteps) engine::log::Error(zombie->Name() + " | Bip001 Footsteps NULL");
}

void ShadowController::EnableShadow(bool showShadow) {
    if (MeshRendererRef->IsEnabled() == showShadow) return;
    if (showShadow) counter = 0;  // OnLateFrame looks for the ground at once
    IsShow = showShadow;
    MeshRendererRef->SetEnabled(showShadow);
    LieOnParentsGround();
    Snap();
    OnLateFrame();
}

void ShadowController::ForedUpdateShadow(bool forced) {
    if (forced) counter = 0;
    foredUpdate = forced;
}

void ShadowController::OnLateFrame() {
    if (!zombie || !zombie->IsActing()) return;
    constexpr float kSmoothTime = 0.1f;  // seconds
    const float delta = engine::Time::Delta();
    counter -= delta;
    if (counter <= 0) {
        counter = interval;
        FindGround();
    }
    const Vec3 up =
        SmoothDamp(Object().Up(), desup, currentVelocityup, kSmoothTime, engine::kInfinity, delta);
    const Vec3 position = interval <= 0 || foredUpdate
                              ? desposition
                              : SmoothDamp(Position(), desposition, currentVelocityposition, kSmoothTime,
                                           engine::kInfinity, delta);
    const engine::SceneObject& parent = *Object().Parent();
    Object().SetPlace(position, engine::Rotation::FromTo(parent.Up(), up) * parent.Turn());
}

Vec3 ShadowController::Middle() const {
    if (Transforms.empty()) return Object().Parent()->Position();
    Vec3 sum;
    for (const auto& bone : Transforms) sum += bone->Position();
    return sum / static_cast<float>(Transforms.size());
}

// Sets the place and slope that the shadow moves to, and hides the shadow while the ground is too far below.
void ShadowController::FindGround() {
    constexpr float kNearMesh = 1, kRightBelow = 0.3f;  // metres
    const Vec3 middle = Middle();
    const auto hit = engine::Physics::Raycast(middle + Vec3{0, 0.01f, 0}, -Object().Parent()->Up(), high,
                                              GlobalLayersMask::GroundNavMeshMask);
    IsShow = hit.has_value();
    if (hit) {
        // Enemies walk on the navigation mesh, which can differ a little from the ground that the ray has
        // hit. So the shadow lies on the mesh, if there is a part of it right below the body.
        const auto onMesh =
            engine::Navigation::Nearest(hit->point, kNearMesh, {{}, engine::AreaMask::Named("Humanoid")});
        const bool isBelow = onMesh && (*onMesh - middle).Flat().Length() <= kRightBelow;
        desup = hit->normal;
        desposition = (isBelow ? *onMesh : hit->point) + Vec3{0, offsetY, 0};
    } else {
        LieOnParentsGround();
    }
    if (const Vec3 scale = IsShow ? beginScale : Vec3{}; scale != Object().LocalScale()) {
        Object().SetLocalScale(scale);
        Snap();
    }
}

void ShadowController::LieOnParentsGround() {
    const engine::SceneObject& parent = *Object().Parent();
    desup = parent.Up();
    desposition = Middle();
    desposition.y = parent.Position().y + desup.y * offsetY;
}

// Puts the shadow to its new place at once, without gliding.
void ShadowController::Snap() {
    Object().SetPlace(desposition, Object().Parent()->Turn());
    currentVelocityup = currentVelocityposition = {};
}

}  // namespace Orvale
