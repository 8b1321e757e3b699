#pragma once

#include "engine/ui/widget.h"

namespace engine {

// How an object comes in each time it is switched on, or what it does for ever: "motion": "Pop". It only
// changes what is seen, in real time; layout and touches go by where the object rests.
class Motion final : public Widget {
    DESCRIBED(Widget)
public:
    DESCRIBED_NESTED_ENUM(Kind, int, None, Fade, Pop, Stamp, Rise, Drop, FromLeft, FromRight, Pulse, Bob,
                          Spin, Blink, Shine)

    void Restart();               // at its usual speed
    void SetSpeed(float factor);  // from where it is now
    float Age() const;            // the seconds of it that have played

    void Surround(Painter& painter, const Rect& area) const override;
    void SurroundChild(Painter& painter, const Rect& place, int number) const override;
    void PaintOver(Painter& painter, const Rect& area) const override;

private:
    void OnEnable() override;

    Kind does = Kind::None;
    Kind stagger = Kind::None;  // its children come in so, one after the other
    float delay = 0;

    float speed = 1, since = 0, playedBefore = 0;  // it has had this speed since then
};

// The top of a popup. However it is closed, it is gone at once, and its last picture shrinks and fades.
class Popup final : public Widget {
    DESCRIBED(Widget)
public:
    Popup();
    ~Popup() override;

    void Close() { SetActive(false); }

    void Surround(Painter& painter, const Rect& area) const override;
    void SurroundChild(Painter& painter, const Rect& place, int number) const override;
    void PaintOver(Painter& painter, const Rect& area) const override;
    static void PaintClosed(Painter& painter);

    struct LastPicture;

private:
    void OnDisable() override;

    std::unique_ptr<LastPicture> last;
};

}  // namespace engine
