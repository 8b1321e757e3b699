#pragma once

#include <vector>

#include "engine/scene/scene_object.h"

namespace Orvale {

// Lets an enemy get up smoothly after a ragdoll: blends his bones from the pose in which he lay to the pose
// of the clip that plays now.
class RagdollHelper {
public:
    // Takes the bone and all active bones below it.
    explicit RagdollHelper(engine::SceneObject& rootBone) { Collect(rootBone); }

    void Setup();       // begins the blend; the bones must still lie
    void LateUpdate();  // must be called in each frame, after the clips have posed the bones
    void Rest();        // puts the bones back to where they were when this object was made
    bool IsPlaying() const { return isPlaying; }

    float ragdollToMecanimBlendTime = 0.5f;  // seconds that the blend takes

private:
    // A bone with its local places: `rest` when this object was made, `stored` when the blend began, `posed`
    // as the clip wants it, and `shown` as the last frame showed it.
    struct BodyPart {
        engine::Ref<engine::SceneObject> transform;
        engine::Vec3 restPosition, restScale;
        engine::Rotation restRotation;
        engine::Vec3 storedPosition = {}, posedPosition = {}, shownPosition = {};
        engine::Rotation storedRotation = {}, posedRotation = {}, shownRotation = {};
    };
    void Collect(engine::SceneObject& bone);

    std::vector<BodyPart> bodyParts;
    float ragdollingEndTime = 0;  // when the blend began
    bool isPlaying = false;
};

}  // namespace Orvale
