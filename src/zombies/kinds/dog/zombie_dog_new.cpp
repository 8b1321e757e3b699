#include "engine/core/random.h"
#include "engine/navigation/navigation_agent.h"
#include "game/game_hub.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/kinds/prowler.h"

namespace Orvale {

// Fast. From level 2 on it pounces from afar, once, unless it is hurt badly while it crouches. The hellhound,
// level 3, comes over the player's shoulder, and what hurts it on its way counts, too.
class ZombieDogNew final : public Prowler {
    DESCRIBED(ZombieSpecialNew)
public:
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::Dog; }
    AnimAttackType GetAttackType() override { return AnimAttackType::DogBite; }

    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave) override {
        ZombieNormalNew::Init(zombieid, biasHealth, egg, wave);
    }
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        constexpr float kPounce = 5;
        const bool hasStarted = Prowler::StartAction(zombieID, appType, pos, index, zombieRotate);
        SetBool(DAnimParam::HaveSpecialAttack, zbLevel >= 2);
        additionalAttackRange = zbLevel >= 2 ? kPounce : 0;
        snarl->SetActive(false);
        return hasStarted;
    }

    void SetAgentSpeed() override {
        NewAgent->SetSpeed(moveSpeed);
        SetApplyRootMotion(false);
    }
    bool IsTargetReached(bool) override {
        return curDistanceToTarget < GetAttackRange() + additionalAttackRange;
    }

    void CheckHPRateWhenStartSpecialAttack() {
        hpRateAtStartSpecialAttack = IsHellhound() ? 1 : CurTotalHP() / totalHP;
    }
    void CheckCancleSpecialAttack() {
        const double lost = hpRateAtStartSpecialAttack - CurTotalHP() / totalHP;
        if (!InBlockStep() || lost <= (IsHellhound() ? hellhoundLetsGoAt : hpRateLoseCancleSpecialAttack))
            return;
        ClearBools({DAnimParam::InBlockStep, DAnimParam::IsLock});
        additionalAttackRange = 0;
        snarl->SetActive(false);
        if (IsHellhound()) Sound(EffectID::dogDeath);  // it whines
    }
    void Growl() {
        if (IsHellhound())
            snarl->SetActive(true);
        else
            Sound(EffectID::DogGrowl, engine::Random::Range(-0.1f, 0.1f));
    }

    using Prowler::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        snarl->SetActive(false);
        Prowler::Dead(part, skill, strength, skillType);
    }

    float additionalAttackRange = 0;
    float hpRateLoseCancleSpecialAttack = 0.25f, hellhoundLetsGoAt = 0.5f;  // shares of its health
    ObjectRef snarl;                                                        // the hellhound's voice

private:
    bool IsHellhound() const { return zbLevel == 3; }
    void OnFrame() override {
        Prowler::OnFrame();
        if (IsActing() && !beLocked) SetBool(DAnimParam::IsLock, false);
    }

    double hpRateAtStartSpecialAttack = 1;
};
DESCRIBE(ZombieDogNew, hpRateLoseCancleSpecialAttack, hellhoundLetsGoAt, snarl)

// It crouches until `counterStep1`, flies at the player, bites at `counterStep2` and drops back.
class OnDogSpecialAttack : public ZombieStateBehaviour<ZombieDogNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->CheckHPRateWhenStartSpecialAttack();
        zombie->SetBool(DAnimParam::IsInSpecialAttack, true);
        zombie->SetBool(DAnimParam::InBlockStep, true);
        zombie->SetBool(DAnimParam::HaveSpecialAttack, false);
        engine::Tween::CompleteAllOf(zombie->Object());
        zombie->Growl();
        step = Step::Crouch;
    }
    void Frame(float progress) override {
        zombie->ForedUpdateShadow(true);
        flight.Speed(animator->Speed());
        if (step == Step::Crouch) {
            zombie->CheckCancleSpecialAttack();
            if (progress >= counterStep1 && zombie->InBlockStep()) Leap();
        } else if (step == Step::Leap && progress >= counterStep2) {
            Bite();
        }
    }
    void Exit() override {
        zombie->ClearBools({DAnimParam::IsInSpecialAttack, DAnimParam::InBlockStep});
        zombie->ForedUpdateShadow(false);
        zombie->additionalAttackRange = 0;
        engine::Tween::CompleteAllOf(zombie->Object());
    }

    void Leap() {
        step = Step::Leap;
        const Vec3 feet = GameHub::instance()->player->Position() - Vec3::Up() * 1.7f;
        const Vec3 away = (zombie->Position() - feet).Normalized();
        landingPos = feet + away * landsAt;
        landingPos = engine::Navigation::Nearest(landingPos, 5).value_or(landingPos);
        MoveTo(feet + away * bitesAt, 0.48f);
    }
    void Bite() {
        step = Step::Land;
        zombie->AttackFirstDone();
        GameHub::instance()->player->cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::BossCenter);
        MoveTo(landingPos, 0.34f);
        zombie->Sound(EffectID::DogAttackSpecial, engine::Random::Range(-0.1f, 0.1f));
    }
    void MoveTo(Vec3 point, float seconds) {
        engine::Tween::CompleteAllOf(zombie->Object());
        flight = engine::Tween::Move(zombie->Object(), point, seconds).Ease(engine::Ease::OutCubic);
    }

    float counterStep1 = 0, counterStep2 = 0;
    float bitesAt = 1.75f, landsAt = 2;  // metres from the player
    enum class Step { Crouch, Leap, Land } step = Step::Crouch;
    engine::Tween flight;
    Vec3 landingPos;
};
DESCRIBE(OnDogSpecialAttack, counterStep1, counterStep2, bitesAt, landsAt)

}  // namespace Orvale
