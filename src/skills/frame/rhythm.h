#pragma once

#include "engine/core/log.h"
#include "engine/core/routine.h"
#include "engine/core/time.h"
#include "engine/math/numbers.h"

namespace Orvale {

// Beats so many seconds apart, at any frame rate, the first at once. It is over with its time, which may end
// between two beats. Without any time between them, which is logged, there are sixty a second.
//
//     for (Rhythm tick(0.1f, 10); !tick.IsOver(); co_await NextFrame())
//         for (; tick.IsDue(); ++tick) Hit(…, 1, {.shows = tick.IsEach(5)});
//
// One after another: `for (…) { co_await beat.Next(); Shoot(); }`
class Rhythm {
public:
    Rhythm(float seconds, float lasts)
        : start(engine::Time::ExactNow()),
          end(start + lasts),
          every(seconds > 0 ? seconds : Fastest()),
          beats(engine::ToInt(lasts / every + 0.01) + 1) {}

    bool IsOver() const { return beat >= beats && HasCome(end); }
    bool IsDue() const { return beat < beats && HasCome(start + every * beat); }
    bool IsEach(int count) const { return beat % count == 0; }  // the first, and each so many later
    bool IsFirst() const { return beat == 0; }
    bool IsLast() const { return beat == beats - 1; }
    Rhythm& operator++() { return ++beat, *this; }
    engine::Routine<> Next() {  // waits for the next one, and takes it
        co_await engine::Until([this] { return IsDue() || beat >= beats; });
        ++beat;
    }

private:
    static bool HasCome(double time) { return engine::Time::ExactNow() >= time - 1e-4; }
    static double Fastest() {
        engine::log::Error("a skill needs a pause above 0 between its beats");
        return 1.0 / 60;
    }

    double start, end, every;
    int beat = 0, beats;
};

}  // namespace Orvale
