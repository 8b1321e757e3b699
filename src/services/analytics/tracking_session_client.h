#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Counts how often the player plays: who comes back after more than half an hour begins a new session.
// Starting the game does not count, as that may come soon after the last time.
class TrackingSessionClient : public engine::Component {
    DESCRIBED(engine::Component)

    void OnSceneStart() override;
    void OnPause(bool paused) override;
    void NoteOff();
    void CheckTimeOn();
};

}  // namespace Orvale
