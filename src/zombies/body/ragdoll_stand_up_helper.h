#pragma once

#include <optional>

#include "zombies/body/ragdoll_helper.h"

namespace Orvale {

class ZombieNormalNew;

// Gets one of the newer enemies up from its ragdoll: its object moves under the body and turns along it, and
// the bones blend into the controller's state "Revive".
class RagdollStandUpHelper final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static RagdollStandUpHelper& Of(ZombieNormalNew& zombie);  // added when it has none

    void Play(ZombieNormalNew& zombie);
    // His object was put elsewhere; his body follows from this place of his pelvis.
    void Follow(ZombieNormalNew& zombie, engine::Vec3 from, const engine::Rotation& turn);

private:
    void OnLateFrame() override;
    void Begin(float seconds);

    float TimeTransform = 0.5f;
    std::optional<RagdollHelper> blend;
};

}  // namespace Orvale
