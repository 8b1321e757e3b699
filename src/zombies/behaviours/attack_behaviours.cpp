#include "effects/sound_manager.h"
#include "engine/animation/clip.h"
#include "engine/core/time.h"
#include "zombies/behaviours/zombie_state_behaviour.h"

namespace Orvale {

// The usual attack: one blow, or two, for each entry.
class OnAttack : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->ResetAttackTimer();
        counter = zombie->SetAnimAttack();
        SoundManager::instance()->ZombieAttack(*zombie, zombie->ZOMBIE_TYPE());
        second.Reset();
        wasFading = true;
    }
    // Nothing lands while the clip fades in or out. The first frame of a fade still counts: on a slow machine
    // a late blow falls due only there.
    void Frame(float progress) override {
        const bool isFading = IsFading();
        if (std::exchange(wasFading, isFading) && isFading) return;
        zombie->UpdateAttack(progress);
        if (moment.ComesNow(counter.x > 0 && progress >= counter.x)) {
            const bool hitsObstacle = zombie->GetBool(DAnimParam::AttackObjectInteraction);
            zombie->AttackDone(true);
            // It is broken, and the player stands far behind it.
            if (hitsObstacle && !zombie->GetBool(DAnimParam::AttackObjectInteraction)) counter.y = 0;
        }
        if (second.ComesNow(counter.y > 0 && progress >= counter.y)) zombie->AttackDone(false);
    }

    engine::Vec2 counter;
    Moment second;
    bool wasFading = true;
};
DESCRIBE(OnAttack)

// A blow at a moment of the state's own.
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

    float attackDoneNornalize = 0;
};
DESCRIBE(OnAttackBrute, attackDoneNornalize)

class OnAttackToad : public OnAttackBrute {
    DESCRIBED(OnAttackBrute)
    void Enter() override {
        OnAttackBrute::Enter();
        SoundManager::instance()->ZombieAttack(*zombie, zombie->ZOMBIE_TYPE());
    }
};
DESCRIBE(OnAttackToad)

// The strike at the end of a charge.
class OnAttackFirst : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->ResetAttackTimer(); }
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= normalizedTime)) zombie->AttackFirstDone();
    }
    void Exit() override { zombie->SetBool(DAnimParam::FirstAttack, false); }

    float normalizedTime = 0;
};
DESCRIBE(OnAttackFirst, normalizedTime)

// A drill hurts for as long as it is held.
class OnAttackLoop : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        counter = 0;
        zombie->BeginAttackLoop();
    }
    void Frame(float) override {
        if (animator->Speed() <= 0 || IsFading() || (counter += engine::Time::Delta()) < interval) return;
        zombie->AttackLoopHit();
        counter = 0;
    }
    void Exit() override { zombie->EndAttackLoop(); }

    float counter = 0, interval = 0.25f;
};
DESCRIBE(OnAttackLoop, interval)

// Stretches the aiming to the time between two attacks. The first shot comes at once.
class OnAiming : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        if (zombie->GetBool(DAnimParam::FirstAttack)) {
            zombie->SetBool(DAnimParam::FirstAttack, false);
            zombie->attackTimer = 0;
            return zombie->SetFloat(DAnimParam::AnimAimingMultiplier, 1);
        }
        zombie->ResetAttackTimer();
        if (const auto clips = animator->NextClips(Layer()); !clips.empty() && zombie->attackTimer > 0)
            zombie->SetFloat(DAnimParam::AnimAimingMultiplier, clips.front()->Length() / zombie->attackTimer);
    }
};
DESCRIBE(OnAiming)

}  // namespace Orvale
