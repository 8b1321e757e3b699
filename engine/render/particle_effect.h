#pragma once

#include "engine/animation/curve.h"
#include "engine/animation/gradient.h"
#include "engine/render/model.h"
#include "engine/render/picture.h"
#include "engine/scene/asset.h"

namespace engine {

// A Soft particle is a blurred disc, a Spark a streak along its flight, a Chip a small cube, a Puff a cloud
// of smoke or fire, and a Splat a blot. Picture and Model show the effect's picture or model.
DESCRIBED_ENUM(ParticleLook, int, Soft, Spark, Chip, Picture, Puff, Star, Ring, Splat, Flame, Model)
// Flat particles face the eye, lie on the ground, or are turned as their object was when they started.
DESCRIBED_ENUM(ParticleFacing, int, Eye, Ground, Object)
// The form in which particles start. A ring and a disc lie flat around the object, and their particles fly
// outward.
DESCRIBED_ENUM(ParticleSource, int, Box, Ring, Disc)

// How many particles an effect has, and how they start, move and look. Each effect is a file
// assets/Effects/NAME.json with these fields (see docs/effects.md). Pairs of numbers are a minimum and a
// maximum, from which every particle takes a random value.
class ParticleEffect final : public Asset {
    DESCRIBED(Asset)
public:
    // ---- How many
    float delay = 0;      // seconds before the effect starts
    int burst = 0;        // particles that come all at once at the start
    float rate = 0;       // particles per second after the burst
    float duration = 1;   // seconds for which they come at this rate
    bool loops = false;   // after the duration, the effect starts again with its burst
    bool isFull = false;  // the effect starts as if it had been running for a while
    int most = 200;       // particles that live at a time
    // When there are `most` particles, a new one replaces the oldest. Otherwise no new ones come.
    bool replacesOldest = false;

    // ---- Where and how they start, seen from the object
    float spread = 25;  // degrees around forward; 180 for all directions
    ParticleSource from = ParticleSource::Box;
    float radius = 1;        // metres; only for a ring or disc
    float rise = 0;          // degrees by which particles leave a ring or disc upward; 90 is straight up
    Vec3 around;             // half the size of the box in which they start
    Vec2 speed{1, 2};        // metres per second
    Vec2 life{0.5f, 1};      // seconds
    Vec2 size{0.05f, 0.1f};  // metres
    Vec2 spin;               // degrees per second; soft particles, sparks and flames don't spin

    // ---- On their way
    Vec3 pull;                     // acceleration, such as gravity, in metres per second each second
    float drag = 0;                // the part of its speed that a particle loses in a second
    bool staysWithObject = false;  // particles move along with the object
    bool inRealTime = false;       // the effect goes on while the game is paused

    // ---- What they look like
    ParticleLook look = ParticleLook::Soft;
    ParticleFacing facing = ParticleFacing::Eye;
    Ref<engine::Picture> picture;  // only for the look Picture
    // Only for the look Model. The model has to be a metre large. Without a spin its top points in the
    // direction in which the particle started.
    Ref<engine::Model> model;
    int points = 7;                           // how many points a star or splat has
    Curve thickness = Curve::Constant(0.2f);  // a ring's thickness over its life, in parts of its radius
    float core = 0;                     // how much of a spark, star, puff or flame is white-hot, from 0 to 1
    Colour colour, otherColour;         // every particle takes a random colour between these two
    Gradient fade;                      // factors for a particle's colour over its life
    Curve growth = Curve::Constant(1);  // factors for a particle's size over its life
    bool addsLight = true;              // false: particles cover what lies behind them, like paint
    // Particles that are nearer to the eye than this many metres are not drawn, and farther ones are never
    // wider than a sixtieth of the picture's height. 0 for no such limits.
    float clearance = 0;
    // If the effect is nearer to the eye than this many metres, it looks as large as from this distance. So a
    // near explosion doesn't hide the next enemy. 0 for no such limit.
    float fullFrom = 0;
    float length = 0.05f;   // a spark is as long as its flight of this many seconds
    float light = 0;        // how strongly the newest particle lights what is around it
    float lightRange = 10;  // metres

protected:
    bool Load() override;
};

}  // namespace engine
