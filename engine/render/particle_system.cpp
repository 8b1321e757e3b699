#include "engine/render/particle_system.h"

#include <algorithm>

#include "engine/core/time.h"
#include "engine/render/effect.h"

namespace engine {

DESCRIBE(ParticleEffect, clearance, fullFrom, delay, replacesOldest, from, radius, rise, facing, model,
         points, thickness, core, burst, rate, duration, loops, isFull, most, spread, around, speed, life,
         size, spin, pull, drag, staysWithObject, inRealTime, look, picture, colour, otherColour, fade,
         growth, addsLight, length, light, lightRange)
DESCRIBE(ParticleSystem, effect, playOnStart)

bool ParticleEffect::Load() {
    constexpr Colour kNotGiven{-1, -1, -1, -1};
    otherColour = kNotGiven;
    const bool found = Asset::Load();
    if (most < 1 || most > 10'000) throw Error("most: from 1 to 10,000");
    if (points < 3 || points > 16) throw Error("points: from 3 to 16");
    if (isFull && life.y > 60) throw Error("life: at most 60 seconds where it starts full");
    if (look == ParticleLook::Model && !model) throw Error("this look needs a \"model\"");
    if (look == ParticleLook::Picture && !picture) throw Error("this look needs a \"picture\"");
    if (otherColour == kNotGiven) otherColour = colour;
    return found;
}

void ParticleSystem::OnCreate() {
    chance = RandomSource(Id());
    TakeOver();
}

void ParticleSystem::TakeOver() {
    if (!effect) return;
    colour = effect->colour;
    otherColour = effect->otherColour;
    size = effect->size;
    speed = effect->speed;
    life = effect->life;
    rate = effect->rate;
    most = effect->most;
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
        system.waitsFor = system.effect->delay;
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

ParticleSystem::Particle ParticleSystem::MakeOne() {
    const auto between = [this](Vec2 range) { return chance.Range(range.x, range.y); };
    Vec3 place = Vec3{chance.Range(-1.0f, 1.0f), chance.Range(-1.0f, 1.0f), chance.Range(-1.0f, 1.0f)} *
                 effect->around;
    // Evenly over the part of the sphere around forward that the spread covers.
    const float ahead = chance.Range(std::cos(std::min(180.0f, effect->spread) / kDegreesPerRadian), 1.0f);
    const float side = std::sqrt(std::max(0.0f, 1 - ahead * ahead)), angle = chance.Range(0.0f, 2 * kPi);
    Vec3 way{side * std::cos(angle), side * std::sin(angle), ahead};
    if (effect->from != ParticleSource::Box) {
        const float yaw = chance.Range(0.0f, 360.0f);
        const float part = effect->from == ParticleSource::Ring ? 1 : std::sqrt(chance.Value());
        place += Rotation::Euler(0, yaw, 0).Forward() * (effect->radius * part);
        way = Rotation::Euler(-effect->rise, yaw, 0) * way;
    }
    if (sourceRoll != 0) {
        const Rotation roll = Rotation::Euler(0, 0, sourceRoll);
        place = roll * place, way = roll * way;
    }
    return {.place = place,
            .speed = way * between(speed),
            .age = 0,
            .life = between(life),
            .size = between(size),
            .angle = startAngle.value_or(chance.Range(0.0f, 360.0f)),
            .spin = between(effect->spin),
            .colour = Lerp(colour, otherColour, chance.Value()),
            .turn = effect->look == ParticleLook::Model ? Rotation::FromTo(Vec3::Up(), way) : Rotation(),
            .seed = static_cast<std::uint32_t>(chance.Range(0, 1 << 20))};
}

bool ParticleSystem::MakeRoom() {
    if (!effect) return false;
    if (LivingCount() >= most && effect->replacesOldest) particles.erase(particles.begin());
    return LivingCount() < most;
}

void ParticleSystem::Emit(int count) {
    for (int i = 0; effect && i < std::min(count, most) && MakeRoom(); ++i) Add(MakeOne());
}

void ParticleSystem::Emit(const Emission& one) {
    if (MakeRoom()) Add({one.place, one.speed, 0, one.life, one.size, 0, 0, one.colour});
}

void ParticleSystem::EmitAt(Vec3 place, const Rotation& turn) {
    if (!MakeRoom()) return;
    Particle& particle = particles.emplace_back(MakeOne());
    particle.start = particle.place = place;
    particle.speed = turn * particle.speed;
    particle.turn = turn;
}

void ParticleSystem::Add(Particle particle) {
    particle.scale = Object().Scale().y;
    particle.size *= particle.scale;
    if (!effect->staysWithObject) {
        particle.place = Object().ToWorld(particle.place);
        particle.speed = Turn() * particle.speed * particle.scale;
        particle.turn = Turn() * particle.turn;
    }
    particle.start = particle.place;
    particles.push_back(particle);
    born.Raise(particle.place);
}

void ParticleSystem::OnLateFrame() {
    if (isPaused || !effect || (!isPlaying && particles.empty())) return;
    if (playedFor == 0 && particles.empty() && !Effect::InfluenceOn(Object()).isShown) return;
    Advance((inRealTime ? Time::UnscaledDelta() : Time::Delta()) * playSpeed);
}

void ParticleSystem::Advance(float seconds) {
    Move(seconds);
    if (!isPlaying || (waitsFor -= seconds) > 0) return;
    const float left = loops ? seconds : std::clamp(effect->duration - playedFor, 0.0f, seconds);
    due += rate * left;
    playedFor += seconds;
    const int now = ToInt(due);
    due -= static_cast<float>(now);
    Emit(now);
    if (playedFor < effect->duration && (loops || rate > 0)) return;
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
        particle.speed = (particle.speed + effect->pull * (seconds * particle.scale)) * kept;
        particle.place += particle.speed * seconds;
        particle.angle += particle.spin * seconds;
    }
    const auto isOver = [](const Particle& particle) { return particle.age >= particle.life; };
    std::vector<Vec3> ends;
    if (died.HasHandlers())
        for (const Particle& particle : particles)
            if (isOver(particle)) ends.push_back(particle.place);
    std::erase_if(particles, isOver);
    for (const Vec3 end : ends) died.Raise(end);
}

void ParticleSystem::SetVelocityOfAll(Vec3 velocity) {
    for (Particle& particle : particles) particle.speed = velocity;
}

std::vector<Vec3> ParticleSystem::LivingPlaces() const {
    std::vector<Vec3> places;
    for (const Particle& particle : particles)
        places.push_back(effect->staysWithObject ? Object().ToWorld(particle.place) : particle.place);
    return places;
}

}  // namespace engine
