#include "engine/core/random.h"
#include "engine/core/time.h"
#include "terms/effect_id.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/kinds/jumper/zombie_jumper_new.h"

// The states of the jumpers' animators (assets/Animation/Jumper). In the names of the parameters, "Jump" is a
// leap to a jumper point, and "Attack" is a leap at the target. Fields such as timeStartJump are parts of the
// state's clip, from 0 to 1.
namespace Orvale {

class JumperBehaviour : public ZombieStateBehaviour<ZombieJumperNew> {
protected:
    void Utter(EffectID id) {  // plays the sound, each time at a slightly different pitch
        const float addPitch = engine::Random::Range(-0.1f, 0.3f);
        zombie->Sound(id, addPitch);
    }
    void Strike() {
        zombie->AttackDone(/*isAttackFisrt=*/true);  // a jumper's attack has only one blow
        Utter(EffectID::JumperAttackAgain);          // despite its name, the sound of every blow
    }
};

// ---- Between leaps

// The jumper rests until counterIdle has run out, and then decides what to do next.

class JumperOnIdle : public JumperBehaviour {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float) override {
        zombie->counterIdle -= engine::Time::Delta();
        if (zombie->counterIdle > 0 || IsFading()) return;
        zombie->counterIdle = ZombieBase::kFarAway;  // practically never; the end of the leap sets it again
        zombie->CheckJumpOrAttack();
    }
};
DESCRIBE(JumperOnIdle)

// Turns the jumper towards Goal, which is the place to which it will leap.
class JumperOnRotateToTarget : public JumperBehaviour {
    DESCRIBED(engine::StateBehaviour)
protected:
    virtual Vec3 Goal() { return zombie->DesJump; }

private:
    // The parameters AlreadyLockatTarget and RotateType are meant for choosing a clip for the turn. The
    // jumpers' controllers don't have them yet, so setting them does nothing.
    void Enter() override {
        constexpr float kFacesGoal = 5;  // degrees
        constexpr float kTurnsLeft = 0, kTurnsRight = 1;
        des = Goal();
        const engine::SceneObject& jumper = zombie->Object();
        const Vec3 toGoal = (des - zombie->Position()).Flat();
        zombie->SetBool(DAnimParam::AlreadyLockatTarget,
                        Angle(jumper.Forward().Flat(), toGoal) <= kFacesGoal);
        zombie->SetFloat(DAnimParam::RotateType, jumper.ToLocal(des).x < 0 ? kTurnsLeft : kTurnsRight);
    }
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= timeStartRot))
            zombie->RotateToTarget(des, (timeEndRot - timeStartRot) * State().length);
    }

    float timeStartRot = 0, timeEndRot = 1;  // the turn begins and ends after these parts of the clip
    Vec3 des;                                // the place to which the jumper turns
};
DESCRIBE(JumperOnRotateToTarget, timeStartRot, timeEndRot)

// Turns the jumper towards its target. Despite the name, plain jumpers do so too, after each leap.
class JumperEliteOnRotateToTarget : public JumperOnRotateToTarget {
    DESCRIBED(JumperOnRotateToTarget)
    Vec3 Goal() override { return zombie->GetDesJumpAttack(); }
};
DESCRIBE(JumperEliteOnRotateToTarget)

// On the state in which the elite jumper turns towards its target. Chooses where an attack would land.
class JumperEliteOnBeginIdle : public JumperBehaviour {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->SetDesJumpAttack(); }
};
DESCRIBE(JumperEliteOnBeginIdle)

// The shriek before each attack warns the player. In its first half, the jumper turns towards him.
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

// The jumper is in the air from timeStartJump to timeEndJump.
class JumperLeap : public JumperBehaviour {
    DESCRIBED(engine::StateBehaviour)
protected:
    void TakeOffWhenDue(float progress) {
        if (moment.ComesNow(progress >= timeStartJump))
            zombie->Jump((timeEndJump - timeStartJump) * State().length);
    }
    // Resets the parameter that led to the leap, so that the animator doesn't begin another one.
    void End(engine::NameHash leapParameter, float secondsOfRest) {
        zombie->SetFloat(DAnimParam::JumpSpeed, 1);
        zombie->SetBool(leapParameter, false);
        zombie->counterIdle = secondsOfRest;
    }

private:
    float timeStartJump = 0, timeEndJump = 1;
};
DESCRIBE(JumperLeap, timeStartJump, timeEndJump)

// A leap to a jumper point.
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

// A leap at the target, which strikes after the landing. The jumper leaps back without a rest.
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
    void Exit() override { End(DAnimParam::Attack, /*secondsOfRest=*/0); }

    float timeAttackDone = 1;  // the part of the clip after which the blow lands
    Moment blow;
};
DESCRIBE(JumperOnAttack, timeAttackDone)

// The elite jumper's second blow. It follows an attack, and needs no leap.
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

    float timeAttackDone = 1;  // as in JumperOnAttack
};
DESCRIBE(JumperOnAttackAgain, timeAttackDone)

// ---- Knocked down

// Hits that the jumper takes while it gets up don't knock it down again.
class JumperOnStandUp : public JumperBehaviour {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float) override { zombie->SetBool(DAnimParam::IsBehit, false); }
    void Exit() override { zombie->counterIdle = 0; }  // the next decision comes at once
};
DESCRIBE(JumperOnStandUp)

// The jumper doesn't flinch. Only damage that knocks it down leads to this state.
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
