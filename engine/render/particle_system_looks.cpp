#include <array>

#include "engine/render/camera_shot.h"
#include "engine/render/free_middle.h"
#include "engine/render/particle_system.h"
#include "engine/render/stays_whole.h"

// How particles are drawn. All except the soft ones have sharp rims, like pieces of paper.
namespace engine {
namespace {

// A small cube whose sides differ in brightness.
void AddChip(EffectList& list, Vec3 eye, Vec3 centre, const Rotation& turn, float size,
             const Colour& colour) {
    const Vec3 axes[] = {turn.Right() * (size / 2), turn.Up() * (size / 2), turn.Forward() * (size / 2)};
    for (int axis = 0; axis < 3; ++axis) {
        // Only three sides of a cube can be seen at a time: on each axis the one that faces the eye.
        const Vec3 out = Dot(axes[axis], eye - centre) > 0 ? axes[axis] : -axes[axis];
        const Vec3 a = axes[(axis + 1) % 3], b = axes[(axis + 2) % 3], middle = centre + out;
        const Colour shade = (colour * (0.75f + 0.35f * out.Normalized().y)).WithAlpha(colour.a);
        list.Quad({middle - a - b, middle + a - b, middle + a + b, middle - a + b}, shade,
                  /*amounts=*/{1, 1, 1, 1}, EffectList::Blend::Paint);
    }
}

using Radii = std::array<float, 48>;  // enough for a splat with 16 points, the most that a file may ask for

// The outline of a flat particle: its radii at even angles, which begin at the right and go on over the top.
// A random outline is written into `radii`.
std::span<const float> OutlineOf(const ParticleEffect& effect, std::uint32_t seed, Radii& radii) {
    // A flame has its tip at the top.
    static constexpr float kFlame[] = {0.6f, 0.6f,  0.72f, 1.5f,  0.72f, 0.6f,
                                       0.6f, 0.62f, 0.64f, 0.66f, 0.64f, 0.62f};
    const auto fill = [&](int count, const auto& radius) {
        for (int i = 0; i < count; ++i) radii[i] = radius(i, NoiseOf(seed + static_cast<std::uint32_t>(i)));
        return std::span<const float>(radii).first(count);
    };
    // Stars have long and short radii in turn. Splats have a long one and two short ones.
    switch (effect.look) {
        case ParticleLook::Star:
            return fill(effect.points * 2,
                        [](int i, float noise) { return i % 2 ? 0.26f : 0.55f + 0.45f * noise; });
        case ParticleLook::Splat:
            return fill(effect.points * 3, [](int i, float noise) {
                return i % 3 ? 0.5f + 0.14f * noise : 0.55f + 0.45f * noise;
            });
        case ParticleLook::Flame:
            return kFlame;
        case ParticleLook::Ring:
            return fill(48, [](int, float) { return 1.0f; });
        default:  // a puff
            return fill(9, [](int, float noise) { return 0.86f + 0.14f * noise; });
    }
}

// The factor for a particle's alpha. Around the enemy at whom the player aims, large particles become
// transparent, so that they don't hide the enemy. Small particles, such as blood, stay as they are.
float AlphaWhereAimed(const CameraShot& shot, Vec3 place, float width) {
    constexpr float kSmall = 0.022f;                  // a width, in parts of the picture's height
    constexpr float kInFront = 1.2f, kBehind = 0.8f;  // metres from the enemy
    constexpr float kTransparent = 0.3f;
    if (WholeEffects::Current().areSigns) return 1;  // signs never become transparent
    const FreeMiddle::OnScreen middle = FreeMiddle::Current().In(shot);
    // Effects below a StaysWhole become transparent only over the enemy's head.
    const float reach = middle.reach * (WholeEffects::Current().areWhole ? StaysWhole::kReach : 1);
    const Vec3 fromEye = place - shot.view.eye, ahead = shot.view.turn * Vec3::Forward();
    const float depth = Dot(fromEye, ahead);
    const float pixelsPerMetre = shot.view.PixelsPerMetre() / std::max(depth, 0.1f);
    const bool isAtEnemy =
        middle.depth > 0 && depth > middle.depth - kInFront && depth < middle.depth + kBehind;
    const bool isLarge = width * pixelsPerMetre > kSmall * shot.view.screen.height;
    const float fromMiddle = (fromEye - ahead * depth).Length() - width / 2;  // metres to the particle's rim
    return isAtEnemy && isLarge && fromMiddle * pixelsPerMetre < reach ? kTransparent : 1;
}

// How far a ring on the ground is raised, in metres. Over longer distances the ground is seldom even, so a
// ring rises as it grows to a radius of 4 metres. Otherwise kerbs would hide parts of it.
float RiseOfRing(const ParticleEffect& effect, float radius) {
    constexpr float kMost = 0.16f;              // metres
    constexpr float kBegins = 2.5f, kEnds = 4;  // radii in metres
    if (effect.look != ParticleLook::Ring || effect.staysWithObject) return 0;
    return kMost * Clamp01((radius - kBegins) / (kEnds - kBegins));
}

}  // namespace

void ParticleSystem::Prepare(CameraShot& shot) {
    if (!effect || effect->light <= 0 || particles.empty()) return;
    const Particle& newest = particles.back();
    const Colour shown = newest.colour * effect->fade.At(newest.age / newest.life) * Tint();
    // Lights are added up as squares of colours. Animation clips can change `keyedLight`.
    const Vec3 linear{shown.r * shown.r, shown.g * shown.g, shown.b * shown.b};
    AddFlash(shot, {Position(), linear * (effect->light * keyedLight * shown.a),
                    effect->lightRange * newest.scale});
}

void ParticleSystem::Draw(CameraShot& shot) {
    if (!effect || particles.empty()) return;
    const Colour tint = Tint();
    for (const Particle& particle : particles) DrawParticle(shot, particle, tint);
}

void ParticleSystem::DrawParticle(CameraShot& shot, const Particle& particle, const Colour& tint) const {
    const float age = particle.age / particle.life;  // from 0 to 1
    Colour shown = particle.colour * effect->fade.At(age) * tint;
    float width = particle.size * effect->growth.At(age);
    if (shown.a <= 0 || width <= 0) return;
    const bool isLocal = effect->staysWithObject, liesOnGround = effect->facing == ParticleFacing::Ground;
    Vec3 place = isLocal ? Object().ToWorld(particle.place) : particle.place;
    if (effect->fullFrom > 0 && !IsInFront()) {
        const float scale = Clamp01(Distance(Position(), shot.view.eye) / effect->fullFrom);
        place = Lerp(Position(), place, scale);
        width *= scale;
    }
    const float distance = Distance(place, shot.view.eye);
    // How many metres fill the height of the picture at this distance.
    const float heightInView = distance * shot.view.screen.height / shot.view.PixelsPerMetre();
    if (distance < effect->clearance) return;
    if (effect->clearance > 0) width = std::min(width, heightInView / 60);
    // Near particles fill half the picture's height at most. Signs, and rings that stay with their object,
    // only mark a place, so they stay smaller.
    const bool isMarker = effect->look == ParticleLook::Ring && isLocal;
    if (!liesOnGround && !IsInFront()) {
        const bool staysSmall = isMarker || WholeEffects::Current().areSigns;
        width = std::min(width, staysSmall ? WholeEffects::Widest(shot.view, place) : heightInView / 2);
        if (!isMarker) shown.a *= AlphaWhereAimed(shot, place, width);
    }
    Colour hot = Colour::Hex(0xFFF8E0, shown.a);  // the colour of the white-hot core
    // Particles on the ground or on a wall keep a small distance from it. Otherwise the surface would hide
    // them.
    constexpr float kAboveGround = 0.045f, kOffWall = 0.03f;  // metres
    if (liesOnGround) place.y += kAboveGround + RiseOfRing(*effect, width / 2);
    if (effect->facing == ParticleFacing::Object) place = MoveTowards(place, shot.view.eye, kOffWall);
    const Rotation ownTurn = isLocal ? Turn() * particle.turn : particle.turn;
    const Rotation plane = liesOnGround                            ? Rotation::Euler(90, 0, 0)
                           : effect->facing == ParticleFacing::Eye ? shot.view.turn
                                                                   : ownTurn;
    const float angle = effect->look == ParticleLook::Flame ? 0 : particle.angle;  // flames stay upright
    const Rotation turn = plane * Rotation::Euler(0, 0, angle);
    // Chips and models turn about two axes at different speeds.
    const Rotation tumbled = Rotation::Euler(particle.angle, particle.angle * 1.7f, 0);
    const auto blend = effect->addsLight ? EffectList::Blend::Glow : EffectList::Blend::Paint;
    // Marks on the ground and on walls are drawn before shadows and before everything in the air.
    EffectList& list = effect->facing == ParticleFacing::Eye || IsInFront() ? EffectsOf(shot) : shot.ground;

    switch (effect->look) {
        case ParticleLook::Soft:
            if (effect->facing == ParticleFacing::Eye)
                return list.Glow(shot.view, place, width / 2, shown, blend);
            return list.Disc(place, turn.Right() * (width / 2), turn.Up() * (width / 2), shown, blend);
        case ParticleLook::Spark: {
            const Vec3 flight = isLocal ? Turn() * particle.speed : particle.speed;
            Vec3 tail = flight * effect->length;
            if (stretch > 0) {
                const float flown = Distance(particle.place, particle.start);
                tail = flight.Normalized() * std::min(width * stretch, flown);
            }
            const auto add = [&](float wide, const Colour& colour) {
                // A spark is pointed at its head, widest a fifth behind it, and narrow at the end.
                const EffectList::End ends[] = {{place, 0, colour},
                                                {place - tail * 0.2f, wide, colour},
                                                {place - tail, wide / 5, colour.WithAlpha(colour.a * 0.3f)}};
                list.Ribbon(shot.view, ends, /*hardness=*/0.6f, blend);
            };
            add(width, shown);
            if (effect->core > 0) add(width * effect->core, hot);
            return;
        }
        case ParticleLook::Chip:
            return AddChip(list, shot.view.eye, place, tumbled, width, shown);
        case ParticleLook::Picture:
            return shot.AddPicture(*effect->picture, place, turn, {width, width}, shown, effect->addsLight);
        case ParticleLook::Model: {
            const Rotation upright = ownTurn * Rotation::Euler(0, particle.angle, 0);
            const std::vector<Matrix> bones(
                effect->model->Bones().size(),
                Matrix::Place(place, particle.spin != 0 ? tumbled : upright, Vec3::One() * width));
            HoleMask holes;
            // Adds the hole through which the player sees the enemy at whom he aims.
            FreeMiddle::Current().Open(shot, Object(), *effect->model, bones, holes);
            return shot.moving.Add(
                effect->model, bones, shot.lamps,
                {.tint = shown, .castsShadow = false, .isInFront = IsInFront(), .holes = &holes});
        }
        default: {  // flat shapes, whose outlines come from OutlineOf
            Radii radii;
            EffectList::Shape shape{.centre = place,
                                    .right = turn.Right() * (width / 2),
                                    .up = turn.Up() * (width / 2),
                                    .radii = OutlineOf(*effect, particle.seed, radii),
                                    .middle = shown,
                                    .rim = shown};
            if (effect->look == ParticleLook::Ring) shape.inner = Clamp01(1 - effect->thickness.At(age));
            if (effect->look == ParticleLook::Puff) shape.shading = effect->addsLight ? 0.1f : 0.3f;
            list.Flat(shape, blend);
            // The core cools as the particle grows old.
            const float core = effect->core * (1 - age * age);
            if (effect->look == ParticleLook::Puff) {
                // The core of a puff lies in its upper part, and takes on its colour.
                shape.centre += shot.view.turn.Up() * (width / 2 * (1 - core) * 0.7f);
                hot = Lerp(Colour::Hex(0xFFE070, shown.a), shown, age * 1.4f);
            }
            if (core > 0)
                list.Flat({.centre = shape.centre,
                           .right = shape.right * core,
                           .up = shape.up * core,
                           .radii = shape.radii,
                           .middle = hot,
                           .rim = Lerp(shown, hot, 0.6f)},
                          blend);
        }
    }
}

}  // namespace engine
