#pragma once

#include "engine/animation/curve.h"
#include "engine/scene/component.h"
#include "game/time_scale_manager.h"
#include "terms/zombie_part.h"

namespace Orvale {

struct ConfigXraySlowmotionMissionRecord;

// Several quick kills or several headshots in a row can slow the battle down for a moment.
class SlowmotionController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(MyState, int, None = 0, Slowing = 1)

    static const engine::Ref<SlowmotionController>& Instance();

    void OnZombieDead(ZombiePart part, engine::Vec3 hitPoint);
    void SlowingDown();  // starts the slow motion
    // None ends the slow motion: the game's usual speed and colours come back.
    void SetMyState(MyState state);
    bool IsRunning() const { return myState == MyState::Slowing; }
    float GetCurrentSlowingValue() const;  // the time scale; 1 while there is no slow motion

    bool AlwaysActive = false;  // for developers: every kill starts a slow motion

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override { SetMyState(MyState::None); }
    bool CountHeadShot(bool isHead);
    bool CountKill();
    static const ConfigXraySlowmotionMissionRecord* Config();

    // The time scale during a slow motion. On the curve's time axis, 0 is its start and 1 its end.
    engine::Curve TimeScaleValue = engine::Curve::Constant(1);
    float TotalTime = 1;                      // real seconds that a slow motion lasts
    int NumberZombieKilledContinuous = 3;     // kills in a row that can start a slow motion
    float TimeZombieKilledContinuous = 2;     // game seconds after a kill in which the next one must follow
    int NumberHeadShotContinuous = 3;         // kills by headshot in a row that can start a slow motion
    float minDistance = 3, maxDistance = 20;  // metres from the player; nearer and farther kills don't count

    MyState myState = MyState::None;
    SlowMotion slowMotion;
    float counter = 0;  // real seconds since the slow motion began
    // The kills in the current row of kills, and in the current row of headshots.
    int CurNumberZombieKilledContinuous = 0, CurNumberHeadShotContinuous = 0;
    float CurTimeZombieKilledContinuous = 0;  // seconds until the row of kills is broken
    float CurTimeCountdown = 0;               // seconds until there can be another slow motion
};

}  // namespace Orvale
