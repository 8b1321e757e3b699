#pragma once

#include <string>
#include <string_view>

#include "liveops/short_time/event_short_time_controller.h"
#include "tests/support/real_game.h"

namespace Orvale::test {

// Entries of the settings store with which the short-time event has this form: 1 is going on when a test
// begins, 2 comes three days later, and 3 six days.
std::string OutbreakForm(int form, std::string_view entries = "{}");

void WaitForOutbreak(RealGame& game, EventShortTimeController::MyState state);
void EnterOutbreak(RealGame& game);  // from the map, past its greeting, onto the event's map
void StartOutbreakBattle(RealGame& game);  // the next one, from the event's map
void LeaveOutbreak(RealGame& game);
void CollectOutbreak(RealGame& game);  // whatever its end asks for, from the normal map
void OpenOwedBoxes(RealGame& game);  // on the map, card by card

// Takes part in the event, on the normal map at first.
struct OutbreakGame : RealGame {
    using State = EventShortTimeController::MyState;

    explicit OutbreakGame(int form = 1, std::string_view entries = "{}")
        : RealGame("outbreak", OutbreakForm(form, entries)) {
        Arrive();
    }
    void Arrive() {
        GoToMap();
        WaitForOutbreak(*this, State::InNormalSpaceEvent);
    }
    void Enter() { EnterOutbreak(*this); }
    void Leave() { LeaveOutbreak(*this); }
    void RestartAndArrive() { Restart(), Arrive(); }
    void StartNextBattle() { StartOutbreakBattle(*this); }
    void Win();              // at once, and back to the map, where its box is opened
    void WinNextBattle() { StartNextBattle(), Win(); }
    void SkipTime();  // to the moment that its icon counts down to

    static EventShortTimeController& Event() { return *EventShortTimeController::Instance; }
    static State Now() { return Event().CurMyState; }
};

}  // namespace Orvale::test
