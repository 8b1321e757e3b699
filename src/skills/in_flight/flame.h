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

// A puff of a flame thrower. It hits the first two enemies or things that it touches, and sets enemies on
// fire. The puff ends at the second enemy or thing, or at a wall.
class Flame : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int MAXPENETRATE = 2;  // how many things a puff can hit
    // The first tick of the fire has 5 % of the hit's damage.
    static constexpr float DAMAGE_PERCENT_ONFIRE = 0.05f;

    struct Shot {
        engine::Vec3 aim;  // a place in the world
        double damage = 0;
        DamageType damageType = DamageType::Normal;
        // Whether a skill of the gun's skin freezes the enemies, and whether a card makes this shot stronger
        bool freezeBySkin = false, powerFirstBullet = false;
    };
    void Init(GunController& gun, const Shot& fired);
    void AddKill() { ++kills; }

    // The values of the latest hit. `shot` keeps those with which the puff was fired.
    double damage = 0;
    DamageType damageType = DamageType::Normal;
    int kills = 0;  // nothing uses this at present

private:
    void OnFrame() override;
    void Touch(engine::Collider& other);  // hits whatever the collider belongs to
    // Finds out whether the puff meets the head, calls HitBody, and lets the gun start skills.
    void HitZombie(ZombieBase& zombie, engine::Collider& touched);
    // Decides what the hit does: Scorch, Strike, SetOnFire or ShowBlocked.
    void HitBody(ZombieBase& zombie, engine::Collider& touched, bool isHead);
    void Scorch(ZombieBase& zombie, ZombiePart part, int reaction);  // does the damage of the fire
    void Strike(ZombieBase& zombie, ZombiePart part) const;          // hits his gear or his bare head
    void SetOnFire(ZombieBase& zombie) const;                        // only shows flames on the enemy
    void ShowBlocked(ZombieBase& zombie, engine::Vec3 point) const;  // shows that the hit does nothing
    void HitOther(engine::Collider& touched) const;                  // hits things that aren't enemies

    // ---- Set in the template
    float lifeTime = 0.25f;  // a third of the seconds that the puff lives
    float speed = 1;         // 2: in a second, the puff flies twice the distance from its start to `aim`
    float radius = 0.3f;     // metres
    // The flames on a burning enemy, and his colour while he burns and at the end
    engine::TemplateRef _burnFX;
    engine::Colour _burningColor, _burnEndColor;

    engine::Ref<GunController> gun;
    Shot shot;
    engine::Vec3 fromPoint, direction;  // `direction` has the length of the way from the start to `aim`
    SweptWay sweptWay;
    float currentTime = 0;  // seconds left
    int hitcounter = 0;     // things hit; MAXPENETRATE also after a wall
    bool countHit = false;  // whether the gun has been told that this puff hit an enemy
};

}  // namespace Orvale
