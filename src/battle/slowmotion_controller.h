#pragma once

#include "engine/animation/curve.h"
#include "engine/scene/component.h"
#include "game/time_scale_manager.h"
#include "terms/zombie_part.h"

namespace Orvale {

struct ConfigXraySlowmotionMissionRecord;

// A run of quick kills or of head shots may slow the battle down for a moment.
class SlowmotionController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(MyState, int, None = 0, Slowing = 1)

    static const engine::Ref<SlowmotionController>& Instance();

    void OnZombieDead(ZombiePart part, engine::Vec3 hitPoint);
    void SlowingDown();
    void SetMyState(MyState state);
    bool IsRunning() const { return myState == MyState::Slowing; }
    float GetCurrentSlowingValue() const;  // 1 while it does not run

    bool AlwaysActive = false;

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override { SetMyState(MyState::None); }
    bool CountHeadShot(bool isHead);
    bool CountKill();
    static const ConfigXraySlowmotionMissionRecord* Config();

    engine::Curve TimeScaleValue = engine::Curve::Constant(1);  // over 0 to 1 of TotalTime
    float TotalTime = 1;                                        // real seconds
    int NumberZombieKilledContinuous = 3;
    float TimeZombieKilledContinuous = 2;  // how long a kill keeps the run open
    int NumberHeadShotContinuous = 3;
    float minDistance = 3, maxDistance = 20;  // kills elsewhere don't count

    MyState myState = MyState::None;
    SlowMotion slowMotion;
    float counter = 0;
    int CurNumberZombieKilledContinuous = 0, CurNumberHeadShotContinuous = 0;
    float CurTimeZombieKilledContinuous = 0;
    float CurTimeCountdown = 0;  // until there may be another
};

}  // namespace Orvale
