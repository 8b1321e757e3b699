#pragma once

#include "engine/scene/component.h"
#include "terms/damage_type.h"

namespace Orvale {

class PlayerController;
class SpAb;
class ZombieBase;
class ZombiePartDetectOnHit;

// What the player's strikes and rockets set out in the world. No gun or skin has one of them yet: each keeps
// its orders, shows its template, and hurts nobody.

class FlameDamage : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(double fireDamage, float reach, PlayerController&) { damage = fireDamage, range = reach; }

    double damage = 0;
    float range = 0;
};

class HadesSkill : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(engine::Vec3 /*position*/, double lavaDamage, DamageType, PlayerController&) {
        damage = lavaDamage;
    }

    double damage = 0;
};

class ZeusSkill : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(ZombieBase&, engine::Vec3 /*posEffect*/, double /*originDamage*/, double boltDamage,
              float /*subDamageRate*/, DamageType, PlayerController&) {
        damage = boltDamage;
    }

    double damage = 0;
};

class DeathTimer : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static engine::Ref<DeathTimer> CreateObject();  // absent when there is no template
    void Init(PlayerController&, double perSecond, int seconds, float /*slowrate*/) {
        dps = perSecond, lifetime = seconds;
    }

    double dps = 0;
    int lifetime = 0;
};

class RocketLauncherBullet : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct Orders {
        engine::Ref<ZombiePartDetectOnHit> part;  // none: it flies to the destination
        engine::Vec3 destination;
        bool freezeBySkin = false, powerFirstBullet = false;
        float delay = 0;
        int index = -1;  // among those without a target
    } orders;
};

class RocketLauncherBulletPiece : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Setup(PlayerController&, double pieceDamage, float seconds, bool /*freezeBySkin*/,
               bool /*powerFirstBullet*/) {
        damage = pieceDamage, delay = seconds;
    }

    double damage = 0;
    float delay = 0;
};

// The fire ability's bullet. It arrives at once, at the first thing before the camera.
class ControlSkillBullet : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void FireSpAb(SpAb& spAb, PlayerController& playerController);
};

}  // namespace Orvale
