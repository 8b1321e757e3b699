#pragma once

#include "engine/core/log.h"
#include "engine/core/routine.h"
#include "engine/core/time.h"
#include "engine/math/numbers.h"

namespace Orvale {

// Repeats something in a fixed rhythm, as often at a low frame rate as at a high one. The first beat comes at
// once. This strikes ten times a second for ten seconds:
//
//     for (Rhythm tick(0.1f, 10); !tick.IsOver(); co_await NextFrame())
//         for (; tick.IsDue(); ++tick) Hit(…, 1, {.shows = tick.IsEach(5)});
//
// Each strike does the skill's damage once (1), and every fifth shows its damage number. After a slow frame,
// several beats are due at once, so the inner loop strikes more than once.
//
// A routine that does nothing between the beats can wait for them instead:
//
//     co_await tick.Next();
class Rhythm {
public:
    // `seconds` is the time between two beats, and `lasts` the time of the whole rhythm. `lasts` need not be
    // a multiple of `seconds`. If `seconds` is 0, an error is logged, and there are sixty beats a second.
    Rhythm(float seconds, float lasts)
        : start(engine::Time::ExactNow()),
          end(start + lasts),
          every(seconds > 0 ? seconds : Fastest()),
          beats(engine::ToInt(lasts / every + kRounding) + 1) {}  // 1 for the first beat, which comes at once

    bool IsOver() const { return beat >= beats && HasCome(end); }
    bool IsDue() const { return beat < beats && HasCome(start + every * beat); }
    bool IsEach(int count) const { return beat % count == 0; }  // true for the first of each `count` beats
    bool IsFirst() const { return beat == 0; }
    bool IsLast() const { return beat == beats - 1; }
    Rhythm& operator++() {  // goes on to the next beat
        ++beat;
        return *this;
    }
    engine::Routine<> Next() {  // waits until a beat is due, and goes on to the next one
        co_await engine::Until([this] { return IsDue() || beat >= beats; });
        ++beat;
    }

private:
    // Times are rounded. Without these allowances, the last beat could be lost, or a beat could come a frame
    // late.
    static constexpr double kRounding = 0.01;   // a part of a beat
    static constexpr double kAlmostNow = 1e-4;  // seconds

    static bool HasCome(double time) { return engine::Time::ExactNow() >= time - kAlmostNow; }
    static double Fastest() {  // the seconds between two beats if the caller's data contain 0
        engine::log::Error("a skill needs a pause above 0 between its beats");
        return 1.0 / 60;
    }

    double start, end;  // game times
    double every;       // seconds between two beats
    int beat = 0;       // the next beat
    int beats;          // the number of beats in the whole rhythm
};

}  // namespace Orvale
