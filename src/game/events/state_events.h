#pragma once

#include "terms/core_game_state.h"
#include "terms/game_state.h"

namespace Orvale {

// ---- On DSystem::Events()

struct LoadingEvent {};  // a battle's scene has been loaded

// Posted after the change.
struct GameStateChangeEvent {
    GameState CurrentState{};  // the state that the game has just left
    GameState NextState{};     // the state that the game is in now
};

// ---- On GameDirector::Events()

// Posted after the change. CoreGameState is a shorter list of states, which screens use.
struct CoreGameStateEvent {
    CoreGameState State{};
    CoreGameState PreviousState{};
};

}  // namespace Orvale
