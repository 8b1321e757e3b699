#pragma once

#include "skills/frame/skill_item.h"
#include "skills/frame/swept_way.h"

namespace Orvale {

// What the hits of one shot do, as it was rolled when the shot left.
struct FiredShot {
    static FiredShot Roll(GunController& gun, bool freezeBySkin = false, bool powerFirstBullet = false);

    double damage = 0;
    DamageType type = DamageType::Normal;
    bool freezeBySkin = false, powerFirstBullet = false;
    bool hasHit = false;  // something else of this shot has hit, and was counted for the accuracy
};

// What a gun has sent out, and what is on its own from then on: a rocket, a saw, a bee.
//
//     FiredItem::Send<LaserBullet>(gun, Template::Named("Effects/EF_Laser_Bullet"), eye, shot);
class FiredItem : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const FiredShot& fired);
    const FiredShot& Shot() const { return shot; }

    template <class Item, class... Arguments>
    static engine::Ref<Item> Send(GunController& gun, const engine::TemplateRef& original,
                                  const SpawnPlace& place, const FiredShot& shot,
                                  const Arguments&... arguments) {
        return NewLaunch(gun, shot)->Spawn<Item>(original, place, shot, arguments...);
    }

protected:
    GunController& Gun() const { return launch->Gun(); }
    void CountHit();  // for the accuracy: once, however many it hits
    // Goes on by `way`, and meets each collider there once, in their order, however fast it is.
    void Sweep(engine::Vec3 way, float radius);
    virtual void OnMeet(engine::Collider& /*other*/, engine::Vec3 /*point*/) {}

    FiredShot shot;

    SweptWay sweptWay;

private:
    static std::shared_ptr<SkillLaunch> NewLaunch(GunController& gun, const FiredShot& shot);

    bool isCounted = false;
};

}  // namespace Orvale
