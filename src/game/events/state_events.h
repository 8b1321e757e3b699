#pragma once

#include "terms/core_game_state.h"
#include "terms/game_state.h"

namespace Orvale {

// ---- On DSystem::Events()

struct LoadingEvent {};  // a battle's scene has been loaded

struct GameStateChangeEvent {
    GameState CurrentState{};  // that is left
    GameState NextState{};
};

// ---- On GameDirector::Events()

struct CoreGameStateEvent {
    CoreGameState State{};
    CoreGameState PreviousState{};
};

}  // namespace Orvale
