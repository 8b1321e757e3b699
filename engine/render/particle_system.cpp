/*
 * Checks an effect's settings when it loads, then starts, moves and removes the particles of each
 * system that shows it. Play resets the clocks and puts the burst into `due`. After that,
 * OnLateFrame calls Advance, which first moves the living particles and then turns the passed time
 * into new ones. MakeParticle works in the object's space, and Add brings the result into the
 * world unless particles stay with their object. CopyEffect gives the system its own values of
 * some settings; others, such as drag and duration, are read from the effect throughout.
 */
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
    // Stands in `otherColour` during loading, so that a file without that field can be told apart
    // and gets a single colour, that of `colour`.
    constexpr Colour kNotGiven{-1, -1, -1, -1};  // no file contains this colour
    otherColour = kNotGiven;
    const bool found = Asset::Load();
    if (most < 1 || most > 10'000) throw Error("most: from 1 to 10,000");
    if (points < 3 || points > 16) throw Error("points: from 3 to 16");
    // Play runs through the longest life in steps of 0.1 seconds, so 60 seconds already mean about
    // 600 steps at once.
    if (isFull && life.y > 60) throw Error("life: at most 60 seconds if \"isFull\" is true");
    if (look == ParticleLook::Model && !model) throw Error("this look needs a \"model\"");
    if (look == ParticleLook::Picture && !picture) throw Error("this look needs a \"picture\"");
    if (otherColour == kNotGiven) otherColour = colour;
    return found;
}

void ParticleSystem::OnCreate() {
    random = RandomSource(Id());  // each system gets random numbers of its own
    CopyEffect();
}

// Later changes to these values, as by SetColours, touch this system only. Without an effect they
// stay as they are.
void ParticleSystem::CopyEffect() {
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

void ParticleSystem::SetColours(const Colour& next, const Colour& other) {
    colour = next;
    otherColour = other;
}

void ParticleSystem::OnShow() {
    if (playOnStart) Play(Which::This);
}

// Removes the particles without raising `died`.
void ParticleSystem::OnHide() {
    isPlaying = isPaused = false;
    particles.clear();
}

template <class Action>
void ParticleSystem::ForEach(Which which, const Action& action) {
    if (which == Which::This) return action(*this);
    const auto systems = Object().GetAllBelow<ParticleSystem>(/*withInactive=*/true);
    for (const Ref<ParticleSystem>& system : systems) action(*system);
}

void ParticleSystem::Play(Which which) {
    ForEach(which, [](ParticleSystem& system) {
        const bool wasPaused = std::exchange(system.isPaused, false);
        // A paused system just goes on from where it was. One that is already playing starts over,
        // but keeps its living particles.
        if (wasPaused || !system.effect || !system.IsActive()) return;
        system.isPlaying = true;
        system.playedFor = 0;
        system.waitsFor = system.effect->delay;
        // The burst isn't emitted here. It waits in `due` until Advance has used up the delay.
        system.due = static_cast<float>(system.effect->burst);
        if (!system.effect->isFull) return;
        // Plays the time of a particle's longest life at once. After that there are as many particles as
        // there will ever be.
        constexpr float kStep = 0.1f;  // seconds
        const float longestLife = system.effect->life.y;
        for (float age = 0; age < longestLife; age += kStep) system.Advance(kStep);
    });
}

// After Stop, or when all particles have started, Pause has no effect: the living particles go on.
void ParticleSystem::Pause(Which which) {
    ForEach(which, [](ParticleSystem& system) { system.isPaused = system.isPlaying; });
}

// Living particles stay and move on to the end of their lives, even if the system was paused
// before.
void ParticleSystem::Stop(Which which) {
    ForEach(which, [](ParticleSystem& system) { system.isPlaying = system.isPaused = false; });
}

void ParticleSystem::Clear(Which which) {
    ForEach(which, [](ParticleSystem& system) { system.particles.clear(); });
}

bool ParticleSystem::IsAlive(Which which) const {
    bool isAlive = false;
    // ForEach is not const, because most actions change the systems. This action doesn't.
    const_cast<ParticleSystem*>(this)->ForEach(which, [&isAlive](const ParticleSystem& system) {
        // A system that is paused or still waiting for its delay counts as alive too, because
        // `isPlaying` is true for it.
        isAlive = isAlive || system.isPlaying || !system.particles.empty();
    });
    return isAlive;
}

ParticleSystem::Particle ParticleSystem::MakeParticle() {
    const auto between = [this](Vec2 range) { return random.Range(range.x, range.y); };
    Vec3 place = Vec3{random.Range(-1.0f, 1.0f), random.Range(-1.0f, 1.0f), random.Range(-1.0f, 1.0f)} *
                 effect->around;
    // All directions within `spread` degrees of forward are equally likely.
    const float spread = std::min(180.0f, effect->spread) / kDegreesPerRadian;
    // Equal steps along the forward axis cut a sphere into bands of equal area, so the cosine is
    // drawn evenly, not the angle. With a spread of 25 it lies between about 0.906 and 1, with 180
    // between -1 and 1.
    const float ahead = random.Range(std::cos(spread), 1.0f);
    const float aside = std::sqrt(std::max(0.0f, 1 - ahead * ahead)), angle = random.Range(0.0f, 2 * kPi);
    Vec3 direction{aside * std::cos(angle), aside * std::sin(angle), ahead};
    if (effect->from != ParticleSource::Box) {
        const float yaw = random.Range(0.0f, 360.0f);
        // The root spreads the particles evenly over a disc. Without the root, most would start near the
        // middle of the disc.
        const float partOfRadius = effect->from == ParticleSource::Ring ? 1 : std::sqrt(random.Value());
        place += Rotation::Euler(0, yaw, 0).Forward() * (effect->radius * partOfRadius);
        // Forward is turned by the same yaw as the place, so particles fly away from the middle.
        direction = Rotation::Euler(-effect->rise, yaw, 0) * direction;
    }
    if (sourceRoll != 0) {
        const Rotation roll = Rotation::Euler(0, 0, sourceRoll);
        place = roll * place;
        direction = roll * direction;
    }
    const bool isModel = effect->look == ParticleLook::Model;
    // `startAngle` replaces the random angle, but the random number is drawn in any case, so the
    // later ones stay the same with or without it.
    return {.place = place,
            .speed = direction * between(speed),
            .age = 0,
            .life = between(life),
            .size = between(size),
            .angle = startAngle.value_or(random.Range(0.0f, 360.0f)),
            .spin = between(effect->spin),
            .colour = Lerp(colour, otherColour, random.Value()),
            .turn = isModel ? Rotation::FromTo(Vec3::Up(), direction) : Rotation(),
            .seed = static_cast<std::uint32_t>(random.Range(0, 1 << 20))};
}

// Tells whether one more particle may come. New particles are appended and removals keep the
// order, so the first is the oldest. A replaced particle goes without raising `died`.
bool ParticleSystem::MakeRoom() {
    if (!effect) return false;
    if (LivingCount() >= most && effect->replacesOldest) particles.erase(particles.begin());
    return LivingCount() < most;
}

// No more than `most` are made, since further ones would only replace those just added. With a
// `most` of 200, a count of 1,000 makes at most 200; the rest are dropped, not put off.
void ParticleSystem::Emit(int count) {
    for (int i = 0; effect && i < std::min(count, most) && MakeRoom(); ++i) Add(MakeParticle());
}

// Place and speed are in the object's space, because Add still converts them.
void ParticleSystem::Emit(const Emission& emission) {
    if (!MakeRoom()) return;
    Add({.place = emission.place,
         .speed = emission.speed,
         .age = 0,
         .life = emission.life,
         .size = emission.size,
         .angle = 0,
         .spin = 0,
         .colour = emission.colour});
}

// Goes around Add: the place is stored as given, the object's turn and scale aren't applied, and
// `born` isn't raised.
void ParticleSystem::EmitAt(Vec3 place, const Rotation& turn) {
    if (!MakeRoom()) return;
    Particle& particle = particles.emplace_back(MakeParticle());
    particle.place = place;
    particle.start = place;
    particle.speed = turn * particle.speed;
    particle.turn = turn;
}

// Takes a particle in the object's space. Only the object's height scale counts, as one factor for
// all directions: at a scale of 2, a size of 0.1 becomes 0.2.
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
    // Comes last, when the particle is complete and stored. The place is in the object's space if
    // particles stay with it, otherwise in the world.
    born.Raise(particle.place);
}

void ParticleSystem::OnLateFrame() {
    const bool isOver = !isPlaying && particles.empty();
    // Move and Advance use the effect without checking it, so they must not be reached without
    // one.
    if (isPaused || !effect || isOver) return;
    // While an Effect above hides the system, for example during its delay, the system doesn't start.
    const bool hasNotStarted = playedFor == 0 && particles.empty();
    if (hasNotStarted && !Effect::InfluenceOn(Object()).isShown) return;
    Advance((inRealTime ? Time::UnscaledDelta() : Time::Delta()) * playSpeed);
}

void ParticleSystem::Advance(float seconds) {
    // Moving comes before emitting, so new particles are first shown at their starting place with
    // age 0. It also happens when the system has stopped, to let the last ones live out.
    Move(seconds);
    if (!isPlaying) return;
    waitsFor -= seconds;
    if (waitsFor > 0) return;
    // Without a loop, only the part of the step inside the duration counts. With a duration of 1,
    // 0.95 seconds played and a step of 0.1, that is 0.05 seconds.
    const float secondsWithRate = loops ? seconds : std::clamp(effect->duration - playedFor, 0.0f, seconds);
    due += rate * secondsWithRate;
    playedFor += seconds;
    // The remainder stays in `due` for the next step. At a rate of 30, steps of 0.02 seconds add
    // 0.6 each, which makes about three particles in five steps.
    const int wholeParticles = ToInt(due);
    due -= static_cast<float>(wholeParticles);
    Emit(wholeParticles);
    // Without a rate, nothing more comes after the burst, so there is no need to wait for the duration.
    const bool goesOn = playedFor < effect->duration && (loops || rate > 0);
    if (goesOn) return;
    if (loops) {
        // Subtracting instead of setting to 0 keeps the time beyond the end: 1.02 seconds of 1
        // become 0.02. The next burst comes with the next step, and the delay isn't repeated.
        playedFor -= effect->duration;
        due += static_cast<float>(effect->burst);
    } else {
        isPlaying = false;
    }
}

void ParticleSystem::Move(float seconds) {
    // Without the limit, a long step would turn particles around: a drag of 3 over 0.5 seconds
    // would give -0.5.
    const float keptSpeed = std::max(0.0f, 1 - effect->drag * seconds);  // in parts of the speed
    for (Particle& particle : particles) {
        particle.age += seconds;
        particle.speed = (particle.speed + effect->pull * (seconds * particle.scale)) * keptSpeed;
        particle.place += particle.speed * seconds;
        particle.angle += particle.spin * seconds;
    }
    const auto isOver = [](const Particle& particle) { return particle.age >= particle.life; };
    // `died` is raised after the particles are removed, because its handlers may add new ones.
    std::vector<Vec3> placesOfDead;
    // Places are gathered only if somebody listens, and have to be read before the particles are
    // erased.
    if (died.HasHandlers())
        for (const Particle& particle : particles)
            if (isOver(particle)) placesOfDead.push_back(particle.place);
    std::erase_if(particles, isOver);
    for (const Vec3 place : placesOfDead) died.Raise(place);
}

// The velocity is in the space in which the particles are kept. Pull and drag go on changing it
// afterwards.
void ParticleSystem::SetVelocityOfAll(Vec3 velocity) {
    for (Particle& particle : particles) particle.speed = velocity;
}

// Gives places in the world in either case, converting those that are kept in the object's space.
std::vector<Vec3> ParticleSystem::LivingPlaces() const {
    std::vector<Vec3> places;
    for (const Particle& particle : particles)
        places.push_back(effect->staysWithObject ? Object().ToWorld(particle.place) : particle.place);
    return places;
}

}  // namespace engine
