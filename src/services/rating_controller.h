#pragma once

#include "engine/core/per_run.h"
#include "engine/scene/component.h"

namespace Orvale {

// Decides when PopupRating asks the player to rate the game. The game asks at most three times, and once in a
// run. The question appears on the map when nothing else happens there and no offer has popped up on this
// visit.
class RatingController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // None:     the game doesn't ask (again) in this run.
    // Checking: the player has not played and won enough yet.
    // Show:     the question is due, and waits for an idle map.
    // Waiting:  the map is idle. The question comes if the map is still idle two seconds later.
    DESCRIBED_NESTED_ENUM(MyState, int, None, Checking, Waiting, Show)

    static inline engine::PerRun<engine::Ref<RatingController>> Instance;
    static void CountWin();  // runs after each battle that the player has not lost
    // For scripts. Shows no popup yet, but makes the question due, so that it comes on the next idle map.
    void ShowRatingPopup();

    static constexpr int kMostTimes = 3;
    // How often the player has closed the popup without a rating. A rating sets this to `kMostTimes`.
    static int TimesClosed();
    static void SetTimesClosed(int times);

    MyState myState = MyState::None;
    // The first question needs this many seconds of play and this many wins, both in one run.
    int TimeplaySec = 420, NumberWinMission = 7;
    int NumberLaterWinMission = 3;  // wins in one run before each later question
    int CounterWinMission = 0;      // wins in this run

private:
    void OnCreate() override;
    void OnFrame() override;
    bool IsDue() const;  // whether the player has played and won enough for the next question
    static bool IsMapIdle();

    float counterTime = 0;  // in Checking the seconds of play; in Waiting the seconds that are left
    // Misleading name: whether the question has been in the state Waiting since the last offer.
    bool checkRunningTutorial = false;
    int rating = 0;  // TimesClosed() at the start of the run; not a number of stars
};

}  // namespace Orvale
