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

// What special ammunition does to enemies for a while: fire, ice, acid, current and doom, each in three
// grades. An enemy has at most one debuff of an element. Some spread: a neighbour then shows them for a
// moment, but suffers and spreads nothing by himself.
class AmmoDebuffs : public SingletonMono<AmmoDebuffs> {
    DESCRIBED(SingletonMono)
public:
    static DamageType DamageTypeOf(SpecialBulletType element);  // Normal for none
    static engine::Colour TintOf(SpecialBulletType element);    // of its bursts

    // `rate` is the share of the gun's damage that he takes in a second.
    void AddZombie(ZombieBase& zombie, DebuffType type, float seconds, double rate);
    // Anybody at all without a zombie.
    static bool HasZombies(SpecialBulletType element, const ZombieBase* zombie = nullptr);

private:
    struct Entry {
        DebuffType type = DebuffType::None;
        float until = 0, seconds = 0;
        double rate = 0;
        bool isPassive = false;
        float toTick = 0, toStun = 0, frozenUntil = 0;
    };
    // Acid or doom on the ground.
    struct Puddle {
        SpecialBulletType element;
        engine::Vec3 place;
        double damage;
        float every, until, toTick;
    };
    using Held = std::map<ZombieHandle, Entry>;

    void OnFrame() override;
    void Add(ZombieBase& zombie, const Entry& cause);
    bool Suffer(ZombieBase& zombie, Entry& entry);  // false: it is over
    void TickAround(ZombieBase& zombie, const Entry& entry);
    void StunAround(ZombieBase& zombie, const Entry& entry);
    void Stun(ZombieBase& zombie);
    void Chill(ZombieBase& zombie, Entry& entry);
    void Die(ZombieBase& zombie, const Entry& entry);
    void Burst(ZombieBase& zombie, const Entry& entry, float seconds);
    void Spread(ZombieBase& to, const Entry& entry, float seconds);
    void WatchGear(ZombieBase& zombie, const Entry& entry);
    void OnGearDestroyed(const ZombieHandle& wearer, DebuffType type);
    void StepPuddles();
    void Clear();

    static GunController& Gun();
    static void Hurt(ZombieBase& zombie, double damage, SpecialBulletType element);
    Held& HeldBy(DebuffType type);

    std::array<Held, 5> zombies;                                     // by element
    std::vector<std::pair<engine::Ref<ZombieBase>, Entry>> spreads;  // of this frame
    std::map<ZombieHandle, float> lastFrozen;
    std::set<engine::Ref<Equipment>> watched;
    std::vector<Puddle> puddles;
};

}  // namespace Orvale
