#pragma once

#include <functional>

#include "engine/scene/component.h"

class UpdateScoreResponse;

namespace Orvale {

// What the player has reached in the short-time event, by which the leaderboard ranks him: the highest battle
// that he has won there.
struct EventScore {
    using Answer = std::function<void(const UpdateScoreResponse* board)>;

    static int Now();
    static bool HasBoard();  // the current event has one
    // Tells it to the server and asks for the board. `then` hears once, unless the asker has gone: of none
    // without a network or a good answer.
    static void Send(engine::Ref<engine::Component> asker, Answer then);
};

}  // namespace Orvale
