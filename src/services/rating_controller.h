#pragma once

#include "engine/core/per_run.h"
#include "engine/scene/component.h"

namespace Orvale {

// Decides when the player is asked to rate the game: at most three times, once a run, on an idle map that no
// offer has greeted him on.
class RatingController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(MyState, int, None, Checking, Waiting, Show)

    static inline engine::PerRun<engine::Ref<RatingController>> Instance;
    static void CountWin();
    void ShowRatingPopup();  // makes it due

    static constexpr int kMostTimes = 3;
    static int TimesClosed();  // without a rating; a rating counts as all of them
    static void SetTimesClosed(int times);

    MyState myState = MyState::None;
    int TimeplaySec = 420, NumberWinMission = 7;  // before the first time
    int NumberLaterWinMission = 3;
    int CounterWinMission = 0;

private:
    void OnCreate() override;
    void OnFrame() override;
    bool IsDue() const;
    static bool IsMapIdle();

    float counterTime = 0;
    bool checkRunningTutorial = false;
    int rating = 0;
};

}  // namespace Orvale
