#include "effects/effect_pool_manager.h"
#include "engine/navigation/navigation_agent.h"
#include "services/auto_detect_country.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/kinds/thrown_ring.h"

namespace Orvale {

// Walks to his way point, if he has one, and throws flasks from there. A hit knocks the flask out of his
// hand.
class ZombieScientistNew final : public ZombieNormalNew {
    DESCRIBED(ZombieNormalNew)
public:
    static constexpr auto BoomEffect = "Effects/Ef_ZombieScientistExplosion_Red";

    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave) override {
        ZombieNormalNew::Init(zombieid, biasHealth, egg, wave);
        myRagdollState = RagdollState::None;
    }
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        attackType = AttackType::Throw;
        return ZombieNormalNew::StartAction(zombieID, appType, pos, index, zombieRotate);
    }

    void SetAgentSpeed() override { NewAgent->SetSpeed(moveSpeed); }
    void UpdateIsTargetReached() override {
        if (!WayPointPath)
            SetBool(DAnimParam::IsTargetReached, true);
        else if (IsTargetReached(false))
            WayPointPath = nullptr;
    }
    bool CheckStuckPosition() override { return true; }

    void CreateObj() {
        PoisonsObj.Take(*this);
        attackType = AttackType::ThrowSlow;
    }
    void ThrowObj() { PoisonsObj.Throw(*this); }
    void DropPoison() override { PoisonsObj.Drop(); }
    void DestroyAllStones() override { PoisonsObj.HideAll(); }

    using ZombieBase::BeHit, ZombieBase::Dead, ZombieBase::DeadDone;
    void BeHit(PartHit hit) override {
        DropPoison();
        ZombieNormalNew::BeHit(std::move(hit));
    }
    void BeHitSkill(SkillHit hit) override {
        DropPoison();
        ZombieNormalNew::BeHitSkill(std::move(hit));
    }
    void ForcedLostBody() override {}
    void ForcedLostLegs() override {}

    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        DieByClip(part, skill, strength, skillType);
        PoisonsObj.HideAll();
    }
    void DeadDone() {
        const float scale = Object().Scale().x;
        if (!AutoDetectCountry::IsKR())
            EffectPoolManager::instance()->SpawnEffAt(BoomEffect, Position() + Vec3::Up() * (scale / 2),
                                                      scale);
        ExplodeAllPartAfterDead();
        Despawn(true);
    }

    // When in the clip the flask is taken and when it is thrown: for his first throw, and for all later ones.
    std::vector<engine::Vec2> NormalizedTimeAttackMap;

private:
    void OnCreate() override {
        EffectPoolManager::instance()->InitOneTime(BoomEffect, 5);
        ZombieNormalNew::OnCreate();
    }
    void OnDestroy() override {
        ZombieNormalNew::OnDestroy();
        PoisonsObj.DestroyAll();
    }

    ThrownRing PoisonsObj;
};
DESCRIBE(ZombieScientistNew, NormalizedTimeAttackMap, PoisonsObj)

class OnScientistAttack : public ZombieStateBehaviour<ZombieScientistNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        thrown.Reset();
        if (zombie->attackType == AttackType::Throw) index = 0;
        if (zombie->attackType == AttackType::ThrowSlow) index = 1;
        zombie->SetChoice(DAnimParam::AttackType, index);
    }
    void Frame(float progress) override {
        if (IsFading()) return;
        const engine::Vec2 moments = zombie->NormalizedTimeAttackMap.at(index);
        if (moment.ComesNow(progress >= moments.x))
            zombie->CreateObj();
        else if (thrown.ComesNow(progress >= moments.y))
            zombie->ThrowObj();
    }

    Moment thrown;
    std::size_t index = 0;
};
DESCRIBE(OnScientistAttack)

class OnScientistDead : public ZombieStateBehaviour<ZombieScientistNew> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= normalizedTime)) zombie->DeadDone();
    }

    float normalizedTime = 0;
};
DESCRIBE(OnScientistDead, normalizedTime)

}  // namespace Orvale
