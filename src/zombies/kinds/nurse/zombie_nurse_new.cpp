#include "config/tables/enemies/config_zombie.h"
#include "effects/sound_manager.h"
#include "engine/animation/controller.h"
#include "terms/effect_id.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/zombie_special_new.h"

namespace Orvale {

// The Head Nurse. Her head can't be shot off. If she is of level 2 and her head has taken enough damage,
// tentacles break out of it, and her health doubles. ZombieNurse is another nurse, who throws syringes.
//
// Two numbers are easily confused. `zbLevel` is her level in the table, and never changes. `LevelState`, and
// all names with "LV2", tell whether the tentacles are out.
class ZombieNurseNew final : public ZombieSpecialNew {
    DESCRIBED(ZombieSpecialNew)
public:
    // ZombieSpecialNew::Init is left out on purpose. Until the tentacles come out, she uses the controller
    // that the walkers share, and only ZombieNormalNew::Init sets it.
    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave) override {
        ZombieNormalNew::Init(zombieid, biasHealth, egg, wave);
        // A nurse of level 2 attacks at this distance even through walls, until her tentacles come out. With
        // 0, the base class also looks for a clear line to the player.
        attackRange = zbLevel == 2 ? zombieConfig->AttackRange : 0;
    }
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        const bool hasStarted = ZombieSpecialNew::StartAction(zombieID, appType, pos, index, zombieRotate);
        // headHP of her table row, changed in the same proportion as her whole health.
        LV2Trigger = totalHP * zombieConfig->headHP / zombieConfig->totalHP;
        LevelState = 1;
        SetGoLV2Enable(false);
        return hasStarted;
    }

    bool IsLV2() const { return LevelState == 2; }  // the tentacles have come out
    // Shows either the tentacles or her head.
    void SetGoLV2Enable(bool shown) {
        for (const ObjectRef& tentacles : GoLV2Enable) tentacles->SetActive(shown);
        headPart->Object().SetActive(!shown);
    }

    using ZombieBase::SubHeadHP;
    // Always false, because damage never takes her head off.
    bool SubHeadHP(double damage) override {
        if (isDead()) return false;
        LV2Trigger -= damage;
        if (LV2Trigger > 0) return false;
        LV2Trigger = kEndlessHP;
        if (zbLevel == 2) Transform();
        return false;
    }
    // The bar widens as soon as her head has taken enough damage, even if her level allows no tentacles.
    void ShowHPBar() override {
        ZombieSpecialNew::ShowHPBar();
        if (LV2Trigger == kEndlessHP) ScaleHealthBar(kWideBar);
    }

    AnimAttackType GetAttackType() override {
        return IsLV2() ? AnimAttackType::NurseTentacle : ZombieSpecialNew::GetAttackType();
    }
    engine::Vec2 SetAnimAttack() override {
        constexpr engine::Vec2 kOneLash{0.6f, 0};  // when 60 % of the clip have passed
        return IsLV2() ? kOneLash : ZombieSpecialNew::SetAnimAttack();
    }
    // A nurse with tentacles can't be revived.
    bool WaitingRevive() override { return !IsLV2() && ZombieSpecialNew::WaitingRevive(); }
    // At level 2, a killing hit pushes her body half as hard as usual.
    float forceModify() const override { return zbLevel == 2 ? 0.005f : ZombieSpecialNew::forceModify(); }

private:
    static constexpr Vec3 kWideBar{2, 1, 1};  // times the usual size of a health bar

    void OnCreate() override {
        ZombieSpecialNew::OnCreate();
        LV2RuntimeAnimatorController = animator->GetController();
    }

    void Transform() {  // the tentacles break out
        totalHP *= 2;
        SetCurTotalHP(2 * CurTotalHP());
        ScaleHealthBar(kWideBar);
        LevelState = 2;

        const bool crawls = animator->GetFloat(DAnimParam::BodyState) > 0;
        // The new controller begins with default parameters, so the important ones are set again.
        animator->SetController(LV2RuntimeAnimatorController);
        SetBool(DAnimParam::IsLock, beLocked);
        CalcularMoveSpeed(/*randomAnim=*/true);  // also chooses new clips for walking and standing
        SetAgentIsStopped(true);
        if (bodyState == BodyState::Full)
            animator->Play(DAnimParam::BreakHead);  // the roar, see OnNurseBreakHead
        else
            GoOnWithoutLeg(crawls);
        attackRange = 0;            // from now on she needs a clear line to the player, see Init
        _beHitPart.clear();         // the hits for which she has not flinched yet
        headPart->DisableDetect();  // shots go through the place of her head
        SoundManager::instance()->ZombieStopMove(*this);
        Sound(EffectID::NurseTentacleAppear, /*addPitch=*/0, /*volume=*/1, /*delay=*/0.25f);
    }

    // With one leg she can't stand and roar, so the tentacles show at once. If she isn't on the ground yet,
    // she falls now.
    void GoOnWithoutLeg(bool crawls) {
        SetGoLV2Enable(true);
        if (!crawls) return SetBool(DAnimParam::LostLeg, true);
        SetChoice(DAnimParam::BodyState, bodyState);
        LostLegDone();
        animator->Play(DAnimParam::Idle);
    }

    std::vector<ObjectRef> GoLV2Enable;  // the tentacles
    // The controller of her template, for the time after the tentacles have come out.
    engine::Ref<engine::Controller> LV2RuntimeAnimatorController;
    // The damage that her head must still take before the tentacles come out; kEndlessHP after that.
    double LV2Trigger = 0;
};
DESCRIBE(ZombieNurseNew, GoLV2Enable)

// The roar during which the tentacles come out.
class OnNurseBreakHead : public ZombieStateBehaviour<ZombieNurseNew> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= normalizedTime)) zombie->SetGoLV2Enable(true);
    }
    void Exit() override {
        // If a leg is shot off, the roar ends early. This shows the tentacles if they aren't out yet.
        constexpr float kEndOfClip = 1;
        Frame(kEndOfClip);
        zombie->ClearBools({DAnimParam::IsLockBehit, DAnimParam::IsBehit});
    }

    float normalizedTime = 0.4f;  // the part of the clip after which the tentacles show
};
DESCRIBE(OnNurseBreakHead, normalizedTime)

// On the same state as OnNurseBreakHead. Hits can't interrupt the roar.
class OnNurseChangeLV2 : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->SetBool(DAnimParam::IsLockBehit, true); }
};
DESCRIBE(OnNurseChangeLV2)

}  // namespace Orvale
