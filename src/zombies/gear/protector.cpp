#include "zombies/gear/protector.h"

#include "zombies/classic/zombie_state_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

namespace {

bool IsRaidBoss(IProtectable& wearer) {
    auto* zombie = dynamic_cast<ZombieBase*>(&wearer);
    return zombie && zombie->IsRaidBoss_QZ2();
}

}  // namespace

Protector::Protector(IProtectable& toProtectTarget, double maxHp, float kooldown, bool autoRegen)
    : toProtectTarget(toProtectTarget),
      curHp(maxHp),
      maxHp(maxHp),
      kooldown(kooldown),
      autoRegen(autoRegen),
      raidBoss(IsRaidBoss(toProtectTarget)) {
    using Phase = StateMachine::Phase;
    sm.RegisterState(STATE_PROTECT, [this](StateMachine&, Phase phase) {
        if (phase == Phase::Enter) curHp = this->maxHp;
    });
    sm.RegisterState(STATE_REGEN, [this](StateMachine&, Phase phase) {
        if (phase == Phase::Enter) curKd = this->kooldown;
        if (phase != Phase::Update) return;
        curKd -= sm.deltaTime();
        if (curKd <= 0) sm.SwitchState(STATE_PROTECT);
    });
    sm.RegisterState(STATE_BROKEN, [this](StateMachine&, Phase phase) {
        if (phase == Phase::Update && this->autoRegen) StartRegen();
    });
    sm.SwitchState(STATE_PROTECT);
}

double Protector::Take(double damage, ZombiePart, bool force) {
    if (!force && !IsProtected()) return damage;
    curHp -= damage;
    if (curHp <= 0) {
        curHp = 0;
        if (ZombieStateManager* states = toProtectTarget.GetStateManager())
            states->BeHit(ZombiePart::None, AnimSkill::RunOutAmor, /*isExplode=*/false);
        sm.SwitchState(STATE_BROKEN);
    }
    return raidBoss ? damage : 0;
}

void Protector::RegenImmediate() {
    curKd = 0;
    curHp = maxHp;
    sm.SwitchState(STATE_PROTECT);
}

void Protector::StartRegen() {
    if (IsBroken()) sm.SwitchState(STATE_REGEN);
}

void Protector::SetMaxArmor(double max) {
    curHp = maxHp > 0 ? max / maxHp * curHp : max;
    maxHp = max;
}

}  // namespace Orvale
