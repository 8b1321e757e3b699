#pragma once

#include <functional>

#include "engine/ui/widget.h"

namespace engine {

// How an object comes in each time it is switched on, or what it does for ever: "motion": "Pop". It only
// changes what is seen, in real time; layout and touches go by where the object rests.
class Motion final : public Widget {
    DESCRIBED(Widget)
public:
    DESCRIBED_NESTED_ENUM(Kind, int, None, Fade, Pop, Stamp, Rise, Drop, FromLeft, FromRight, Pulse, Bob, Spin, Blink, Shine)

    void Restart();
    // All that came in on and below an object goes out the same way; `done` runs then, or at once when
    // there is nothing to see.
    static void Leave(SceneObject& top, std::function<void()> done);

    void Surround(Painter& painter, const Rect& area) const override;
    void SurroundChild(Painter& painter, const Rect& place, int number) const override;
    void PaintOver(Painter& painter, const Rect& area) const override;

private:
    void OnEnable() override;
    float Age() const;

    Kind does = Kind::None;
    Kind stagger = Kind::None;  // its children come in so, one after the other
    float delay = 0;

    float start = 0, leftAt = -1;
};

// The top of a popup that nothing else closes.
class Popup final : public Component {
    DESCRIBED(Component)
public:
    void Close();  // it goes out, and is switched off
};

}  // namespace engine
