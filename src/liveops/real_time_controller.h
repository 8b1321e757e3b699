#pragma once

#include <string>
#include <vector>

#include "engine/data/date_time.h"
#include "engine/scene/component.h"

namespace Orvale {

// The clock that events trust: the date that a web server sends with any answer, which then runs on in real
// seconds, so that setting the device's clock moves nothing. Without addresses the time service tells it. The
// game asks again whenever it comes back from a pause.
class RealTimeController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int kFrameOrder = -110;  // before all who read it
    static constexpr const char* PREF_CHEATTIME = "EST_cheattime";
    DESCRIBED_NESTED_ENUM(MyState, int, Detect = 0, Detecting = 1, Detected = 2)

    static inline engine::Ref<RealTimeController> Instance;
    static std::int64_t Seconds();  // of the instance; 0 without one

    bool Verified() const { return MyStateRef == MyState::Detected; }  // until then the time is no time
    std::int64_t RealTimestampSec() const { return realTimestampSec + cheatRealTimeStampSec; }  // since 1970
    engine::DateTime Now() const;                                                               // UTC

    // In ticks since 1970, without what developers have added.
    std::int64_t RealTimeTicks() const { return realTimestampTick; }
    void SetRealTimeTicks(std::int64_t ticks);

    // Developers move the events' time forward, and the events begin anew; 0 takes it all back.
    void SetCheatTime(std::int64_t seconds);
    std::string GetCheatTime() const { return std::to_string(cheatRealTimeStampSec); }

    MyState MyStateRef = MyState::Detect;
    std::vector<std::string> urls;  // asked in turn until one answers
    engine::DateTime DateTimeDetected;
    std::int64_t realTimestampSec = 0;
    bool ReadData = true;  // what developers have added counts in the next run, too

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnPause(bool paused) override;
    void Ask();
    engine::Routine<> CoroutineGetDateTime();
    void SetTime(const engine::DateTime& now);
    void Fail();

    float deltaTime = 0;  // the real seconds of the run at the last advance
    std::int64_t realTimestampTick = 0, cheatRealTimeStampSec = 0;
};

}  // namespace Orvale
