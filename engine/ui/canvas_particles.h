#pragma once

#include <string>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/core/random.h"
#include "engine/render/picture.h"
#include "engine/ui/widget.h"

namespace engine {

// Pictures or words that flare up on a canvas, move and fade: a scratch across the screen, a badge, sparks
// around a button. The particles start at the object and move together with it. They stand still while the
// game is paused, unless `realTime` is set.
//
//     "CanvasParticles": { "picture": "Icons/Star", "burst": 8, "size": 40, "speed": 200, "life": 0.5 }
class CanvasParticles final : public ColouredWidget {
    DESCRIBED(ColouredWidget)
public:
    void Play();                         // emits `burst` particles at once, and from then on `rate` a second
    void Stop() { isPlaying = false; }   // emits no more; the living particles go on
    void Clear() { particles.clear(); }  // removes the living particles at once
    void Emit(int count);                // emits so many at once, also while stopped
    void SetAround(Vec2 halfSize);       // half the size of the box in which particles start
    void SetRate(float perSecond);
    void SetWind(Vec2 next);  // in units a second; moves all living particles, in addition to their own speed
    int LivingCount() const { return static_cast<int>(particles.size()); }

    // A particle shows the picture, else the text. Without both it is a disc.
    Ref<Picture> picture;
    std::string text;
    // If one of the following values changes, living particles keep the old one, except for `life`.
    float life = 0.5f;  // seconds
    float size = 100;   // the picture's width, the height of the letters, or the disc's diameter
    float scale = 1;    // multiplies the size
    Vec2 origin;        // where particles start, relative to the object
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

    int burst = 1;                                // particles that Play emits at once
    float rate = 0;                               // particles a second
    bool playOnEnable = false, realTime = false;  // `realTime` particles also move while the game is paused
    Vec2 around;                                  // half the size of the box in which particles start
    bool fillsBox = false;                        // particles start anywhere in the object's own box instead
    float speed = 0;  // the highest random speed of a new particle in any direction, in units a second
    Vec2 wind;        // see SetWind
    Vec2 drift;       // added to the speed of each new particle; `wind` also moves those that fly already
    float tilt = 0;   // the highest random angle that is added to `angle`, in degrees to either side
    // Factors for the size and the alpha of a particle, from the beginning to the end of its life.
    Curve growth = Curve::Constant(1), fade = Curve::Linear(1, 0);

    std::vector<Particle> particles;
    bool isPlaying = false;
    float due = 0;  // particles that have to be emitted, with the fraction of the next one
    // A source of its own, so that particles don't change the random numbers that the rest of the game gets.
    RandomSource random{/*seed=*/1};
};

}  // namespace engine
