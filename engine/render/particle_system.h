#pragma once

#include <cstdint>
#include <vector>

#include <optional>
#include "engine/core/event.h"
#include "engine/core/random.h"
#include "engine/render/particle_effect.h"
#include "engine/render/visual.h"

namespace engine {

// Plays a particle effect at its object. The Set functions change neither the effect's file nor other systems
// that play it, and apply to particles that start afterwards.
class ParticleSystem final : public Visual {
    DESCRIBED(Visual)
public:
    const Ref<ParticleEffect>& Played() const { return effect; }  // the effect that this system plays

    enum class Which { This, WithChildren };        // WithChildren: also all systems below the object
    void Play(Which which = Which::WithChildren);   // starts anew, or goes on after Pause
    void Pause(Which which = Which::WithChildren);  // particles stand still until Play
    void Stop(Which which = Which::WithChildren);   // no new particles come, but living ones go on
    void Clear(Which which = Which::WithChildren);  // removes the living particles
    void Emit(int count);                           // adds particles at once, whether the system plays or not
    // Adds a single particle with these values instead of the effect's. `place` and `speed` are seen from the
    // object.
    struct Emission {
        Vec3 place, speed;
        float life = 1, size = 1;  // seconds, metres
        Colour colour;
    };
    void Emit(const Emission& emission);
    // Adds a single particle with the effect's values at any place in the world. `turn` turns its flight.
    // Doesn't raise `born`.
    void EmitAt(Vec3 place, const Rotation& turn);

    bool IsPlaying() const { return isPlaying; }            // also true after Pause
    bool IsAlive(Which which = Which::WithChildren) const;  // plays, or still has living particles
    int LivingCount() const { return static_cast<int>(particles.size()); }

    void SetVelocityOfAll(Vec3 velocity);  // only changes living particles
    Event<Vec3> born, died;                // the argument is the particle's place; Clear raises no `died`

    // How fast the whole effect plays; 1 is the normal speed.
    float Speed() const { return playSpeed; }
    void SetSpeed(float next) { playSpeed = next; }
    void SetInRealTime(bool next) { inRealTime = next; }       // goes on while the game is paused
    void SetColours(const Colour& next, const Colour& other);  // each particle gets a colour between them
    const Colour& StartColour() const { return colour; }       // the first of the two colours
    void SetStartSpeed(Vec2 leastAndMost) { speed = leastAndMost; }
    void SetLife(Vec2 leastAndMost) { life = leastAndMost; }
    // The length of sparks, in parts of their width. With 0 the length follows from the speed.
    void SetStretch(float times) { stretch = times; }
    Vec2 Size() const { return size; }
    void SetSize(Vec2 leastAndMost) { size = leastAndMost; }
    void SetRate(float particlesPerSecond) { rate = particlesPerSecond; }
    void SetMost(int atATime) { most = atATime; }
    void SetLooping(bool next) { loops = next; }
    void SetStartAngle(float degrees) { startAngle = degrees; }  // by default the angle is random
    // The degrees by which the form in which particles start (ParticleSource) is turned about z.
    float SourceRoll() const { return sourceRoll; }
    void SetSourceRoll(float degrees) { sourceRoll = degrees; }
    std::vector<Vec3> LivingPlaces() const;  // in the world

    void Prepare(CameraShot& shot) override;
    void Draw(CameraShot& shot) override;

private:
    struct Particle {
        Vec3 place, speed;        // in the world, or seen from the object if the effect stays with it
        float age, life;          // seconds
        float size, angle, spin;  // metres, degrees, and degrees per second
        Colour colour;
        // How the object was turned when the particle started. A model is also turned to its flight.
        Rotation turn;
        Vec3 start;       // the place at which the particle started; a spark's tail reaches no farther back
        float scale = 1;  // the object's scale when the particle started
        std::uint32_t seed = 0;  // decides on the random shape of its outline
    };

    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;
    void OnLateFrame() override;
    void Add(Particle particle);  // the particle's place, speed and turn are seen from the object
    void CopyEffect();            // takes the effect's values, which Set functions may then change
    void Advance(float seconds);  // moves the particles and adds new ones
    void Move(float seconds);     // also removes the particles whose life is over
    Particle MakeParticle();
    // Removes the oldest particle if the effect wants that for a new one. False if no new one may come.
    bool MakeRoom();
    void DrawParticle(CameraShot& shot, const Particle& particle, const Colour& tint) const;
    // Calls `action` for all systems that `which` means.
    template <class Action>
    void ForEach(Which which, const Action& action);

    Ref<ParticleEffect> effect;
    bool playOnStart = true;  // the system plays whenever its object is shown

    Colour colour, otherColour;
    Vec2 size, speed, life;  // minimum and maximum
    float stretch = 0, sourceRoll = 0;
    float waitsFor = 0;  // seconds of the effect's delay that are left
    std::optional<float> startAngle;
    float rate = 0, playSpeed = 1;
    int most = 0;
    bool loops = false, inRealTime = false;

    std::vector<Particle> particles;
    bool isPlaying = false, isPaused = false;
    float playedFor = 0;  // seconds since the start, or since the last loop began
    float due = 0;  // particles that still have to come, with the fraction that the last frame left over
    // Particles have random numbers of their own, so that they can't change the course of a battle.
    RandomSource random{0};
};

}  // namespace engine
