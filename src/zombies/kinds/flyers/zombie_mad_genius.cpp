#include <cmath>

#include "battle/gameplay.h"
#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/audio/sound_source.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "terms/d_layer.h"
#include "terms/effect_id.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/gear/zombie_equipment_new.h"
#include "zombies/kinds/bystanders.h"
#include "zombies/kinds/flyers/hovering_zombie.h"
#include "zombies/kinds/flyers/mad_genius_bottle.h"

namespace Orvale {

// Hovers on a jet pack and raises those who fall near his area. Only when nobody else is left does he throw
// at the player. Killed, he crashes and explodes among the others.
class ZombieMadGenius final : public HoveringZombie {
    DESCRIBED(HoveringZombie)
public:
    using Body = MadGeniusBottle::Body;

    bool CanThrowUp() override { return false; }
    void UpdateAddWaitingRevive() override {}

    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        HoveringZombie::StartAction(zombieID, appType, pos, index, zombieRotate);
        TargetRevive = nullptr;
        hasCrashed = false;
        HideAllPoisions();
        CreateObj();
        JetPackSFX->SetPitch(1 + engine::Random::Range(-0.3f, 0.3f));
        JetPackSFX->Play();
        SoundManager::instance()->ZombieBeginMove(*this, ZOMBIE_TYPE());
        return true;
    }

    // ---- Bottles
    void CreateObj() {
        constexpr int kBottleRow = 14;
        Bottle().Init(kBottleRow, *zombieEquipmentNew);
        Bottle().Object().SetParent(BottlePos.Get());
        Bottle().Object().SetLocalPosition({});
    }
    void SetTargetThrowObj(const Body& target) { Bottle().target = target; }
    // At the player without a target. One that was shot out of his hand is not thrown.
    void ThrowObj(const Body& target) {
        if (Bottle().CurState != EquipmentNew::MyState::Live) return;
        if (target)
            Bottle().ThrowTo(target, ReviveTarget);
        else
            Bottle().ThrowTo(*GetTarget());
        IndexBottle = (IndexBottle + 1) % MadGeniusBottles.size();
    }
    void HideAllPoisions() {
        for (const auto& bottle : MadGeniusBottles) bottle->Hide();
    }

    // ---- Raising the dead
    static void ReviveTarget(const Body& target) {
        if (target && Gameplay::instance()->RemoveZombieWaitingRevive(*target)) target->Revive(0.5f);
    }
    bool CanRevive(const ZombieNormalNew& zombie) const override {
        return Distance(zombie.Pelvis->Position(), AreaCentre()) < ReviveRange;
    }
    void CheckAttackSpeed() override {
        if (!IsLiving()) return;
        Gameplay& battle = *Gameplay::instance();
        if (TargetRevive && !battle.IsZombieWaitingRevive(*TargetRevive)) TargetRevive = nullptr;
        const bool isDue = (attackTimer -= engine::Time::Delta()) <= 0;
        if (isDue && !TargetRevive) TargetRevive = battle.GetZombieWaitingRevive(*this);

        const bool isReady = isDue && !GetBool(DAnimParam::TakeOutBottle);
        if (isReady && TargetRevive) TargetRevive->AddListIsReviving(this);
        SetBool(DAnimParam::IsCanRevive, isReady && TargetRevive);
        SetBool(
            DAnimParam::IsCanAttack,
            isReady && !TargetRevive && battle.OnlyZombieLeftByType(engine::Index(ZombieModel::MadGenius)));
    }

    using ZombieBase::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        if (isDeadAlready) return;
        SetBool(DAnimParam::IsDead, true);
        BaseDead(part, skill, strength, skillType);
        SetMovingState(MyMovingState::Dead);
        boxCollider->SetEnabled(true);
        rigidbody->SetKinematic(false);
        rigidbody->SetGravity(true);
        JetPackSFX->Stop();
        if (TargetRevive) TargetRevive->RemoveListIsReviving(this);
    }
    void Despawn(bool force) override {
        rigidbody->SetKinematic(true);
        JetPackSFX->Stop();
        if (Bottle().CurState == EquipmentNew::MyState::Live) Bottle().Hide();
        HoveringZombie::Despawn(force);
    }

    Body TargetRevive;

private:
    MadGeniusBottle& Bottle() const { return *MadGeniusBottles.at(IndexBottle); }

    void SetMovingState(MyMovingState state) override {
        HoveringZombie::SetMovingState(state);
        counterOffset = sway = 0;
        SetMyColliderProperties(state != MyMovingState::MoveInArea);
    }
    void SetMyColliderProperties(bool blastFly) {
        boxCollider->SetCentre(blastFly ? Vec3{0, 0.25f, 0} : Vec3{});
        boxCollider->SetSize(blastFly ? Vec3{1.5f, 1, 2} : Vec3{1.5f, 2, 1.5f});
    }

    // He faces whom he throws at next.
    void Hover() override {
        if (Distance(Position(), nextPosition) <= 0.1f) counterPos = 0;
        Drift(sway * offsetYRange);
        TurnTowards(
            ((TargetRevive ? TargetRevive->Pelvis->Position() : GetTargetPosition()) - Position()).Flat(),
            0.2f);
        UpdateOffset(engine::Time::Delta());
    }
    void UpdateOffset(float dt) {
        sway = std::sin((counterOffset += dt) * offsetSpeed);
        SetTurn(Turn() * engine::Rotation::Euler(0, 0, sway * offsetAngleRange));
    }

    // ---- The crash
    void OnFrame() override {
        HoveringZombie::OnFrame();
        if (!IsActing() || MyMovingStateRef != MyMovingState::Dead || hasCrashed) return;
        desAlphaForward = {30, 0, 0};
        TurnTowards(Object().Forward().Flat(), 0.2f);
    }
    // Nothing else stops his fall, so his collider stays a trigger.
    void OnTriggerEnter(engine::Collider& other) override {
        if (MyMovingStateRef != MyMovingState::Dead ||
            other.Object().Layer() != engine::Index(DLayer::Ground) || std::exchange(hasCrashed, true))
            return;
        EffectPoolManager::instance()->SpawnEffAt(Explosion, Position());
        for (const auto& victim : Bystanders::Within(*this, ExplosionRange)) {
            if (!victim->CanAffect()) continue;
            victim->PlayAnimBehitNoneCutStateBehit(ZombiePart::None, AnimSkill::None);
            Bystanders::Hurt(*victim, nullptr, victim->TotalHP() * ExplosionDamageRatio);
        }
        Sound(EffectID::Gas_Explosion);
        DespawnNextFrame();
    }
    void OnDestroy() override {
        HoveringZombie::OnDestroy();
        for (const auto& bottle : MadGeniusBottles)
            if (bottle) bottle->Object().Destroy();
    }

    float offsetAngleRange = 10, offsetYRange = 1, offsetSpeed = 2;
    float ReviveRange = 5;  // around his area
    float ExplosionRange = 5, ExplosionDamageRatio = 0.2f;
    std::string Explosion;
    ObjectRef BottlePos;
    std::vector<engine::Ref<MadGeniusBottle>> MadGeniusBottles;  // used in turn
    engine::Ref<engine::SoundSource> JetPackSFX;

    std::size_t IndexBottle = 0;
    float counterOffset = 0, sway = 0;  // he bobs and rolls by it, -1 to 1
    bool hasCrashed = false;
};
DESCRIBE(ZombieMadGenius, offsetAngleRange, offsetYRange, offsetSpeed, ReviveRange, ExplosionRange,
         ExplosionDamageRatio, Explosion, BottlePos, MadGeniusBottles, JetPackSFX)

class MadGeniusOnAttack : public ZombieStateBehaviour<ZombieMadGenius> {
    DESCRIBED(engine::StateBehaviour)
protected:
    void Enter() override { zombie->ResetAttackTimer(); }
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= NormalizedTime && !IsFading())) zombie->ThrowObj(target);
    }

    float NormalizedTime = 0;
    ZombieMadGenius::Body target;
};
DESCRIBE(MadGeniusOnAttack, NormalizedTime)

class MadGeniusOnRevive : public MadGeniusOnAttack {
    DESCRIBED(MadGeniusOnAttack)
    void Enter() override {
        constexpr int kFirstCackle = 1168;
        MadGeniusOnAttack::Enter();
        target = zombie->TargetRevive;
        zombie->SetTargetThrowObj(target);
        zombie->Sound(EffectID{kFirstCackle + engine::Random::Range(0, 4)});
    }
};
DESCRIBE(MadGeniusOnRevive)

class MadGeniusOnTakeOutBottle : public ZombieStateBehaviour<ZombieMadGenius> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float progress) override {
        if (!moment.ComesNow(progress >= NormalizedTime && !IsFading())) return;
        zombie->CreateObj();
        zombie->SetBool(DAnimParam::TakeOutBottle, false);
    }

    float NormalizedTime = 0;
};
DESCRIBE(MadGeniusOnTakeOutBottle, NormalizedTime)

class MadGeniusOnBehit : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Exit() override { zombie->ClearBools({DAnimParam::IsBehit, DAnimParam::IsBehitSkill}); }
};
DESCRIBE(MadGeniusOnBehit)

}  // namespace Orvale
