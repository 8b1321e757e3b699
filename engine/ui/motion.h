#pragma once

#include "engine/ui/widget.h"

namespace engine {

// Moves an object on the screen ("motion": "Pop"): either once, each time the object is switched on, or for
// as long as the object is seen. A motion only changes how the object is painted. Layout and touches use its
// place at rest. Motions run in real time, also while the game is paused.
class Motion final : public Widget {
    DESCRIBED(Widget)
public:
    // The kinds from Fade to FromRight bring the object in, and those from Pulse to Shine go on for ever. Pop
    // lets the object grow, Stamp lets it shrink to its size, Rise comes from below and Drop from above.
    // Shine is a streak of light that passes.
    DESCRIBED_NESTED_ENUM(Kind, int, None, Fade, Pop, Stamp, Rise, Drop, FromLeft, FromRight, Pulse, Bob,
                          Spin, Blink, Shine)

    void Restart();               // begins the motion anew, at the usual speed
    void SetSpeed(float factor);  // lets the motion go on from its present moment at another speed
    float Age() const;            // the seconds of the motion that have played; below 0 during the delay

    void Surround(Painter& painter, const Rect& area) const override;
    void SurroundChild(Painter& painter, const Rect& place, int number) const override;
    void PaintOver(Painter& painter, const Rect& area) const override;

private:
    void OnEnable() override;

    Kind does = Kind::None;     // how the object itself moves
    Kind stagger = Kind::None;  // how the object's children come in, one after the other
    float delay = 0;            // seconds

    float speed = 1;
    float since = 0;         // the time at which this speed was set
    float playedBefore = 0;  // the seconds that had played by then, including the delay
};

// The component of a popup's top object. A popup that is switched off is gone at once, but its last picture
// is still painted for a moment, while it shrinks and fades.
class Popup final : public Widget {
    DESCRIBED(Widget)
public:
    Popup();
    ~Popup() override;

    void Close() { SetActive(false); }

    void Surround(Painter& painter, const Rect& area) const override;
    void SurroundChild(Painter& painter, const Rect& place, int number) const override;
    void PaintOver(Painter& painter, const Rect& area) const override;
    static void PaintClosed(Painter& painter);  // paints the last pictures of popups that were just closed

    struct LastPicture;

private:
    void OnDisable() override;

    std::unique_ptr<LastPicture> last;  // the popup's picture, recorded anew in each frame
};

}  // namespace engine
