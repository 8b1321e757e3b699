#include "engine/navigation/navigation_agent.h"
#include "zombies/d_anim_param.h"
#include "zombies/zombie_special_new.h"

namespace Orvale {

// A heavy walker whom most hits don't move. He staggers only when his health has fallen below one of the
// shares in `beHitMarkBaseOnHPRate`, and once for each of them.
class ZombieBrute final : public ZombieSpecialNew {
    DESCRIBED(ZombieSpecialNew)
public:
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        marksLeft = beHitMarkBaseOnHPRate;
        return ZombieSpecialNew::StartAction(zombieID, appType, pos, index, zombieRotate);
    }

    // Called after hits in place of the usual flinches. If a strong hit passes two shares at once, only the
    // lower share is used up. The next hit then makes him stagger for the higher share.
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override {
        beHitPart.clear();
        const auto passed = std::find_if(marksLeft.rbegin(), marksLeft.rend(),
                                         [this](double share) { return CurTotalHP() / totalHP < share; });
        if (passed == marksLeft.rend()) return;
        marksLeft.erase(std::next(passed).base());  // `passed` as a forward iterator
        SetBool(DAnimParam::IsBehit, true);
    }

    void ForcedLostBody() override {  // called when a saw has cut him through
        bodyPart->DisableDetect();
        bodyPart->Object().SetActive(false);
    }

    // Other walkers always make way for him, so the usual priority is ignored. The agent with the lowest
    // number goes first.
    void SetAgentPriority(int) override { NewAgent->SetPriority(IsTargetReached(/*raycast=*/false) ? 1 : 2); }

    // The steps of his clip carry him right up to the player. Other walkers are moved by their agent for the
    // last metres. The agent moves the brute only on the way to a jump (`WayPointPath`).
    void SetAgentSpeed() override {
        SetApplyRootMotion(!WayPointPath);
        ApplyAgentSpeed();
    }

    void ShowHPBar() override {
        ZombieSpecialNew::ShowHPBar();
        ScaleHealthBar(Vec3::One() * 2);
    }

    // His blows leave the same mark on the screen as the ram of an athlete.
    AnimAttackType GetAttackType() override { return AnimAttackType::RushAttack; }

    using ZombieBase::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        DieByClip(part, skill, strength, skillType);
    }

private:
    std::vector<double> beHitMarkBaseOnHPRate;  // shares of his health, the highest first
    std::vector<double> marksLeft;              // the shares that have not made him stagger in this life
};
DESCRIBE(ZombieBrute, beHitMarkBaseOnHPRate)

}  // namespace Orvale
