#pragma once

#include "skills/frame/skill_item.h"
#include "skills/frame/swept_way.h"

namespace Orvale {

// The damage of one shot and its effects on enemies. They are decided when the gun fires, and hold for all
// hits of the shot.
struct FiredShot {
    // Draws the random numbers for the damage.
    static FiredShot Roll(GunController& gun, bool freezeBySkin = false, bool powerFirstBullet = false);

    double damage = 0;
    DamageType type = DamageType::Normal;
    bool freezeBySkin = false;      // whether a skill of the gun's skin (its look) freezes the enemies
    bool powerFirstBullet = false;  // whether a card makes this shot stronger
    bool hasHit = false;            // whether the player's accuracy already counts this shot as a hit
};

// The base class of things that a gun fires and that then fly without the gun, such as a rocket, a saw or a
// bee. They come from a pool and go back to it when `Live` ends.
//
//     FiredItem::Send<LaserBullet>(gun, Template::Named("Effects/EF_Laser_Bullet"), eye, shot);
class FiredItem : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const FiredShot& fired);
    const FiredShot& Shot() const { return shot; }

    // Puts an item into the battle. Its Init gets `shot` and the `arguments`.
    template <class Item, class... Arguments>
    static engine::Ref<Item> Send(GunController& gun, const engine::TemplateRef& original,
                                  const SpawnPlace& place, const FiredShot& shot,
                                  const Arguments&... arguments) {
        return NewLaunch(gun, shot)->Spawn<Item>(original, place, shot, arguments...);
    }

protected:
    GunController& Gun() const { return launch->Gun(); }
    // Counts the shot as a hit for the player's accuracy. Further calls do nothing, because one shot can hit
    // several enemies.
    void CountHit();
    // Moves the item by `way`, and calls OnMeet for each collider on this way, the nearest first. A collider
    // that the item has met before is left out.
    void Sweep(engine::Vec3 way, float radius);
    virtual void OnMeet(engine::Collider& /*other*/, engine::Vec3 /*point*/) {}

    FiredShot shot;

    SweptWay sweptWay;  // remembers what the item has met

private:
    static std::shared_ptr<SkillLaunch> NewLaunch(GunController& gun, const FiredShot& shot);

    bool isCounted = false;  // whether the player's accuracy counts the shot as a hit
};

}  // namespace Orvale
