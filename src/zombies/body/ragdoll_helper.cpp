#include "zombies/body/ragdoll_helper.h"

#include "engine/core/time.h"

namespace Orvale {

void RagdollHelper::Collect(engine::SceneObject& bone) {
    if (!bone.IsActiveSelf()) return;
    bodyParts.push_back({&bone});
    for (engine::SceneObject* child : bone.Children()) Collect(*child);
}

void RagdollHelper::Setup() {
    isPlaying = true;
    ragdollingEndTime = engine::Time::Now();
    std::erase_if(bodyParts, [](const BodyPart& part) { return !part.transform; });
    for (BodyPart& part : bodyParts) {
        part.storedPosition = part.transform->LocalPosition();
        part.storedRotation = part.transform->LocalTurn();
    }
}

void RagdollHelper::LateUpdate() {
    if (!isPlaying) return;
    const float lying = engine::Clamp01(1 - (engine::Time::Now() - ragdollingEndTime) / ragdollToMecanimBlendTime);
    for (const auto& [bone, position, turn] : bodyParts) {
        if (!bone) continue;
        bone->SetLocalPosition(Lerp(bone->LocalPosition(), position, lying));
        bone->SetLocalTurn(Slerp(bone->LocalTurn(), turn, lying));
    }
    isPlaying = lying > 0;
}

}  // namespace Orvale
