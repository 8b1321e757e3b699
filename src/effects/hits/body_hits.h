#pragma once

#include <vector>

#include "effects/hits/env_hit_eff.h"

// The blood of enemies who are hit, and the bursts of those who explode. EnvHitEff tells how these effects
// are used.
namespace Orvale {

// Blood of a hit near the player.
class Eff_BeShot_01 final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;                  // does nothing in countries where gore is not allowed
    void Play() override;                  // in contrast to Emit, shows blood in all countries
    void SetSizeEff(float size) override;  // 0 stands for the usual size

private:
    Particles bloodSplatPlacer, splashyBloodDrops, splash, splash2, splash3;
    int bl03 = 1, bl04 = 0, bl05 = 0;  // how many particles Emit fires from the three splashes
    float startSize = 0;               // the size that SetSizeEff got last; nothing reads it
};

// Blood of a hit farther away.
class Eff_BeShot_02 final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;  // does nothing in countries where gore is not allowed
    void Play() override;  // in contrast to Emit, shows blood in all countries

private:
    Particles bloodSplatPlacer, splashyBloodDrops, splash;
    int bl01 = 1, bl02 = 5, bl03 = 1;  // how many particles Emit fires from these three systems
};

// A hit with any number of particle systems.
class Eff_BeShot_Simple final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;
    void Play() override;

private:
    std::vector<Particles> particles;
    int countEmit = 5;  // how many particles Emit fires from each system
};

// The burst of an enemy who explodes.
class Eff_ZombieExplosion final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;

private:
    Particles core, smoke, mesh;
};

// The burst of a parasite that an enemy carries.
class Eff_ParasiteBurst final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;

private:
    Particles meshDrop, blood, splatVelocity, splatDirection, cone, radial, droplet;
};

// An older burst of a parasite, which no template uses any more.
class Eff_ParasiteDead final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;
    void Play() override;

private:
    Particles burstEff;
};

}  // namespace Orvale
