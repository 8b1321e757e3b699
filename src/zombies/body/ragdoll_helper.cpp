#include "zombies/body/ragdoll_helper.h"

#include "engine/core/time.h"

namespace Orvale {

void RagdollHelper::Collect(engine::SceneObject& bone) {
    if (!bone.IsActiveSelf()) return;
    bodyParts.push_back({&bone, bone.LocalPosition(), bone.LocalScale(), bone.LocalTurn()});
    for (engine::SceneObject* child : bone.Children()) Collect(*child);
}

void RagdollHelper::Rest() {
    for (const BodyPart& part : bodyParts) {
        if (!part.transform) continue;
        part.transform->SetLocalPosition(part.restPosition);
        part.transform->SetLocalTurn(part.restRotation);
        part.transform->SetLocalScale(part.restScale);
    }
}

void RagdollHelper::Setup() {
    isPlaying = true;
    ragdollingEndTime = engine::Time::Now();
    std::erase_if(bodyParts, [](const BodyPart& part) { return !part.transform; });
    for (BodyPart& part : bodyParts) {
        part.storedPosition = part.shownPosition = part.transform->LocalPosition();
        part.storedRotation = part.shownRotation = part.transform->LocalTurn().Normalized();
        part.posedPosition = part.restPosition;
        part.posedRotation = part.restRotation;
    }
}

void RagdollHelper::LateUpdate() {
    if (!isPlaying) return;
    // How much of the lying pose is still shown: 1 at first, 0 at the end of the blend.
    const float lying =
        engine::Clamp01(1 - (engine::Time::Now() - ragdollingEndTime) / ragdollToMecanimBlendTime);
    for (BodyPart& part : bodyParts) {
        const auto& bone = part.transform;
        if (!bone) continue;
        // If a bone has moved since the last frame, a clip has posed it. If not, no clip moves this bone, and
        // `posed` keeps its value as the goal of the blend.
        if (bone->LocalPosition() != part.shownPosition) part.posedPosition = bone->LocalPosition();
        if (bone->LocalTurn().Normalized() != part.shownRotation) part.posedRotation = bone->LocalTurn();
        bone->SetLocalPosition(Lerp(part.posedPosition, part.storedPosition, lying));
        bone->SetLocalTurn(Slerp(part.posedRotation, part.storedRotation, lying));
        part.shownPosition = bone->LocalPosition();
        part.shownRotation = bone->LocalTurn().Normalized();
    }
    isPlaying = lying > 0;
}

}  // namespace Orvale
