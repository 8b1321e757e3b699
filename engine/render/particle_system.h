#pragma once

#include <cstdint>
#include <vector>

#include <optional>
#include "engine/core/event.h"
#include "engine/core/random.h"
#include "engine/render/particle_effect.h"
#include "engine/render/visual.h"

namespace engine {

// Plays an effect at its object. What a game changes here holds for this one only, and for the particles that
// come after it.
class ParticleSystem final : public Visual {
    DESCRIBED(Visual)
public:
    const Ref<ParticleEffect>& Played() const { return effect; }

    enum class Which { This, WithChildren };  // children: every system below the object
    void Play(Which which = Which::WithChildren);
    void Pause(Which which = Which::WithChildren);
    void Stop(Which which = Which::WithChildren);  // no new particles; those that live go on
    void Clear(Which which = Which::WithChildren);
    void Emit(int count);  // at once, whether it plays or not
    // A single one as it is wanted, its place and speed seen from the object.
    struct Emission {
        Vec3 place, speed;
        float life = 1, size = 1;
        Colour colour;
    };
    void Emit(const Emission& one);
    void EmitAt(Vec3 place, const Rotation& turn);  // a single one as the effect says, somewhere in the world

    bool IsPlaying() const { return isPlaying; }
    bool IsAlive(Which which = Which::WithChildren) const;  // something is to come, or lives
    int LivingCount() const { return static_cast<int>(particles.size()); }

    void SetVelocityOfAll(Vec3 velocity);  // of the living
    Event<Vec3> born, died;                // with the particle's place; Clear doesn't raise `died`

    float Speed() const { return playSpeed; }
    void SetSpeed(float next) { playSpeed = next; }
    void SetInRealTime(bool next) { inRealTime = next; }
    void SetColours(const Colour& one, const Colour& other);
    const Colour& StartColour() const { return colour; }
    void SetStartSpeed(Vec2 leastAndMost) { speed = leastAndMost; }
    void SetLife(Vec2 leastAndMost) { life = leastAndMost; }
    void SetStretch(float times) { stretch = times; }  // sparks are so many times as long as wide
    Vec2 Size() const { return size; }
    void SetSize(Vec2 leastAndMost) { size = leastAndMost; }
    void SetRate(float particlesPerSecond) { rate = particlesPerSecond; }
    void SetMost(int atATime) { most = atATime; }
    void SetLooping(bool next) { loops = next; }
    void SetStartAngle(float degrees) { startAngle = degrees; }  // else it is left to chance
    // Degrees by which the form that they start in is turned about z.
    float SourceRoll() const { return sourceRoll; }
    void SetSourceRoll(float degrees) { sourceRoll = degrees; }
    std::vector<Vec3> LivingPlaces() const;

    void Prepare(CameraShot& shot) override;
    void Draw(CameraShot& shot) override;

private:
    struct Particle {
        Vec3 place, speed;
        float age, life, size, angle, spin;
        Colour colour;
        Rotation turn;           // that its object had; of a model, its own
        Vec3 start;              // a spark's tail reaches no farther back
        float scale = 1;         // of its object
        std::uint32_t seed = 0;  // of its outline
    };

    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;
    void OnLateFrame() override;
    void Add(Particle particle);
    void TakeOver();  // what the effect says
    void Advance(float seconds);
    void Move(float seconds);
    Particle MakeOne();
    bool MakeRoom();
    void DrawOne(CameraShot& shot, const Particle& particle, const Colour& tint) const;
    template <class Action>
    void ForEach(Which which, const Action& action);

    Ref<ParticleEffect> effect;
    bool playOnStart = true;

    Colour colour, otherColour;
    Vec2 size, speed, life;
    float stretch = 0, waitsFor = 0, sourceRoll = 0;
    std::optional<float> startAngle;
    float rate = 0, playSpeed = 1;
    int most = 0;
    bool loops = false, inRealTime = false;

    std::vector<Particle> particles;
    bool isPlaying = false, isPaused = false;
    float playedFor = 0, due = 0;  // `due` particles are still to come
    // Its own, so that what is only seen changes nothing else.
    RandomSource chance{0};
};

}  // namespace engine
