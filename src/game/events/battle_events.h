#pragma once

#include "engine/core/enum_info.h"

// The course of a battle, posted on DSystem::Events().
namespace Orvale {

struct BattleEvent {
    DESCRIBED_NESTED_ENUM(BattleState, int, Start = 0, Pause = 1, End = 2)
    BattleState BattleStateEvt = BattleState::Start;
};

struct BattleInitEvent {};              // Gameplay has read the tables for the battle that begins
struct OnBattleReadyEvent {};           // nothing posts this event
struct OnAvatarInitCompleteEvent {};    // a player, or a hologram of him, has been set up
struct OnTargetPanelSetupDoneEvent {};  // the HUD has changed to the crosshair of another gun

// The player has beaten the boss, or the last enemy of a battle without a boss. Now the camera flies to the
// body, and 1 to 13 seconds later the victory banner appears. The event is posted once in a battle, and again
// only after FightGoesOnEvent. Raids and hijacks don't post it, as nobody falls there: the raid's boss
// survives, and the hijack's armoured car explodes.
struct LastFallEvent {};

struct GameEndEvent {};      // the battle is over, and the result screen starts
struct OnBattleEndEvent {};  // the result screen clears the battlefield
// The result screen adds the battle to the player's record.
struct ShowResultEvent {
    bool IsWin = false;
};

}  // namespace Orvale
