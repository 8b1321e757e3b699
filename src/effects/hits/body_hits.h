#pragma once

#include <vector>

#include "effects/hits/env_hit_eff.h"

// Blood and bursts of enemies.
namespace Orvale {

// From near by.
class Eff_BeShot_01 final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;  // nothing where gore is not allowed
    void Play() override;
    void SetSizeEff(float size) override;

private:
    Particles bloodSplatPlacer, splashyBloodDrops, splash, splash2, splash3;
    int bl03 = 1, bl04 = 0, bl05 = 0;
    float startSize = 0;
};

// From far away.
class Eff_BeShot_02 final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;  // nothing where gore is not allowed
    void Play() override;

private:
    Particles bloodSplatPlacer, splashyBloodDrops, splash;
    int bl01 = 1, bl02 = 5, bl03 = 1;
};

class Eff_BeShot_Simple final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;
    void Play() override;

private:
    std::vector<Particles> particles;
    int countEmit = 5;
};

class Eff_ZombieExplosion final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;

private:
    Particles core, smoke, mesh;
};

class Eff_ParasiteBurst final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;

private:
    Particles meshDrop, blood, splatVelocity, splatDirection, cone, radial, droplet;
};

class Eff_ParasiteDead final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;
    void Play() override;

private:
    Particles burstEff;
};

}  // namespace Orvale
