#pragma once

#include <functional>

#include "engine/render/elsewhere.h"

namespace Orvale {

// On the player's camera: flies his view to somebody and back. Meanwhile he has no hands, no controls and no
// HUD, and no blow counts. His eye itself stays where it is, with all that hangs on it.
class ViewFlight final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int kFrameOrder = 50;  // after all that it looks at has moved
    using Seat = engine::Elsewhere::Seat;
    static constexpr float kFieldOfView = 45;  // degrees, of EntranceFilm and FallFilm

    static bool IsAway();
    static engine::Ref<ViewFlight> Current();  // absent without a battle

    void GoTo(std::function<Seat()> where, float seconds);  // 0: at once
    void GoBack(float seconds);

private:
    void OnLateFrame() override;
    void OnDisable() override { Land(); }
    void TakeControls();
    void Land();

    std::function<Seat()> where;  // none: he is at home
    float share = 0, speed = 0;   // of the way, and that in a second; below 0 on the way back
};

}  // namespace Orvale
