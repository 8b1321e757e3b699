#pragma once

#include <functional>

#include "engine/render/elsewhere.h"

namespace Orvale {

// A component of the player's camera that flies the player's view to an enemy and back. During the flight the
// player's hands, controls and HUD are gone, and no blow hurts him. The camera's object, with all its
// children, stays where it is. Only the picture is taken from elsewhere.
class ViewFlight final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int kFrameOrder = 50;     // late in the frame, when everything that is shown has moved
    using Seat = engine::Elsewhere::Seat;      // from where the film looks, in which direction and how wide
    static constexpr float kFieldOfView = 45;  // degrees; EntranceFilm and FallFilm use this

    static bool IsAway();  // whether a film shows something else than the player's own view
    static engine::Ref<ViewFlight> Current();  // absent without a battle

    // `where` is called in each frame, as the place to look from can move. With 0 seconds the view is there
    // at once.
    void GoTo(std::function<Seat()> where, float seconds);
    void GoBack(float seconds);

private:
    void OnLateFrame() override;
    void OnDisable() override { Land(); }
    void TakeControls();  // ends aiming and firing, and hides the HUD
    void Land();          // gives the player his own view and the HUD back

    std::function<Seat()> where;  // empty while the player has his own view
    float share = 0;              // from 0 at the player's own place to 1 at `where`
    float speed = 0;              // the change of `share` in a second; below 0 on the way back
};

}  // namespace Orvale
