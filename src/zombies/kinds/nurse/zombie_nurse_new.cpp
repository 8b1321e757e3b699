#include "config/tables/enemies/config_zombie.h"
#include "effects/sound_manager.h"
#include "engine/animation/controller.h"
#include "terms/effect_id.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/zombie_special_new.h"

namespace Orvale {

// Her head can't be shot off. On level 2, enough damage to it lets tentacles out, and doubles her health.
class ZombieNurseNew final : public ZombieSpecialNew {
    DESCRIBED(ZombieSpecialNew)
public:
    // Each life begins with the walkers' controller.
    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave) override {
        ZombieNormalNew::Init(zombieid, biasHealth, egg, wave);
        attackRange = zbLevel == 2 ? zombieConfig->AttackRange : 0;
    }
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        const bool hasStarted = ZombieSpecialNew::StartAction(zombieID, appType, pos, index, zombieRotate);
        LV2Trigger = totalHP * zombieConfig->headHP / zombieConfig->totalHP;
        LevelState = 1;
        SetGoLV2Enable(false);
        return hasStarted;
    }

    bool IsLV2() const { return LevelState == 2; }
    void SetGoLV2Enable(bool shown) {
        for (const ObjectRef& tentacles : GoLV2Enable) tentacles->SetActive(shown);
        headPart->Object().SetActive(!shown);
    }

    using ZombieBase::SubHeadHP;
    bool SubHeadHP(double damage) override {
        if (isDead() || (LV2Trigger -= damage) > 0) return false;
        LV2Trigger = kEndlessHP;
        if (zbLevel == 2) Transform();
        return false;
    }
    void ShowHPBar() override {
        ZombieSpecialNew::ShowHPBar();
        if (LV2Trigger == kEndlessHP) ScaleHealthBar({2, 1, 1});
    }

    AnimAttackType GetAttackType() override {
        return IsLV2() ? AnimAttackType::NurseTentacle : ZombieSpecialNew::GetAttackType();
    }
    engine::Vec2 SetAnimAttack() override {
        return IsLV2() ? engine::Vec2{0.6f, 0} : ZombieSpecialNew::SetAnimAttack();
    }
    bool WaitingRevive() override { return !IsLV2() && ZombieSpecialNew::WaitingRevive(); }
    float forceModify() const override { return zbLevel == 2 ? 0.005f : ZombieSpecialNew::forceModify(); }

private:
    void OnCreate() override {
        ZombieSpecialNew::OnCreate();
        LV2RuntimeAnimatorController = animator->GetController();
    }

    void Transform() {
        totalHP *= 2;
        SetCurTotalHP(2 * CurTotalHP());
        ScaleHealthBar({2, 1, 1});
        LevelState = 2;

        const bool crawls = animator->GetFloat(DAnimParam::BodyState) > 0;
        animator->SetController(LV2RuntimeAnimatorController);  // which knows nothing of her
        SetBool(DAnimParam::IsLock, beLocked);
        CalcularMoveSpeed(true);
        SetAgentIsStopped(true);
        if (bodyState == BodyState::Full)
            animator->Play(DAnimParam::BreakHead);
        else
            GoOnWithoutLeg(crawls);
        attackRange = 0;
        _beHitPart.clear();
        headPart->DisableDetect();
        SoundManager::instance()->ZombieStopMove(*this);
        Sound(EffectID::NurseTentacleAppear, 0, 1, 0.25f);
    }

    // She can't stand up for her roar.
    void GoOnWithoutLeg(bool crawls) {
        SetGoLV2Enable(true);
        if (!crawls) return SetBool(DAnimParam::LostLeg, true);  // she falls
        SetChoice(DAnimParam::BodyState, bodyState);
        LostLegDone();
        animator->Play(DAnimParam::Idle);
    }

    std::vector<ObjectRef> GoLV2Enable;
    engine::Ref<engine::Controller> LV2RuntimeAnimatorController;  // her template's
    double LV2Trigger = 0;                                         // damage to the head that is still needed
};
DESCRIBE(ZombieNurseNew, GoLV2Enable)

class OnNurseBreakHead : public ZombieStateBehaviour<ZombieNurseNew> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= normalizedTime)) zombie->SetGoLV2Enable(true);
    }
    void Exit() override {
        Frame(1);  // a leg that is shot off breaks it off
        zombie->ClearBools({DAnimParam::IsLockBehit, DAnimParam::IsBehit});
    }

    float normalizedTime = 0.4f;
};
DESCRIBE(OnNurseBreakHead, normalizedTime)

class OnNurseChangeLV2 : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->SetBool(DAnimParam::IsLockBehit, true); }
};
DESCRIBE(OnNurseChangeLV2)

}  // namespace Orvale
