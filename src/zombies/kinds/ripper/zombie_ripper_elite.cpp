#include "engine/animation/animator.h"
#include "engine/audio/sound_clip.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "zombies/kinds/ripper/zombie_ripper_minion.h"

namespace Orvale {

// The Elite Ripper charges its eyes twice as long as a plain Ripper. Near the player it strikes him instead
// of firing, and no hit can stop that.
class ZombieRipperElite final : public ZombieRipperMinion {
    DESCRIBED(ZombieRipperMinion)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::RipperElite; }

    void DoNearAttackPlayer() {  // called by the clip of the blow
        if (!isDead()) GameHub::instance()->player->BeHit(damage, ZombieModel::RipperElite, this);
    }

private:
    enum class AttackType { Far = 0, Near = 1 };  // the animator uses these numbers, too

    float LaserDelayTime() const override { return 4; }
    float WanderDistance() const override { return 4.5f; }
    float GetAttackInterval() const override { return 8; }
    bool IsLaserAttack() const override { return attackType == AttackType::Far; }

    // Also chooses the attack: a blow if the player is near, else the lasers.
    bool CanAttackPlayer() override {
        attackType = IsRested() && IsOnNearRange() ? AttackType::Near : AttackType::Far;
        return attackType == AttackType::Near || ZombieRipperMinion::CanAttackPlayer();
    }

    void ShowStones(bool shown) {
        for (const ObjectRef& stone : stoneFxs) stone->SetActive(shown);
    }

    void BuildUpdateInit() override {
        ZombieRipperMinion::BuildUpdateInit();
        ShowStones(false);
    }

    void TriggerAnimator(ZombieState state) override {
        if (state == ZombieState::Attack) animator->SetInt("AttackType", static_cast<int>(attackType));
        ZombieRipperMinion::TriggerAnimator(state);
    }

    void StateAppear(StateMachine& machine, Phase phase) override {
        if (phase == Phase::Exit) ShowStones(true);
        ZombieRipperMinion::StateAppear(machine, phase);
    }

    void StateAttack(StateMachine& machine, Phase phase) override {
        ZombieRipperMinion::StateAttack(machine, phase);
        if (phase == Phase::Enter) BeginAttack();
        if (phase == Phase::Exit) EndAttack();
        if (IsLaserAttack()) {
            if (phase != Phase::Enter) return;
            PlayChargeSound();
            Charge(LaserDelayTime());
        } else if (phase == Phase::Enter) {
            PlaySound(rageSound);
        } else if (phase == Phase::Update) {
            LookAt(GetLaserAimPos());
        } else {
            SetIsInAttack(false);
        }
    }

    void StateBeHit(StateMachine&, Phase phase) override {
        if (phase == Phase::Exit) isBehit = false;
        if (phase != Phase::Update) return;
        if (CanAttackPlayer())
            OnAttackPlayer();
        else if ((Plays("Walk") || Plays("Idle")) && HasPlayedThrough())  // the flinch is over
            Trigger(ZombieState::Move);
    }

    AttackType attackType = AttackType::Far;
    std::vector<ObjectRef> stoneFxs;  // grit that surrounds it as soon as it has appeared
    Clip rageSound;
};
DESCRIBE(ZombieRipperElite, stoneFxs, rageSound, DoNearAttackPlayer)

}  // namespace Orvale
