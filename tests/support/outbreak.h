#pragma once

#include <string>
#include <string_view>

#include "liveops/short_time/event_short_time_controller.h"
#include "tests/support/real_game.h"

namespace Orvale::test {

// The Outbreak is an event of a few days with missions and a map of its own, which the code calls short-time
// event. The event comes in several forms, one after the other. This function gives the entries of the
// settings store with which a test begins during form 1, 2 (three days later) or 3 (six days later).
// `entries` are further entries, as JSON.
std::string OutbreakForm(int form, std::string_view entries = "{}");

// Waits until the event is in this state. In InNormalSpaceEvent the event runs, and the player is in the
// normal game.
void WaitForOutbreak(RealGame& game, EventShortTimeController::MyState state);
void EnterOutbreak(RealGame& game);  // goes from the normal map to the event's map, and closes its greeting
void StartOutbreakBattle(RealGame& game);  // starts the next battle of the event's map
void LeaveOutbreak(RealGame& game);        // goes from the event's map back to the normal one
void CollectOutbreak(RealGame& game);  // after the event's end, collects all its rewards on the normal map
void OpenOwedBoxes(RealGame& game);    // opens the boxes that the player has won, card by card

// A game during the Outbreak. It begins on the normal map.
struct OutbreakGame : RealGame {
    using State = EventShortTimeController::MyState;

    explicit OutbreakGame(int form = 1, std::string_view entries = "{}")
        : RealGame("outbreak", OutbreakForm(form, entries)) {
        Arrive();
    }
    void Arrive() {  // goes to the normal map, and waits until the event runs
        GoToMap();
        WaitForOutbreak(*this, State::InNormalSpaceEvent);
    }
    void Enter() { EnterOutbreak(*this); }
    void Leave() { LeaveOutbreak(*this); }
    void RestartAndArrive() {
        Restart();
        Arrive();
    }
    void StartNextBattle() { StartOutbreakBattle(*this); }
    // Kills all enemies of the battle, goes back to the map, and opens the box that the player has won.
    void Win();
    void WinNextBattle() {
        StartNextBattle();
        Win();
    }
    void SkipTime();  // sets the clock to a second after the end of the countdown on the event's icon

    static EventShortTimeController& Event() { return *EventShortTimeController::Instance; }
    static State Now() { return Event().CurMyState; }
};

}  // namespace Orvale::test
