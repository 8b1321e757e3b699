#pragma once

#include "engine/core/per_run.h"
#include "engine/scene/component.h"

namespace Orvale {

class PlayerController;

// A drop of blood that flies to the player in an arc and heals him.
class BloodParticle : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Where the arc bends: L and R to opposite sides, U upwards.
    DESCRIBED_NESTED_ENUM(Direction, int, L = 0, R = 1, U = 2)

    // `health` is what the player gets.
    void Init(PlayerController& player, Direction direction, double health);

private:
    void OnFrame() override;
    engine::Vec3 PlaceAt(float share) const;  // on the arc, from 0 for its start to 1 for its end
    void Arrive();

    engine::Ref<PlayerController> player;
    engine::Vec3 sourcePosition, desPosition;  // the start and the end of the arc
    Direction dir = Direction::U;
    double heals = 0;  // the health that the player gets
    float a = 0;       // seconds since the start of the flight
    bool move = true;  // false after the drop has reached the player

    // ---- Set in the template
    float t = 2;             // seconds of the flight
    float curvature = 1.5f;  // metres from a straight line to the middle of the arc
};

}  // namespace Orvale
