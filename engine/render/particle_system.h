#pragma once

#include <cstdint>
#include <vector>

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
    void SetEffect(Ref<ParticleEffect> next);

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

    bool IsPlaying() const { return isPlaying; }
    bool IsAlive(Which which = Which::WithChildren) const;  // something is to come, or lives
    int LivingCount() const { return static_cast<int>(particles.size()); }

    float Speed() const { return playSpeed; }
    void SetSpeed(float next) { playSpeed = next; }
    void SetInRealTime(bool next) { inRealTime = next; }
    void SetColours(const Colour& one, const Colour& other);
    Vec2 Size() const { return size; }
    void SetSize(Vec2 leastAndMost) { size = leastAndMost; }
    void SetRate(float particlesPerSecond) { rate = particlesPerSecond; }
    void SetLooping(bool next) { loops = next; }

    void Prepare(Shot& shot) override;
    void Draw(Shot& shot) override;

private:
    struct Particle {
        Vec3 place, speed;
        float age, life, size, angle, spin;
        Colour colour;
    };

    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;
    void OnLateFrame() override;
    void Add(Particle particle);
    void TakeOver();  // what the effect says
    void Advance(float seconds);
    void Move(float seconds);
    void DrawOne(Shot& shot, const Particle& particle) const;
    template <class Action>
    void ForEach(Which which, const Action& action);

    Ref<ParticleEffect> effect;
    bool playOnStart = true;

    Colour colour, otherColour;
    Vec2 size;
    float rate = 0, playSpeed = 1;
    bool loops = false, inRealTime = false;

    std::vector<Particle> particles;
    bool isPlaying = false, isPaused = false;
    float playedFor = 0, due = 0;  // `due` particles are still to come
    // Its own, so that what is only seen changes nothing else.
    RandomSource chance{0};
};

}  // namespace engine
