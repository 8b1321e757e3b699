#pragma once

#include "engine/core/per_run.h"
#include "engine/scene/component.h"

namespace Orvale {

class PlayerController;

// A drop of blood that flies to the player in a bow and heals him.
class BloodParticle : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(Direction, int, L = 0, R = 1, U = 2)

    void Init(PlayerController& player, Direction direction, double health);

private:
    void OnFrame() override;
    engine::Vec3 PlaceAt(float way) const;
    void Arrive();

    engine::Ref<PlayerController> player;
    engine::Vec3 sourcePosition, desPosition;
    Direction dir = Direction::U;
    double heals = 0;
    float a = 0;  // seconds of its way, which takes `t`
    bool move = true;

    // Of its template
    float t = 2, curvature = 1.5f;
};

}  // namespace Orvale
