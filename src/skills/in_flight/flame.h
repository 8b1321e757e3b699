#pragma once

#include "engine/math/colour.h"
#include "engine/scene/template.h"
#include "skills/frame/swept_way.h"
#include "terms/damage_type.h"
#include "terms/zombie_part.h"
#include "zombies/zombie_hit.h"

namespace Orvale {

class GunController;
class ZombieBase;

// A puff of a flame thrower. It hurts the first two things that it touches, and sets enemies on fire.
class Flame : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int MAXPENETRATE = 2;
    static constexpr float DAMAGE_PERCENT_ONFIRE = 0.05f;  // of a hit, in the first tick of its fire

    struct Shot {
        engine::Vec3 aim;
        double damage = 0;
        DamageType damageType = DamageType::Normal;
        bool freezeBySkin = false, powerFirstBullet = false;
    };
    void Init(GunController& gun, const Shot& fired);
    void AddKill() { ++kills; }

    double damage = 0;
    DamageType damageType = DamageType::Normal;
    int kills = 0;

private:
    void OnFrame() override;
    void Touch(engine::Collider& other);
    void HitZombie(ZombieBase& zombie, engine::Collider& touched);
    // True: it counts as a head shot.
    bool HitBody(ZombieBase& zombie, engine::Collider& touched, bool isHead);
    void Scorch(ZombieBase& zombie, ZombiePart part, int reaction);
    void Strike(ZombieBase& zombie, ZombiePart part, bool byFire, bool ofGun) const;
    void SetOnFire(ZombieBase& zombie) const;
    void ShowBlocked(ZombieBase& zombie, engine::Vec3 point) const;
    void HitOther(engine::Collider& touched) const;

    // Of its template
    float lifeTime = 0.25f, speed = 1;  // shares of the way a second
    float radius = 0.3f;
    engine::TemplateRef _burnFX;
    engine::Colour _burningColor, _burnEndColor;

    engine::Ref<GunController> gun;
    Shot shot;
    engine::Vec3 fromPoint, direction;
    SweptWay sweptWay;
    float currentTime = 0;
    int hitcounter = 0;
    bool countHit = false;
};

}  // namespace Orvale
