#pragma once

#include <map>
#include <vector>

#include "core/singleton_mono.h"
#include "skills/frame/zombie_handle.h"

namespace Orvale {

class PlayerController;

// What a skill does to an enemy for a while.
struct Hold {
    enum Kind { Stun, Freeze, Slow, Burn, Weaken, Expose, Fear, Lift, Toss, Pull, Look };

    Kind kind = Stun;
    float seconds = 0;  // 0: until its owner lets go
    // Slow: what is left of his speed. Weaken: of his blows. Expose: how much more each hit takes, 0.5 for
    // half as much again. Burn: the damage of the first tick. Lift, Pull: metres a second. Look: nothing.
    double strength = 0;
    float ofBosses = 0;          // seconds that one is held; else none is
    engine::Vec3 to;             // Pull
    const char* look = nullptr;  // of his figure: "Frozen". The kind Look does nothing else
    bool inRealTime = false;     // slow motion does not lengthen it, but a pause does
};

// Who holds whom. An enemy may be held by many at once: the strongest hold of a kind counts, and he is free
// when the last lets go, after its time, at his death, with its owner or with the battle.
class Holds : public SingletonMono<Holds> {
    DESCRIBED(SingletonMono)
public:
    static constexpr int kFrameOrder = 400;

    // The owner's holds end when it is switched off.
    static bool Begin(ZombieBase& enemy, const Hold& hold, const engine::Ref<engine::Component>& owner);
    // Asked in each frame: the owner holds exactly those who are there.
    static void Keep(const std::vector<engine::Ref<ZombieBase>>& there, const Hold& hold,
                     const engine::Ref<engine::Component>& owner);
    static void End(const ZombieBase& enemy, const engine::Component& owner);
    static void EndAllOf(const engine::Component& owner);
    static bool Has(const ZombieBase& enemy, Hold::Kind kind);
    static std::size_t Count() { return IsInstanceValid() ? instance()->entries.size() : 0; }

    static void Raise(ZombieBase& enemy, float metres);    // not through a ceiling
    static void Drag(ZombieBase& enemy, engine::Vec3 by);  // a classic walker's explorer goes with him
    static void Push(ZombieBase& enemy, engine::Vec3 way, float force);  // 100 for a metre
    // For a frame, so many metres a second, up to `near` metres from there. Nobody through a wall.
    static void DrawIn(const std::vector<engine::Ref<ZombieBase>>& enemies, engine::Vec3 to, float speed,
                       float near);

private:
    struct Entry {
        ZombieHandle enemy;
        Hold hold;
        engine::Ref<engine::Component> owner;
        float until;  // game time
    };

    void OnFrame() override;
    template <class Condition>
    void Release(const Condition& isOver);
    void Apply(ZombieBase& enemy, Hold::Kind kind);
    void LetGo(const Entry& entry);
    const Entry* Strongest(const ZombieBase& enemy, Hold::Kind kind) const;

    std::vector<Entry> entries;
    std::map<ZombieHandle, double> fullBlows;  // of those who are weakened
};

}  // namespace Orvale
