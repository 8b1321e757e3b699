#pragma once

#include "engine/animation/curve.h"
#include "engine/animation/gradient.h"
#include "engine/render/picture.h"
#include "engine/scene/asset.h"

namespace engine {

DESCRIBED_ENUM(ParticleLook, int, Soft, Spark, Chip, Picture)

// How particles come, move, look and go: assets/Effects/NAME.json. Pairs of numbers are the least and the
// most; every particle takes one between.
class ParticleEffect final : public Asset {
    DESCRIBED(Asset)
public:
    // ---- How many
    int burst = 0;        // at once, at the start
    float rate = 0;       // a second, after that
    float duration = 1;   // of the rate, in seconds
    bool loops = false;   // for ever, burst and all
    bool isFull = false;  // starts as if it had been there for long
    int most = 200;       // alive at a time

    // ---- Where and how they start, seen from the object: forward, or to all sides
    float spread = 25;  // degrees around forward; 180 for all directions
    Vec3 around;        // half the size of the box they start in
    Vec2 speed{1, 2}, life{0.5f, 1}, size{0.05f, 0.1f};
    Vec2 spin;  // degrees a second, of chips and pictures

    // ---- On their way
    Vec3 pull;       // metres per second, each second
    float drag = 0;  // part of the speed lost in a second
    bool staysWithObject = false;
    bool inRealTime = false;  // goes on while the game stands still

    // ---- What they look like
    ParticleLook look = ParticleLook::Soft;
    Ref<engine::Picture> picture;
    Colour colour, otherColour;  // every particle takes one between
    Gradient fade;               // over its life, times its colour
    Curve growth = Curve::Constant(1);
    bool addsLight = true;
    float length = 0.05f;  // of a spark, in seconds of its way
    float light = 0;       // that its newest particle throws around
    float lightRange = 10;

protected:
    bool Load() override;
};

}  // namespace engine
