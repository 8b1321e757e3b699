#pragma once

#include <array>
#include <map>
#include <set>
#include <vector>

#include "core/singleton_mono.h"
#include "skills/frame/zombie_handle.h"
#include "terms/damage_type.h"
#include "terms/special_bullet_type.h"

namespace Orvale {

class Equipment;
class GunController;

// The debuffs that special ammunition puts on enemies for some seconds. There are five elements (fire, ice,
// acid, electricity and doom), each with three grades, and docs/drones.md lists what they do. An enemy has at
// most one debuff of each element.
//
// Some debuffs spread to neighbours. A neighbour gets a passive debuff: he has its look, and ice slows him
// down, but it takes no health from him and does not spread further.
class AmmoDebuffs : public SingletonMono<AmmoDebuffs> {
    DESCRIBED(SingletonMono)
public:
    static DamageType DamageTypeOf(SpecialBulletType element);  // Normal for `None` and `All`
    // The colour of an element's explosions. `None` and `All` have no colour, so they must not be passed.
    static engine::Colour TintOf(SpecialBulletType element);

    // Puts the enemy under a debuff. `rate` is the part of the gun's damage that he takes each second.
    void AddZombie(ZombieBase& zombie, DebuffType type, float seconds, double rate);
    // Whether this enemy has a debuff of the element. Without `zombie`, whether any enemy has one. `None` and
    // `All` must not be passed.
    static bool HasZombies(SpecialBulletType element, const ZombieBase* zombie = nullptr);

private:
    // The debuff of one enemy.
    struct Entry {
        DebuffType type = DebuffType::None;
        float until = 0;         // game time at which the debuff ends
        float seconds = 0;       // how long the debuff lasts in all
        double rate = 0;         // the part of the gun's damage that the enemy takes each second
        bool isPassive = false;  // whether the debuff has spread from a neighbour
        float toTick = 0;        // seconds until the enemy loses health again
        float toStun = 0;        // seconds until the enemy is stunned again
        float frozenUntil = 0;   // game time at which the enemy thaws; 0 if he is not frozen
    };
    // Acid or doom on the ground, which hurts all who stand there.
    struct Puddle {
        SpecialBulletType element;
        engine::Vec3 place;
        double damage;  // of each tick
        float every;    // seconds from one tick to the next
        float until;    // game time at which the puddle is gone
        float toTick;   // seconds until the next tick
    };
    using Held = std::map<ZombieHandle, Entry>;  // all enemies with a debuff of one element

    void OnFrame() override;
    void Add(ZombieBase& zombie, const Entry& cause);  // like AddZombie, but also for passive debuffs
    // Lets the debuff act for a frame. False when the debuff has ended.
    bool Suffer(ZombieBase& zombie, Entry& entry);
    void TickAround(ZombieBase& zombie, const Entry& entry);  // costs the enemy and his neighbours health
    void StunAround(ZombieBase& zombie, const Entry& entry);  // stuns the enemy, and perhaps neighbours
    void Stun(ZombieBase& zombie);                 // stops the enemy for a moment, and costs him health
    void Chill(ZombieBase& zombie, Entry& entry);  // slows the enemy down, and perhaps freezes him
    void AtDeath(ZombieBase& zombie, const Entry& entry);  // the enemy's explosion and cloud of doom, if any
    void Burst(ZombieBase& zombie, const Entry& entry, float seconds);  // lets the enemy explode
    void Spread(ZombieBase& to, const Entry& entry, float seconds);     // gives `to` a passive debuff
    void WatchGear(ZombieBase& zombie, const Entry& entry);             // prepares OnGearDestroyed
    // The explosion when a piece of the wearer's gear breaks.
    void OnGearDestroyed(const ZombieHandle& wearer, DebuffType type);
    void StepPuddles();  // lets the puddles hurt enemies for a frame, and removes those that are over
    void Clear();        // ends all debuffs and puddles

    static GunController& Gun();  // the gun whose damage all debuffs use
    static void Hurt(ZombieBase& zombie, double damage, SpecialBulletType element);
    Held& HeldBy(DebuffType type);  // the list in `zombies` for the debuff's element

    std::array<Held, 5> zombies;  // the enemies with a debuff, for each element
    // The passive debuffs that spread in this frame. They begin at the end of the frame.
    std::vector<std::pair<engine::Ref<ZombieBase>, Entry>> spreads;
    std::map<ZombieHandle, float> lastFrozen;  // the game time at which each enemy was last frozen
    std::set<engine::Ref<Equipment>> watched;  // gear whose destruction causes an explosion
    std::vector<Puddle> puddles;
};

}  // namespace Orvale
