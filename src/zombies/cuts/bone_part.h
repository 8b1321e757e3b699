#pragma once

#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/physics/collider.h"
#include "engine/scene/component.h"
#include "zombies/cuts/despawn_countdown.h"

namespace Orvale {

// The bone that shows at a wound. It hangs on the body part, and is parked under its object's name.
class BonePart : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // A parked one, or a new one from the bundle; absent when that has none of this name.
    static engine::Ref<BonePart> Hang(const std::string& name, engine::SceneObject& bodyPart);

    void SetDissolve(float value);  // 1: whole
    void EnableCollider(bool value);
    void SetAutoUpdate(bool isAutoUpdate) { _isAutoUpdate = isAutoUpdate; }  // it dissolves by itself
    void ForceDissolve();                                                    // at once

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnFrame() override;

    engine::Ref<engine::Collider> _collider;
    float TimeToDespawn = 2;
    DespawnCountdown countdown;
    bool _isAutoUpdate = false;
};

// A skull, from which an eye may dangle and drop.
class BoneSkullPart : public BonePart {
    DESCRIBED(BonePart)
public:
    void InitEyes(int eyeType);  // 0: all; from 1: that one; else none
    void DropEye();

private:
    void OnDisable() override;
    static void Loosen(engine::SceneObject& eye, bool isLoose);

    std::vector<engine::Ref<engine::SceneObject>> Eyes;  // each below the place where it rests
    engine::Subscription drop;
};

// Takes an object that is parked under this name, or makes one from the bundle "XRay", and puts it below
// `parent`.
engine::Ref<engine::SceneObject> TakeXRayObject(const std::string& name, engine::SceneObject& parent);

}  // namespace Orvale
