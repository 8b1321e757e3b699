#include "zombies/cuts/bone_part.h"

#include "effects/object_pool_manager.h"
#include "engine/core/random.h"
#include "engine/core/timer.h"
#include "engine/physics/joint.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/solids.h"
#include "engine/scene/scene_object.h"
#include "loading/bundle_util.h"

namespace Orvale {

using engine::Random, engine::Ref, engine::SceneObject;

DESCRIBE(BonePart, _collider, TimeToDespawn)
DESCRIBE(BoneSkullPart, Eyes)

Ref<SceneObject> TakeXRayObject(const std::string& name, SceneObject& parent) {
    Ref<SceneObject> object = ObjectPoolManager::Instance()->Get(name);
    if (object)
        object->SetParent(&parent);
    else if (const auto original = BundleUtil::LoadGameObjectFromBundle("XRay", name))
        object = original->Clone(&parent);
    else
        return {};
    object->SetName(name);
    object->SetLocalPosition({});
    object->SetLocalTurn({});
    object->SetLocalScale(engine::Vec3::One());
    return object;
}

Ref<BonePart> BonePart::Hang(const std::string& name, SceneObject& bodyPart) {
    const Ref<SceneObject> object = TakeXRayObject(name, bodyPart);
    return object ? object->Get<BonePart>() : nullptr;
}

void BonePart::SetDissolve(float value) {
    for (const auto& solids : Object().GetAllBelow<engine::Solids>(/*withInactive=*/true))
        solids->OwnMaterial().Set("_DissolveThreshold", 1 - value);
}

void BonePart::EnableCollider(bool value) {
    if (_collider) _collider->SetEnabled(value);
}

void BonePart::ForceDissolve() {
    // The engine calls OnDisable only for visible objects. This stump may be invisible already, together with
    // the limb on which it hangs.
    OnDisable();
    ObjectPoolManager::Instance()->Add(Name(), Object());
}

void BonePart::OnEnable() {
    countdown.Begin(TimeToDespawn);
    _isAutoUpdate = false;
}

void BonePart::OnDisable() {
    SetDissolve(1);
    EnableCollider(false);
}

void BonePart::OnFrame() {
    if (!_isAutoUpdate) return;
    const float left = countdown.Advance();
    SetDissolve(left);
    if (left <= 0) ForceDissolve();
}

// ---- The skull

void BoneSkullPart::InitEyes(int eyeType) {
    for (int i = 0; i < std::ssize(Eyes); ++i)
        Eyes[static_cast<std::size_t>(i)]->SetActive(eyeType == 0 || eyeType == i + 1);
}

// In one of five cases both eyes stay, in one an eye is missing, and in three an eye hangs down and falls.
void BoneSkullPart::DropEye() {
    constexpr int kBothStay = 0, kOneIsMissing = 1, kCases = 5;
    constexpr float kShortestHang = 2.5f, kLongestHang = 4, kLies = 3;  // seconds
    InitEyes(/*eyeType=*/0);
    const int fate = Random::Range(0, kCases);
    if (fate == kBothStay) return;
    const Ref<SceneObject> eye = Eyes.at(static_cast<std::size_t>(Random::Range(0, 2)));
    if (fate == kOneIsMissing) return eye->SetActive(false);

    Loosen(*eye, /*isLoose=*/true);
    drop.Dispose();
    const auto fall = [this, eye] {
        eye->Get<engine::Joint>()->SetEnabled(false);
        drop = engine::Timer::After(
            kLies, [eye] { eye->SetActive(false); }, this);
    };
    drop = engine::Timer::After(Random::Range(kShortestHang, kLongestHang), fall, this);
}

void BoneSkullPart::Loosen(SceneObject& eye, bool isLoose) {
    eye.Get<engine::Collider>()->SetEnabled(isLoose);
    eye.Get<engine::RigidBody>()->SetEnabled(isLoose);
    eye.Get<engine::Joint>()->SetEnabled(isLoose);
}

void BoneSkullPart::OnDisable() {
    BonePart::OnDisable();
    drop.Dispose();
    for (const auto& eye : Eyes) {
        if (!eye) continue;  // the skull is being destroyed
        Loosen(*eye, /*isLoose=*/false);
        eye->SetLocalPosition({});
        eye->SetLocalTurn({});
    }
}

}  // namespace Orvale
