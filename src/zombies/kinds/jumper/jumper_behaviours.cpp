#include "engine/core/random.h"
#include "engine/core/time.h"
#include "terms/effect_id.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/kinds/jumper/zombie_jumper_new.h"

namespace Orvale {

class JumperBehaviour : public ZombieStateBehaviour<ZombieJumperNew> {
protected:
    void Utter(EffectID id) { zombie->Sound(id, engine::Random::Range(-0.1f, 0.3f)); }
    void Strike() {
        zombie->AttackDone(true);
        Utter(EffectID::JumperAttackAgain);
    }
};

// ---- Between leaps

class JumperOnIdle : public JumperBehaviour {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float) override {
        if ((zombie->counterIdle -= engine::Time::Delta()) > 0 || IsFading()) return;
        zombie->counterIdle = ZombieBase::kFarAway;
        zombie->CheckJumpOrAttack();
    }
};
DESCRIBE(JumperOnIdle)

class JumperOnRotateToTarget : public JumperBehaviour {
    DESCRIBED(engine::StateBehaviour)
protected:
    virtual Vec3 Goal() { return zombie->DesJump; }

private:
    void Enter() override {
        des = Goal();
        const Vec3 way = (des - zombie->Position()).Flat();
        zombie->SetBool(DAnimParam::AlreadyLockatTarget, Angle(zombie->Object().Forward().Flat(), way) <= 5);
        zombie->SetFloat(DAnimParam::RotateType, zombie->Object().ToLocal(des).x < 0 ? 0 : 1);
    }
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= timeStartRot))
            zombie->RotateToTarget(des, (timeEndRot - timeStartRot) * State().length);
    }

    float timeStartRot = 0, timeEndRot = 1;
    Vec3 des;
};
DESCRIBE(JumperOnRotateToTarget, timeStartRot, timeEndRot)

class JumperEliteOnRotateToTarget : public JumperOnRotateToTarget {
    DESCRIBED(JumperOnRotateToTarget)
    Vec3 Goal() override { return zombie->GetDesJumpAttack(); }
};
DESCRIBE(JumperEliteOnRotateToTarget)

class JumperEliteOnBeginIdle : public JumperBehaviour {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->SetDesJumpAttack(); }
};
DESCRIBE(JumperEliteOnBeginIdle)

class JumperOnAngry : public JumperBehaviour {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->SetDesJumpAttack();
        zombie->RotateToTarget(zombie->DesJump, State().length / 2);
        Utter(EffectID::JumperCharge);
    }
};
DESCRIBE(JumperOnAngry)

// ---- Leaps

class JumperLeap : public JumperBehaviour {
    DESCRIBED(engine::StateBehaviour)
protected:
    void TakeOffWhenDue(float progress) {
        if (moment.ComesNow(progress >= timeStartJump))
            zombie->Jump((timeEndJump - timeStartJump) * State().length);
    }
    void End(engine::NameHash leap, float rest) {
        zombie->SetFloat(DAnimParam::JumpSpeed, 1);
        zombie->SetBool(leap, false);
        zombie->counterIdle = rest;
    }

private:
    float timeStartJump = 0, timeEndJump = 1;
};
DESCRIBE(JumperLeap, timeStartJump, timeEndJump)

class JumperOnJump : public JumperLeap {
    DESCRIBED(JumperLeap)
    void Enter() override {
        zombie->SetFloat(DAnimParam::JumpSpeed, 1);
        zombie->CalculateJumpTo();
        Utter(EffectID::JumperUp);
    }
    void Frame(float progress) override { TakeOffWhenDue(progress); }
    void Exit() override { End(DAnimParam::Jump, zombie->timeIdle); }
};
DESCRIBE(JumperOnJump)

class JumperOnAttack : public JumperLeap {
    DESCRIBED(JumperLeap)
    void Enter() override {
        zombie->SetFloat(DAnimParam::JumpSpeed, 1);
        zombie->CalculateAttack();
        zombie->ResetHPTriggerBehit();
        blow.Reset();
    }
    void Frame(float progress) override {
        if (!IsFading()) TakeOffWhenDue(progress);
        if (blow.ComesNow(progress >= timeAttackDone)) Strike();
    }
    void Exit() override { End(DAnimParam::Attack, 0); }

    float timeAttackDone = 1;
    Moment blow;
};
DESCRIBE(JumperOnAttack, timeAttackDone)

class JumperOnAttackAgain : public JumperBehaviour {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->ResetHPTriggerBehit();
        zombie->SetFloat(DAnimParam::AttackAgainSpeed, 1);
        Utter(EffectID::JumperAttack);
    }
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= timeAttackDone)) Strike();
    }
    void Exit() override { zombie->SetBool(DAnimParam::Attack, false); }

    float timeAttackDone = 1;
};
DESCRIBE(JumperOnAttackAgain, timeAttackDone)

// ---- Down and up

// Hits that it takes while it is down do not fell it again.
class JumperOnStandUp : public JumperBehaviour {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float) override { zombie->SetBool(DAnimParam::IsBehit, false); }
    void Exit() override { zombie->counterIdle = 0; }
};
DESCRIBE(JumperOnStandUp)

class JumperOnBehit : public JumperBehaviour {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->Fall(); }
    void Exit() override {
        zombie->SetBool(DAnimParam::IsBehit, false);
        zombie->SetFloat(DAnimParam::BehitSpeed, 1);
    }
};
DESCRIBE(JumperOnBehit)

}  // namespace Orvale
