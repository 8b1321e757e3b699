#pragma once

#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/physics/collider.h"
#include "engine/scene/component.h"
#include "zombies/cuts/despawn_countdown.h"

namespace Orvale {

// A stump: the bone that becomes visible where a part of the body was cut off. It hangs on the bone of that
// part, and returns to the ObjectPoolManager when the body is whole again.
class BonePart : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Hangs the stump of this name on the part. Null if the bundle "XRay" has no such stump.
    static engine::Ref<BonePart> Hang(const std::string& name, engine::SceneObject& bodyPart);

    void SetDissolve(float value);    // from 1, whole, to 0, invisible
    void EnableCollider(bool value);  // lets the stump lie on the ground
    // Lets the stump dissolve by itself after `TimeToDespawn`. Nothing calls this at present, so all stumps
    // dissolve together with the body.
    void SetAutoUpdate(bool isAutoUpdate) { _isAutoUpdate = isAutoUpdate; }
    void ForceDissolve();  // in spite of its name, takes the stump away at once, without dissolving

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnFrame() override;

    engine::Ref<engine::Collider> _collider;  // off, except for the ribs of a body that has burst
    float TimeToDespawn = 2;                  // seconds
    DespawnCountdown countdown;
    bool _isAutoUpdate = false;
};

// The stump of a head whose crown was cut off: a skull, from which an eye can hang and fall.
class BoneSkullPart : public BonePart {
    DESCRIBED(BonePart)
public:
    // With an `eyeType` of 0 both eyes are visible, with 1 or 2 only the first or the second, with -1 none.
    void InitEyes(int eyeType);
    void DropEye();  // gives the eyes one of three random fates, when the jaw is cut off, too

private:
    void OnDisable() override;
    static void Loosen(engine::SceneObject& eye, bool isLoose);  // a loose eye hangs on its joint

    // Each eye is the child of an object at the eye's place in the skull.
    std::vector<engine::Ref<engine::SceneObject>> Eyes;
    engine::Subscription drop;  // the timer after which a loose eye falls, or disappears
};

// Puts the object of this name below `parent`. The object comes from the ObjectPoolManager or, if there is
// none, from the bundle "XRay". Null if this bundle has none either.
engine::Ref<engine::SceneObject> TakeXRayObject(const std::string& name, engine::SceneObject& parent);

}  // namespace Orvale
