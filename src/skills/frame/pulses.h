#pragma once

namespace Orvale {

// Something that comes every so many seconds, for a while. After a long frame all come that are due by then.
//
//     for (Pulses rain(0.1f, 3); !rain.AreOver(); co_await NextFrame())
//         for (int due = rain.Due(); due > 0; --due) Strike();
class Pulses {
public:
    Pulses(float every, float seconds);  // the first comes after `every`; without a pace, one in each frame

    bool AreOver() const;
    int Due();  // since it was last asked

private:
    float every, next, end;
};

}  // namespace Orvale
