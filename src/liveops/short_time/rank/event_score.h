#pragma once

#include <functional>

#include "engine/scene/component.h"

class UpdateScoreResponse;

namespace Orvale {

// The player's score in the short-time event is the highest battle that he has won there. The leaderboard
// sorts the players by this score.
struct EventScore {
    using Answer = std::function<void(const UpdateScoreResponse* board)>;

    static int Now();        // the player's current score
    static bool HasBoard();  // whether the current event has a leaderboard
    // Sends the score to the server, which answers with the leaderboard. `then` gets nullptr if there is no
    // network or if the request fails. `then` is not called if the component `asker` is destroyed in the
    // meantime, or if the event has no leaderboard.
    static void Send(engine::Ref<engine::Component> asker, Answer then);
};

}  // namespace Orvale
