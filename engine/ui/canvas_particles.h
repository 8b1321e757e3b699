#pragma once

#include <string>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/core/random.h"
#include "engine/render/picture.h"
#include "engine/ui/widget.h"

namespace engine {

// Pictures or words that flare up on a canvas, move and fade: a scratch across the screen, a badge, sparks
// around a button. They begin at the object and go with it; time is the scaled one, unless told otherwise.
//
//     "CanvasParticles": { "picture": "Icons/Star", "burst": 8, "size": 40, "speed": 200, "life": 0.5 }
class CanvasParticles final : public ColouredWidget {
    DESCRIBED(ColouredWidget)
public:
    void Play();  // a burst, and from now on its rate
    void Stop() { isPlaying = false; }
    void Clear() { particles.clear(); }
    void Emit(int count);
    void SetAround(Vec2 halfSize);  // of the box in which they start
    void SetRate(float perSecond);
    void SetWind(Vec2 next);  // carries all, on top of their own speed
    int LivingCount() const { return static_cast<int>(particles.size()); }

    // For the particles that come after.
    Ref<Picture> picture;  // without one and without a text, discs
    std::string text;
    float life = 0.5f;  // seconds
    float size = 100;   // the picture's width, or the height of the letters
    float scale = 1;    // times the size
    Vec2 origin;        // seen from the object
    float angle = 0;    // degrees, anticlockwise

    Vec2 ContentSize(float) const override { return {}; }
    void Paint(Painter& painter, const Rect& area) const override;

private:
    struct Particle {
        Vec2 place, speed;
        float size, angle, age;
    };

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    int burst = 1;
    float rate = 0;  // a second
    bool playOnEnable = false, realTime = false;
    Vec2 around;            // half the size of the box in which they start
    bool fillsBox = false;  // they start anywhere in the object's own box instead
    float speed = 0;        // at most, to any side
    Vec2 wind;
    Vec2 drift;      // added to the speed with which each begins; the wind carries also those that fly
    float tilt = 0;  // degrees to either side, by chance
    Curve growth = Curve::Constant(1), fade = Curve::Linear(1, 0);  // over a life

    std::vector<Particle> particles;
    bool isPlaying = false;
    float due = 0;
    RandomSource chance{1};  // its own, so that what is only seen changes nothing else
};

}  // namespace engine
