#pragma once

#include <map>
#include <vector>

#include "core/singleton_mono.h"
#include "skills/frame/zombie_handle.h"

namespace Orvale {

// Something that a skill does to an enemy for a while. Burn and Look work on all enemies. The other kinds
// spare enemies who are immune, and bosses unless `bossSeconds` is set.
struct Hold {
    enum Kind {
        Stun,    // the enemy can't move, and the effect of a stun is shown above him
        Freeze,  // the enemy can't move. This has no effect of its own, so set `look`
        Slow,    // the enemy moves more slowly
        Burn,    // the enemy loses health
        Weaken,  // the enemy's blows do less damage
        Expose,  // hits do more damage to the enemy
        Fear,    // the enemy runs away; only classic walkers can (see ZombieWalkingBase)
        Lift,    // the enemy floats, and rises slowly
        Toss,    // the enemy is thrown into the air, and is stunned
        Pull,    // the enemy is pulled to the place `to`
        Look     // only the enemy's look changes
    };

    Kind kind = Stun;
    float seconds = 0;  // 0 holds the enemy until the owner lets go
    // What this means depends on the kind, and the kinds that are not listed ignore it:
    //   Slow      the part of the enemy's speed that is left
    //   Weaken    the part of the enemy's damage that is left
    //   Expose    the damage that is added to each hit: 0.5 adds half of it
    //   Burn      the damage of the first tick; later ticks do more
    //   Lift      metres a second that the enemy rises
    //   Pull      metres a second
    double strength = 0;
    float bossSeconds = 0;       // how long a boss is held; 0 doesn't hold him
    engine::Vec3 to;             // only for Pull
    const char* look = nullptr;  // how the enemy looks while he is held, such as "Frozen" (docs/effects.md)
    bool inRealTime = false;     // slow motion does not lengthen the hold; a pause of the game still does
};

// Keeps all holds. Several skills can hold an enemy at once. Of each kind, only the strongest hold counts. A
// hold ends after its time, at the enemy's death, when its owner is switched off, and with the battle.
class Holds : public SingletonMono<Holds> {
    DESCRIBED(SingletonMono)
public:
    static constexpr int kFrameOrder = 400;  // holds are updated after skills and enemies

    // The owner is usually the thing that a skill has sent out. The result is false if the enemy can't be
    // held.
    static bool Begin(ZombieBase& enemy, const Hold& hold, const engine::Ref<engine::Component>& owner);
    // Makes the owner hold exactly the enemies `there`, and let go of all others. Call this in each frame.
    static void Keep(const std::vector<engine::Ref<ZombieBase>>& there, const Hold& hold,
                     const engine::Ref<engine::Component>& owner);
    static void End(const ZombieBase& enemy, const engine::Component& owner);  // lets the enemy go
    static void EndAllOf(const engine::Component& owner);  // lets go of all enemies whom the owner holds
    static bool Has(const ZombieBase& enemy, Hold::Kind kind);
    static std::size_t Count() { return IsInstanceValid() ? instance()->entries.size() : 0; }

    // ---- Movements that happen at once. They are no holds, and nothing has to end them.
    static void Raise(ZombieBase& enemy, float metres);    // does nothing below a low ceiling
    static void Drag(ZombieBase& enemy, engine::Vec3 by);  // moves the enemy at once, also through walls
    static void Push(ZombieBase& enemy, engine::Vec3 direction, float force);  // 100 pushes by about a metre
    // Pulls enemies towards a place, with `speed` metres a second, until they are `near` metres from it.
    // Walls stop them. Call this in each frame.
    static void DrawIn(const std::vector<engine::Ref<ZombieBase>>& enemies, engine::Vec3 to, float speed,
                       float near);

private:
    struct Entry {
        ZombieHandle enemy;
        Hold hold;
        engine::Ref<engine::Component> owner;
        float until;  // the game time at which the hold ends
    };

    void OnFrame() override;
    template <class Condition>
    void Release(const Condition& isOver);
    void Apply(ZombieBase& enemy, Hold::Kind kind);  // makes the strongest hold of this kind take effect
    void LetGo(const Entry& entry);                  // undoes a hold that has left `entries`
    const Entry* Strongest(const ZombieBase& enemy, Hold::Kind kind) const;  // null without such a hold

    std::vector<Entry> entries;
    std::map<ZombieHandle, double> fullBlows;  // the usual damage of the enemies who are weakened now
};

}  // namespace Orvale
