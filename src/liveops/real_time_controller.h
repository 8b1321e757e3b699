#pragma once

#include <string>
#include <vector>

#include "engine/data/date_time.h"
#include "engine/scene/component.h"

namespace Orvale {

// The clock that events trust. The player can change the clock of his device, so this class gets the time
// from the internet. It asks the web servers in `urls`, which send the date with each answer, or the time
// service if there are no `urls`. Then it counts the seconds by itself. It asks again each time that the game
// comes back from a pause.
class RealTimeController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int kFrameOrder = -110;  // the clock moves before the components that read it
    // The key in the settings store for the seconds that developers have added (SetCheatTime).
    static constexpr const char* PREF_CHEATTIME = "EST_cheattime";
    // Detect: the time is not known, and the clock asks for it as soon as the game is online. Detecting: an
    // answer is awaited. Detected: the time is known, and stays known while the clock asks again.
    DESCRIBED_NESTED_ENUM(MyState, int, Detect = 0, Detecting = 1, Detected = 2)

    static inline engine::Ref<RealTimeController> Instance;
    static std::int64_t Seconds();  // RealTimestampSec of `Instance`; 0 if there is no instance

    // Whether the time is known. As long as it isn't, the functions below return the first second of 1970.
    bool Verified() const { return MyStateRef == MyState::Detected; }
    std::int64_t RealTimestampSec() const { return realTimestampSec + cheatRealTimeStampSec; }  // since 1970
    engine::DateTime Now() const;                                                               // UTC

    // The ticks since 1970 (TimeSpan::kSecond of them are a second), without the seconds that developers have
    // added.
    std::int64_t RealTimeTicks() const { return realTimestampTick; }
    void SetRealTimeTicks(std::int64_t ticks);  // RealTimestampSec changes in the next frame

    // For developers: moves the time of the events on by so many seconds, and starts the events' controllers
    // anew. 0 takes back all earlier moves.
    void SetCheatTime(std::int64_t seconds);
    std::string GetCheatTime() const { return std::to_string(cheatRealTimeStampSec); }

    MyState MyStateRef = MyState::Detect;
    std::vector<std::string> urls;      // web servers, which are asked one after the other until one answers
    engine::DateTime DateTimeDetected;  // the last answer
    std::int64_t realTimestampSec = 0;  // without the seconds that developers have added
    bool ReadData = true;  // whether the seconds that developers have added are kept after a restart

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnPause(bool paused) override;
    void Ask();                                 // asks for the time
    engine::Routine<> CoroutineGetDateTime();   // asks the web servers in `urls`
    void SetTime(const engine::DateTime& now);  // called with the answer
    void Fail();                                // called if there is no answer

    float deltaTime = 0;  // no difference, in spite of its name: Time::RealNow() when the clock last moved on
    std::int64_t realTimestampTick = 0;
    std::int64_t cheatRealTimeStampSec = 0;  // the seconds that developers have added
};

}  // namespace Orvale
