#pragma once

#include "engine/core/time.h"
#include "engine/math/numbers.h"

namespace Orvale {

// Beats so many seconds apart, at any frame rate: the first at once, the last as the time ends.
//
//     for (Rhythm tick(0.1f, 10); !tick.IsOver(); co_await NextFrame())
//         for (; tick.IsDue(); ++tick) Hit(…, 1, {.shows = tick.IsEach(5)});
class Rhythm {
public:
    Rhythm(float every, float lasts)
        : start(engine::Time::ExactNow()), every(every), beats(engine::ToInt(lasts / every + 0.01f) + 1) {}

    bool IsOver() const { return beat >= beats; }
    bool IsDue() const { return !IsOver() && engine::Time::ExactNow() >= start + every * beat - 1e-4; }
    bool IsEach(int count) const { return beat % count == 0; }  // the first, and each so many later
    Rhythm& operator++() { return ++beat, *this; }

private:
    double start, every;
    int beat = 0, beats;
};

}  // namespace Orvale
