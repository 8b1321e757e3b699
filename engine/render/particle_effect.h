#pragma once

#include "engine/animation/curve.h"
#include "engine/animation/gradient.h"
#include "engine/render/model.h"
#include "engine/render/picture.h"
#include "engine/scene/asset.h"

namespace engine {

DESCRIBED_ENUM(ParticleLook, int, Soft, Spark, Chip, Picture, Puff, Star, Ring, Splat, Flame, Model)
// Flat ones face the eye, lie on the ground, or stand as their object did.
DESCRIBED_ENUM(ParticleFacing, int, Eye, Ground, Object)
// A ring and a disc lie flat around the object, and their particles fly outward.
DESCRIBED_ENUM(ParticleSource, int, Box, Ring, Disc)

// How particles come, move, look and go: assets/Effects/NAME.json. Pairs of numbers are the least and the
// most; every particle takes one between.
class ParticleEffect final : public Asset {
    DESCRIBED(Asset)
public:
    // ---- How many
    float delay = 0;              // seconds before it starts
    int burst = 0;                // at once, at the start
    float rate = 0;               // a second, after that
    float duration = 1;           // of the rate, in seconds
    bool loops = false;           // for ever, burst and all
    bool isFull = false;          // starts as if it had been there for long
    int most = 200;               // alive at a time
    bool replacesOldest = false;  // when there are as many; else no more come

    // ---- Where and how they start, seen from the object: forward, or to all sides
    float spread = 25;  // degrees around forward; 180 for all directions
    ParticleSource from = ParticleSource::Box;
    float radius = 1;  // of a ring or disc
    float rise = 0;    // degrees above the ground at which they leave it; 90 is straight up
    Vec3 around;       // half the size of the box they start in
    Vec2 speed{1, 2}, life{0.5f, 1}, size{0.05f, 0.1f};
    Vec2 spin;  // degrees a second, of all but soft ones, sparks and flames

    // ---- On their way
    Vec3 pull;       // metres per second, each second
    float drag = 0;  // part of the speed lost in a second
    bool staysWithObject = false;
    bool inRealTime = false;  // goes on while the game stands still

    // ---- What they look like
    ParticleLook look = ParticleLook::Soft;
    ParticleFacing facing = ParticleFacing::Eye;
    Ref<engine::Picture> picture;
    Ref<engine::Model> model;  // a metre large; without a spin its top points the way that it started
    int points = 7;            // of a star or splat
    Curve thickness = Curve::Constant(0.2f);  // of a ring, in parts of its radius, over its life
    float core = 0;                           // the part of a spark, star, puff or flame that is white-hot
    Colour colour, otherColour;               // every particle takes one between
    Gradient fade;                            // over its life, times its colour
    Curve growth = Curve::Constant(1);
    bool addsLight = true;
    // Metres around the eye that stay free of it. What lies beyond is never wider than a sixtieth of the
    // picture's height.
    float clearance = 0;
    // Metres: nearer to the eye, all of it is seen as large as from there.
    float fullFrom = 0;
    float length = 0.05f;  // of a spark, in seconds of its way
    float light = 0;       // that its newest particle throws around
    float lightRange = 10;

protected:
    bool Load() override;
};

}  // namespace engine
