#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// What the game is doing. Some names are not clear by themselves: LOADING_SENCE is the loading of a battle,
// ACTION_PHRASE the battle itself, and IGM its pause.
DESCRIBED_ENUM(GameState, int, GAME_STATE_NONE = 0, GAME_STATE_SPLASH = 1, GAME_STATE_CHECK_REQUIREMENT = 2,
               GAME_STATE_CHECK_SAVEGAME = 3, GAME_STATE_LOADING_MAP = 4, GAME_STATE_MAP = 5,
               GAME_STATE_LOADING_SENCE = 6, GAME_STATE_ACTION_PHRASE = 8, GAME_STATE_IGM = 9,
               GAME_STATE_DOWNLOAD_CDN = 10)

}  // namespace Orvale
