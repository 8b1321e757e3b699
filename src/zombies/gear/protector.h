#pragma once

#include "core/state_machine.h"
#include "engine/core/event.h"
#include "terms/zombie_part.h"
#include "zombies/gear/i_protectable.h"

namespace Orvale {

// Armour that takes hits in its owner's place until it breaks, and may grow again.
class Protector {
public:
    static constexpr int STATE_PROTECT = 0, STATE_REGEN = 1, STATE_BROKEN = 2;

    Protector(IProtectable& toProtectTarget, double maxHp, float kooldown, bool autoRegen);
    void Update(float seconds) { sm.Update(seconds); }

    // What goes through. The hit that breaks it is swallowed whole; a raid's boss takes every hit as well.
    double Take(double damage, ZombiePart part, bool force);
    void BreakImmediate() { Take(curHp, ZombiePart::None, true); }
    void RegenImmediate();
    void StartRegen();
    void StopRegen() { autoRegen = false; }
    void SetMaxArmor(double max);  // it keeps its share

    double GetCurHP() const { return curHp; }
    float GetHpPercent() const { return static_cast<float>(curHp / maxHp); }
    float GetKooldownPercent() const { return curKd / kooldown; }
    float ShownShare() const { return IsRegen() ? 1 - GetKooldownPercent() : GetHpPercent(); }  // on a bar
    bool IsProtected() const { return sm.IsCurrentState(STATE_PROTECT); }
    bool IsRegen() const { return sm.IsCurrentState(STATE_REGEN); }
    bool IsBroken() const { return sm.IsCurrentState(STATE_BROKEN); }
    engine::Event<StateMachine&>& OnStateChangeHandler() { return sm.OnStateChanged; }

private:
    IProtectable& toProtectTarget;
    double curHp, maxHp;
    float curKd = 0, kooldown;
    bool autoRegen, raidBoss;
    StateMachine sm;
};

}  // namespace Orvale
