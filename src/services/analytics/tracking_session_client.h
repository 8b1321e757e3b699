#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Counts the player's sessions for analytics. A new session begins when the player comes back to the game
// after he has left it in the background for more than half an hour. A new start of the game doesn't count as
// a session.
class TrackingSessionClient : public engine::Component {
    DESCRIBED(engine::Component)

    void OnSceneStart() override;
    void OnPause(bool paused) override;
    void NoteOff();      // stores the time at which the player leaves the game
    void CheckTimeOn();  // begins a new session if he was away for long enough
};

}  // namespace Orvale
