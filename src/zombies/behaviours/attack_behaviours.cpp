#include "effects/sound_manager.h"
#include "engine/animation/clip.h"
#include "engine/core/time.h"
#include "zombies/behaviours/zombie_state_behaviour.h"

// These behaviours belong to the states in which an enemy attacks. Each calls the enemy at the moment of the
// clip at which the blow lands. The clip's progress goes from 0 to 1.
namespace Orvale {

// The usual attack: one or two blows in each clip.
class OnAttack : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->ResetAttackTimer();
        counter = zombie->SetAnimAttack();
        SoundManager::instance()->ZombieAttack(*zombie, zombie->ZOMBIE_TYPE());
        second.Reset();
        wasFading = true;
    }
    // No blow lands while one clip fades into the other. Only the first frame of a fade still counts: on a
    // slow machine, this may be the first frame after the moment of a blow near the end of the clip.
    void Frame(float progress) override {
        const bool isFading = IsFading();
        const bool isWithinFade = wasFading && isFading;
        wasFading = isFading;
        if (isWithinFade) return;
        zombie->UpdateAttack(progress);
        if (moment.ComesNow(counter.x > 0 && progress >= counter.x)) {
            const bool hitsObstacle = zombie->GetBool(DAnimParam::AttackObjectInteraction);
            zombie->AttackDone(/*isAttackFisrt=*/true);
            // If the first blow breaks an obstacle, there is no second one: the player stands far behind it.
            const bool isBroken = hitsObstacle && !zombie->GetBool(DAnimParam::AttackObjectInteraction);
            if (isBroken) counter.y = 0;
        }
        if (second.ComesNow(counter.y > 0 && progress >= counter.y))
            zombie->AttackDone(/*isAttackFisrt=*/false);
    }

    engine::Vec2 counter;  // the parts of the clip at which the first and the second blow land; 0 for no blow
    Moment second;         // the second blow; `moment` is the first
    bool wasFading = true;
};
DESCRIBE(OnAttack)

// An attack with one blow. The animation controller says when the blow lands. (For OnAttack, SetAnimAttack
// says so.)
class OnAttackBrute : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
protected:
    void Enter() override {
        zombie->ResetAttackTimer();
        zombie->SetAnimAttack();
    }
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= attackDoneNornalize)) zombie->AttackDone();
    }

    float attackDoneNornalize = 0;  // the part of the clip after which the blow lands
};
DESCRIBE(OnAttackBrute, attackDoneNornalize)

// The same, with the sound of an attack.
class OnAttackToad : public OnAttackBrute {
    DESCRIBED(OnAttackBrute)
    void Enter() override {
        OnAttackBrute::Enter();
        SoundManager::instance()->ZombieAttack(*zombie, zombie->ZOMBIE_TYPE());
    }
};
DESCRIBE(OnAttackToad)

// The strike at the end of a charge. The next attacks are usual ones.
class OnAttackFirst : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->ResetAttackTimer(); }
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= normalizedTime)) zombie->AttackFirstDone();
    }
    void Exit() override { zombie->SetBool(DAnimParam::FirstAttack, false); }

    float normalizedTime = 0;  // the part of the clip after which the blow lands
};
DESCRIBE(OnAttackFirst, normalizedTime)

// The attack with a drill, which hurts again and again until the state ends.
class OnAttackLoop : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        counter = 0;
        zombie->BeginAttackLoop();
    }
    void Frame(float) override {
        if (animator->Speed() <= 0 || IsFading()) return;
        counter += engine::Time::Delta();
        if (counter < interval) return;
        zombie->AttackLoopHit();
        counter = 0;
    }
    void Exit() override { zombie->EndAttackLoop(); }

    float counter = 0, interval = 0.25f;  // seconds since the last damage, and between two
};
DESCRIBE(OnAttackLoop, interval)

// An enemy with a gun aims until he may attack again, so this makes the clip exactly as long as that time.
// Before his first shot he aims at the clip's usual speed.
class OnAiming : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        if (zombie->GetBool(DAnimParam::FirstAttack)) {
            zombie->SetBool(DAnimParam::FirstAttack, false);
            zombie->attackTimer = 0;
            return zombie->SetFloat(DAnimParam::AnimAimingMultiplier, 1);
        }
        zombie->ResetAttackTimer();
        const auto clips = animator->NextClips(Layer());
        if (!clips.empty() && zombie->attackTimer > 0)
            zombie->SetFloat(DAnimParam::AnimAimingMultiplier, clips.front()->Length() / zombie->attackTimer);
    }
};
DESCRIBE(OnAiming)

}  // namespace Orvale
