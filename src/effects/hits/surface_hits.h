#pragma once

#include "effects/hits/env_hit_eff.h"

// The dust, splinters, sparks and holes of bullets that hit something. There is a class for each surface; its
// fields are the particle systems of the effect. `sflash` is a flash, and the fields that begin with `spawn`
// or `spawm` are sparks and flying grit. Variants such as `_01` and `_Far` differ only in their particles.
// How many particles each system fires was tuned by eye. EnvHitEff tells how these effects are used.
namespace Orvale {

class Eff_BulletHitGround_01 : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;

private:
    Particles bulletHole, sflash, smoke, smoke1, smoke2, smoke3, smoke_v, spawn, spawn_b, spawn_b2;
};

class Eff_BulletHitSand final : public Eff_BulletHitGround_01 {
    DESCRIBED(Eff_BulletHitGround_01)
};

class Eff_BulletHitGround_02 final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;

private:
    Particles bulletHole, smoke, smoke1, smoke2, spawn;
};

class Eff_BulletHitWall final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;

private:
    Particles bulletHole, sflash, smoke, spawn, spawn_b;
};

class Eff_BulletHitWall_01 final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;

private:
    Particles sflash, smoke, spawn, spawn_b;
};

class Eff_BulletHitWall_02 final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;

private:
    Particles sflash, smoke, spawn, spawn_wall;
};

class Eff_BulletHitWall_Far final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;

private:
    Particles bulletHole, sflash, smoke, spawm, spawm_b, spawm_c;
};

class Eff_BulletHitWall_Metal_Far final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;

private:
    Particles sflash, smoke, spawm, spawm_wall;
};

class Eff_BulletHitShield final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;

private:
    Particles sflash, smoke, spawm, spawm_b;
};

class Eff_BulletHitLeaf final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;

private:
    Particles leaf, air, spark;
};

class Eff_BulletHitWater final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;

private:
    Particles water, ring, spark;
};

class Eff_BulletHitWood final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;

private:
    Particles bulletHole, wood, air, spark;
};

// A window pane breaks.
class Eff_WindowBroken final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;
    void Play() override;

private:
    Particles WindowBroken1, WindowBroken2, WindowBroken3, WindowBroken4;
    int wb1 = 1, wb2 = 1, wb3 = 1, wb4 = 1;  // how many particles Emit fires from the four systems
};

class Eff_LaserHit final : public EnvHitEff {
    DESCRIBED(EnvHitEff)
public:
    void Emit() override;
    void Emit2();  // the same without the streaks of light (`stretch`)

private:
    Particles stretch, glow, lighting;
    Particles core;  // never fired
};

}  // namespace Orvale
