#pragma once

#include "engine/core/enum_info.h"

// The course of a battle, told on DSystem::Events().
namespace Orvale {

struct BattleEvent {
    DESCRIBED_NESTED_ENUM(BattleState, int, Start = 0, Pause = 1, End = 2)
    BattleState BattleStateEvt = BattleState::Start;
};

struct BattleInitEvent {};  // Gameplay has read the tables of its battle
struct OnBattleReadyEvent {};
struct OnAvatarInitCompleteEvent {};
struct OnTargetPanelSetupDoneEvent {};

// The player has beaten the last one, a boss or whoever fell last, and the view sets out to him: once in a
// battle, 1 to 13 seconds before the banner. Not in raids and hijacks, where nobody falls.
struct LastFallEvent {};

struct GameEndEvent {};      // the result screen comes up
struct OnBattleEndEvent {};  // it has booked the battle
struct ShowResultEvent {
    bool IsWin = false;
};

}  // namespace Orvale
