#include "effects/effect_pool_manager.h"
#include "engine/navigation/navigation_agent.h"
#include "services/auto_detect_country.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/kinds/thrown_ring.h"

namespace Orvale {

// The scientist throws flasks of poison. If his spawn point has a way point, he walks there first. A hit
// knocks the flask out of his hand.
class ZombieScientistNew final : public ZombieNormalNew {
    DESCRIBED(ZombieNormalNew)
public:
    static constexpr auto BoomEffect = "Effects/Ef_ZombieScientistExplosion_Red";

    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave) override {
        ZombieNormalNew::Init(zombieid, biasHealth, egg, wave);
        myRagdollState = RagdollState::None;  // the scientist bursts, so there is no body to fall
    }
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        attackType = AttackType::Throw;  // the quick clip, for his first throw
        return ZombieNormalNew::StartAction(zombieID, appType, pos, index, zombieRotate);
    }

    void SetAgentSpeed() override { NewAgent->SetSpeed(moveSpeed); }
    // He can throw at the player from any distance. So he counts as near enough if he has no way point, or as
    // soon as he has come to it.
    void UpdateIsTargetReached() override {
        if (!WayPointPath)
            SetBool(DAnimParam::IsTargetReached, true);
        else if (IsTargetReached(/*raycast=*/false))
            WayPointPath = nullptr;
    }
    // Whether he is where he was at the last check. This is always true, because he stands still to throw. So
    // he counts as stuck as soon as the player can't see him.
    bool CheckStuckPosition() override { return true; }

    void CreateObj() {  // takes a flask into his hand
        PoisonsObj.Take(*this);
        attackType = AttackType::ThrowSlow;  // only his first throw is quick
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
    // He keeps all parts of his body until he bursts.
    void ForcedLostBody() override {}
    void ForcedLostLegs() override {}

    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        DieByClip(part, skill, strength, skillType);
        PoisonsObj.HideAll();
    }
    // He bursts. In Korea the bloody effect isn't shown.
    void DeadDone() {
        const float scale = Object().Scale().x;
        const Vec3 middle = Position() + Vec3::Up() * (scale / 2);
        if (!AutoDetectCountry::IsKR()) EffectPoolManager::instance()->SpawnEffAt(BoomEffect, middle, scale);
        ExplodeAllPartAfterDead();
        Despawn(/*force=*/true);
    }

    // The first entry is for his first throw, the second for all later ones. In each, `x` is the part of the
    // clip after which he takes a flask, and `y` the part after which he throws it.
    std::vector<engine::Vec2> NormalizedTimeAttackMap;

private:
    void OnCreate() override {
        EffectPoolManager::instance()->InitOneTime(BoomEffect, /*count=*/5);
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

    Moment thrown;          // the moment of the throw; `moment` is the one in which he takes the flask
    std::size_t index = 0;  // in NormalizedTimeAttackMap; the animator chooses the clip by it, too
};
DESCRIBE(OnScientistAttack)

class OnScientistDead : public ZombieStateBehaviour<ZombieScientistNew> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= normalizedTime)) zombie->DeadDone();
    }

    float normalizedTime = 0;  // the part of the clip after which he bursts
};
DESCRIBE(OnScientistDead, normalizedTime)

}  // namespace Orvale
