#pragma once

#include <optional>

#include "zombies/body/ragdoll_helper.h"

namespace Orvale {

class ZombieNormalNew;

// Lets one of the newer enemies (ZombieNormalNew) get up after he was a ragdoll. His object moves to where
// his body lies and turns in its direction. Then the bones blend into the clip of the animator's state
// "Revive".
class RagdollStandUpHelper final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static RagdollStandUpHelper& Of(ZombieNormalNew& zombie);  // adds the component if he has none

    void Play(ZombieNormalNew& zombie);
    // For an enemy whose object was just moved, for example when a skill sets him down. The body still
    // appears at its old place, and glides to the new one. `from` and `turn` are the old place of the pelvis.
    void Follow(ZombieNormalNew& zombie, engine::Vec3 from, const engine::Rotation& turn);

private:
    void OnLateFrame() override;
    void Begin(float seconds);

    float TimeTransform = 0.5f;  // seconds of the blend in Play
    std::optional<RagdollHelper> blend;
};

}  // namespace Orvale
