#include "engine/render/particle_system.h"

#include <algorithm>

#include "engine/core/time.h"
#include "engine/render/shot.h"

namespace engine {

DESCRIBE(ParticleEffect, burst, rate, duration, loops, isFull, most, spread, around, speed, life, size, spin,
         pull, drag, staysWithObject, inRealTime, look, picture, colour, otherColour, fade, growth, addsLight,
         length, light, lightRange)
DESCRIBE(ParticleSystem, effect, playOnStart)

bool ParticleEffect::Load() {
    constexpr Colour kNotGiven{-1, -1, -1, -1};
    otherColour = kNotGiven;
    const bool found = Asset::Load();
    if (otherColour == kNotGiven) otherColour = colour;
    return found;
}

void ParticleSystem::OnCreate() {
    chance = RandomSource(Id());
    TakeOver();
}

void ParticleSystem::SetEffect(Ref<ParticleEffect> next) {
    effect = std::move(next);
    TakeOver();
}

void ParticleSystem::TakeOver() {
    if (!effect) return;
    colour = effect->colour;
    otherColour = effect->otherColour;
    size = effect->size;
    rate = effect->rate;
    loops = effect->loops;
    inRealTime = effect->inRealTime;
}

void ParticleSystem::SetColours(const Colour& one, const Colour& other) {
    colour = one;
    otherColour = other;
}

void ParticleSystem::OnShow() {
    if (playOnStart) Play(Which::This);
}

void ParticleSystem::OnHide() {
    isPlaying = isPaused = false;
    particles.clear();
}

template <class Action>
void ParticleSystem::ForEach(Which which, const Action& action) {
    if (which == Which::This) return action(*this);
    for (const Ref<ParticleSystem>& system : Object().GetAllBelow<ParticleSystem>(true)) action(*system);
}

void ParticleSystem::Play(Which which) {
    ForEach(which, [](ParticleSystem& system) {
        if (std::exchange(system.isPaused, false) || !system.effect || !system.IsActive()) return;
        system.isPlaying = true;
        system.playedFor = 0;
        system.due = static_cast<float>(system.effect->burst);
        if (system.effect->isFull)
            for (float age = 0; age < system.effect->life.y; age += 0.1f) system.Advance(0.1f);
    });
}

void ParticleSystem::Pause(Which which) {
    ForEach(which, [](ParticleSystem& system) { system.isPaused = system.isPlaying; });
}

void ParticleSystem::Stop(Which which) {
    ForEach(which, [](ParticleSystem& system) { system.isPlaying = system.isPaused = false; });
}

void ParticleSystem::Clear(Which which) {
    ForEach(which, [](ParticleSystem& system) { system.particles.clear(); });
}

bool ParticleSystem::IsAlive(Which which) const {
    bool isAlive = false;
    const_cast<ParticleSystem*>(this)->ForEach(which, [&isAlive](const ParticleSystem& system) {
        isAlive = isAlive || system.isPlaying || !system.particles.empty();
    });
    return isAlive;
}

void ParticleSystem::Emit(int count) {
    if (!effect) return;
    const auto between = [this](Vec2 range) { return chance.Range(range.x, range.y); };
    for (int i = 0; i < count && LivingCount() < effect->most; ++i) {
        const Vec3 within{chance.Range(-1.0f, 1.0f), chance.Range(-1.0f, 1.0f), chance.Range(-1.0f, 1.0f)};
        // Evenly over the part of the sphere around forward that the spread covers.
        const float ahead = chance.Range(std::cos(std::min(180.0f, effect->spread) / kDegrees), 1.0f);
        const float side = std::sqrt(std::max(0.0f, 1 - ahead * ahead)), angle = chance.Range(0.0f, 2 * kPi);
        Add({.place = within * effect->around,
             .speed = Vec3{side * std::cos(angle), side * std::sin(angle), ahead} * between(effect->speed),
             .age = 0,
             .life = between(effect->life),
             .size = between(size),
             .angle = chance.Range(0.0f, 360.0f),
             .spin = between(effect->spin),
             .colour = Lerp(colour, otherColour, chance.Value())});
    }
}

void ParticleSystem::Emit(const Emission& one) {
    if (!effect || LivingCount() >= effect->most) return;
    Add({one.place, one.speed, 0, one.life, one.size, 0, 0, one.colour});
}

void ParticleSystem::Add(Particle particle) {
    const float scale = Object().Scale().y;
    particle.size *= scale;
    if (!effect->staysWithObject) {
        particle.place = Object().ToWorld(particle.place);
        particle.speed = Turn() * particle.speed * scale;
    }
    particles.push_back(particle);
}

void ParticleSystem::OnLateFrame() {
    if (isPaused || !effect || (!isPlaying && particles.empty())) return;
    Advance((inRealTime ? Time::UnscaledDelta() : Time::Delta()) * playSpeed);
}

void ParticleSystem::Advance(float seconds) {
    Move(seconds);
    if (!isPlaying) return;
    const float left = loops ? seconds : std::clamp(effect->duration - playedFor, 0.0f, seconds);
    due += rate * left;
    playedFor += seconds;
    const int now = ToInt(due);
    due -= static_cast<float>(now);
    Emit(now);
    if (playedFor < effect->duration) return;
    if (loops) {
        playedFor -= effect->duration;
        due += static_cast<float>(effect->burst);
    } else {
        isPlaying = false;
    }
}

void ParticleSystem::Move(float seconds) {
    const float kept = std::max(0.0f, 1 - effect->drag * seconds);
    for (Particle& particle : particles) {
        particle.age += seconds;
        particle.speed = (particle.speed + effect->pull * seconds) * kept;
        particle.place += particle.speed * seconds;
        particle.angle += particle.spin * seconds;
    }
    std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.life; });
}

void ParticleSystem::Prepare(Shot& shot) {
    if (!effect || effect->light <= 0 || particles.empty()) return;
    const Particle& newest = particles.back();
    const Colour shown = newest.colour * effect->fade.At(newest.age / newest.life);
    const Vec3 linear{shown.r * shown.r, shown.g * shown.g, shown.b * shown.b};
    shot.flashes.push_back({Position(), linear * (effect->light * shown.a), effect->lightRange});
}

void ParticleSystem::Draw(Shot& shot) {
    if (effect)
        for (const Particle& particle : particles) DrawOne(shot, particle);
}

namespace {

// A small cube whose sides differ in brightness.
void AddChip(Shot& shot, Vec3 centre, const Rotation& turn, float size, const Colour& colour) {
    const Vec3 axes[] = {turn.Right() * (size / 2), turn.Up() * (size / 2), turn.Forward() * (size / 2)};
    for (int axis = 0; axis < 3; ++axis) {
        // Only three sides can be seen at a time.
        const Vec3 out = Dot(axes[axis], shot.view.eye - centre) > 0 ? axes[axis] : -axes[axis];
        const Vec3 a = axes[(axis + 1) % 3], b = axes[(axis + 2) % 3], middle = centre + out;
        const float light = 0.75f + 0.35f * out.Normalized().y;
        const Colour shade{colour.r * light, colour.g * light, colour.b * light, colour.a};
        shot.effects.Quad({middle - a - b, middle + a - b, middle + a + b, middle - a + b}, shade,
                          {1, 1, 1, 1}, EffectList::Blend::Paint);
    }
}

}  // namespace

void ParticleSystem::DrawOne(Shot& shot, const Particle& particle) const {
    const float age = particle.age / particle.life;
    const Colour shown = particle.colour * effect->fade.At(age) * Tint();
    const float width = particle.size * effect->growth.At(age);
    const bool isLocal = effect->staysWithObject;
    const Vec3 place = isLocal ? Object().ToWorld(particle.place) : particle.place;
    const Vec3 speed = isLocal ? Turn() * particle.speed : particle.speed;
    const auto blend = effect->addsLight ? EffectList::Blend::Light : EffectList::Blend::Paint;
    if (shown.a <= 0 || width <= 0) return;
    switch (effect->look) {
        case ParticleLook::Soft:
            shot.effects.Glow(shot.view, place, width / 2, shown, blend);
            break;
        case ParticleLook::Spark:
            shot.effects.Beam(shot.view, {place, width, shown},
                              {place - speed * effect->length, width / 2, shown.WithAlpha(0)}, blend);
            break;
        case ParticleLook::Chip:
            AddChip(shot, place, Rotation::Euler(particle.angle, particle.angle * 1.7f, 0), width, shown);
            break;
        case ParticleLook::Picture: {
            if (!effect->picture) break;
            const auto kept = shot.flat->Keep();
            shot.PlaceFlat(place, shot.view.turn * Rotation::Euler(0, 0, particle.angle));
            shot.flat->Image(*effect->picture, {-width / 2, -width / 2, width, width}, shown);
            break;
        }
    }
}

}  // namespace engine
