#include "engine/navigation/navigation_agent.h"
#include "zombies/d_anim_param.h"
#include "zombies/zombie_special_new.h"

namespace Orvale {

// A heavy walker who staggers only once for each of some shares of his health.
class ZombieBrute final : public ZombieSpecialNew {
    DESCRIBED(ZombieSpecialNew)
public:
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        marksLeft = beHitMarkBaseOnHPRate;
        return ZombieSpecialNew::StartAction(zombieID, appType, pos, index, zombieRotate);
    }

    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override {
        beHitPart.clear();
        const auto passed = std::find_if(marksLeft.rbegin(), marksLeft.rend(),
                                         [this](double share) { return CurTotalHP() / totalHP < share; });
        if (passed == marksLeft.rend()) return;
        marksLeft.erase(std::next(passed).base());
        SetBool(DAnimParam::IsBehit, true);
    }

    void ForcedLostBody() override {
        bodyPart->DisableDetect();
        bodyPart->Object().SetActive(false);
    }

    void SetAgentPriority(int) override { NewAgent->SetPriority(IsTargetReached(false) ? 1 : 2); }

    // His steps carry him all the way.
    void SetAgentSpeed() override {
        SetApplyRootMotion(!WayPointPath);
        ApplyAgentSpeed();
    }

    void ShowHPBar() override {
        ZombieSpecialNew::ShowHPBar();
        ScaleHealthBar(Vec3::One() * 2);
    }

    AnimAttackType GetAttackType() override { return AnimAttackType::RushAttack; }

    using ZombieBase::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        DieByClip(part, skill, strength, skillType);
    }

private:
    std::vector<double> beHitMarkBaseOnHPRate, marksLeft;
};
DESCRIBE(ZombieBrute, beHitMarkBaseOnHPRate)

}  // namespace Orvale
