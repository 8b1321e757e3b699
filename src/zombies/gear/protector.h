#pragma once

#include "core/state_machine.h"
#include "engine/core/event.h"
#include "terms/zombie_part.h"
#include "zombies/gear/i_protectable.h"

namespace Orvale {

// Armour that takes all hits until it breaks. After a time it can be whole again.
class Protector {
public:
    // The armour takes hits, it grows back and takes none, or it is broken.
    static constexpr int STATE_PROTECT = 0, STATE_REGEN = 1, STATE_BROKEN = 2;

    // Broken armour needs `kooldown` seconds to grow back. Without `autoRegen`, only StartRegen begins this.
    Protector(IProtectable& toProtectTarget, double maxHp, float kooldown, bool autoRegen);
    void Update(float seconds) { sm.Update(seconds); }

    // Gives the damage that is left for the owner. That is nothing while the armour holds, also for the hit
    // that breaks it. Only the boss of a daily raid takes the full damage as well. `force` also hits armour
    // that is broken or grows back. The part is ignored.
    double Take(double damage, ZombiePart part, bool force);
    void BreakImmediate() { Take(curHp, ZombiePart::None, /*force=*/true); }
    void RegenImmediate();                   // makes the armour whole at once
    void StartRegen();                       // does nothing unless the armour is broken
    void StopRegen() { autoRegen = false; }  // doesn't stop armour that grows back already
    void SetMaxArmor(double max);            // damaged armour stays damaged in the same proportion

    double GetCurHP() const { return curHp; }
    // In spite of their names, these two give a share from 0 to 1. The second one is the part of the cooldown
    // that is left.
    float GetHpPercent() const { return static_cast<float>(curHp / maxHp); }
    float GetKooldownPercent() const { return curKd / kooldown; }
    // How full the bar of the armour is, from 0 to 1. While the armour grows back, the bar fills slowly.
    float ShownShare() const { return IsRegen() ? 1 - GetKooldownPercent() : GetHpPercent(); }
    bool IsProtected() const { return sm.IsCurrentState(STATE_PROTECT); }
    bool IsRegen() const { return sm.IsCurrentState(STATE_REGEN); }
    bool IsBroken() const { return sm.IsCurrentState(STATE_BROKEN); }
    engine::Event<StateMachine&>& OnStateChangeHandler() { return sm.OnStateChanged; }

private:
    IProtectable& toProtectTarget;
    double curHp, maxHp;
    float curKd = 0, kooldown;  // seconds until the armour has grown back, and how long that takes
    bool autoRegen, raidBoss;   // `raidBoss`: the owner is the boss of a daily raid
    StateMachine sm;
};

}  // namespace Orvale
