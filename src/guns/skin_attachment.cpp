#include "guns/skin_attachment.h"

#include "core/pace.h"
#include "engine/physics/rigid_body.h"

namespace Orvale {

using namespace engine;

DESCRIBE(SkinAttachment, anchor, physic, display, mark, anchorOffsetPosition, anchorOffsetRotation,
         isFreeRotation)

void SkinAttachment::Init(SceneObject& muzzle) {
    if (std::exchange(isInit, true)) return;
    firePoint = muzzle;
    body = physic->Get<RigidBody>();
    for (std::size_t i = 0; i < origins.size(); ++i)
        origins[i] = {Parts()[i]->Position(), Parts()[i]->Turn()};
}

void SkinAttachment::SetActive(bool active) {
    if (!physic) return;
    isOnHook = false;
    for (std::size_t i = 0; i < origins.size(); ++i) {
        if (active) Parts()[i]->SetPlace(origins[i].position, origins[i].turn);
        Parts()[i]->SetActive(active);
    }
}

// Pushes the body on in the direction in which it swings already. A body that swings fast is left alone.
void SkinAttachment::AddRandomForce() {
    constexpr float kFast = 0.6f;  // metres a second
    // Newtons at full strength, and the part of them that pushes a body at rest.
    constexpr float kForce = 2000, kShareAtRest = 0.2f;
    const Vec3 velocity = body->Velocity();
    const float speed = velocity.Length();
    if (speed >= kFast) return;
    const Vec3 direction = velocity == Vec3() ? Vec3::Right() : velocity.Flat();
    const bool isSideways = direction.Length() > 1e-5f;
    if (isSideways)
        body->ApplyForce(direction.Normalized() * (std::min(speed + kShareAtRest, 1.0f) * kForce));
}

void SkinAttachment::UpdateTransform() {
    if (!firePoint) return;
    const Vec3 hook = GetAnchorPos(/*isTF=*/true);
    // When the charm is switched on, the anchor jumps to the gun. The body moves by the same distance, so
    // that this jump does not make it swing.
    const bool wasOnHook = std::exchange(isOnHook, true);
    if (!wasOnHook) physic->SetPlace(physic->Position() + hook - anchor->Position(), physic->Turn());
    anchor->SetPlace(hook, GetAnchorRot());
    const Vec3 lean = physic->Angles();
    const Rotation target = Rotation::Euler(lean.x, anchor->Angles().y, lean.z);
    constexpr float kEasing = 0.25f;  // the part of the remaining turn in a sixtieth of a second
    display->SetPlace(hook, isFreeRotation ? target : Lerp(display->Turn(), target, ShareOfFrame(kEasing)));
}

// ---- The hook

Vec3 SkinAttachment::GetAnchorPos(bool isTF) {
    if (!isTF) return firePoint->Position() + firePoint->Turn() * anchorOffsetPosition;
    CreateAnchorInGun();
    return anchorInGunTF->Position();
}

void SkinAttachment::CreateAnchorInGun() {
    if (anchorInGunTF) return;
    anchorInGunTF = SceneObject::Create("anchor " + Object().Name());
    anchorInGunTF->SetParent(firePoint.Get(), SceneObject::Keep::Local);
    anchorInGunTF->SetLocalPosition(mark->LocalPosition());
}

Rotation SkinAttachment::SideOfGun() const { return firePoint->Turn() * Rotation::Euler(0, 90, 0); }
Rotation SkinAttachment::GetAnchorRot() const { return SideOfGun() * Rotation::Euler(anchorOffsetRotation); }

void SkinAttachment::FindAnchorOffsetPos(Vec3 anchorPos) {
    anchorOffsetPosition = firePoint->Turn().Inverse() * (anchorPos - firePoint->Position());
    mark->SetLocalPosition(firePoint->ToLocal(anchorPos));
}

void SkinAttachment::FindAnchorOffsetRot(const Rotation& anchorRot) {
    anchorOffsetRotation = (SideOfGun().Inverse() * anchorRot).EulerAngles();
}

}  // namespace Orvale
