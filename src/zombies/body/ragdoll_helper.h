#pragma once

#include <vector>

#include "engine/scene/scene_object.h"

namespace Orvale {

// Blends a figure from the pose in which it lay into the one that its clips give it.
class RagdollHelper {
public:
    explicit RagdollHelper(engine::SceneObject& rootBone) { Collect(rootBone); }  // with all that is below it

    void Setup();       // the blend begins now, from the bones as they are to those that the clips give
    void LateUpdate();  // in each frame, after the clips have posed them
    void Rest();        // the bones stand as they did when this was made
    bool IsPlaying() const { return isPlaying; }

    float ragdollToMecanimBlendTime = 0.5f;

private:
    struct BodyPart {
        engine::Ref<engine::SceneObject> transform;
        engine::Vec3 restPosition, restScale;
        engine::Rotation restRotation;
        engine::Vec3 storedPosition = {}, posedPosition = {}, shownPosition = {};
        engine::Rotation storedRotation = {}, posedRotation = {}, shownRotation = {};
    };
    void Collect(engine::SceneObject& bone);

    std::vector<BodyPart> bodyParts;
    float ragdollingEndTime = 0;
    bool isPlaying = false;
};

}  // namespace Orvale
