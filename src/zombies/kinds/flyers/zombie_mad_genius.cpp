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

// The mad genius hovers on a jet pack. He throws bottles at dead enemies near his attack area, which bring
// them back to life. He throws bottles at the player only if nobody but mad geniuses is left. When he dies,
// he crashes and explodes, which hurts the enemies near him and not the player.
class ZombieMadGenius final : public HoveringZombie {
    DESCRIBED(HoveringZombie)
public:
    using Body = MadGeniusBottle::Body;

    bool CanThrowUp() override { return false; }
    void UpdateAddWaitingRevive() override {}  // nobody brings a mad genius back to life

    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        HoveringZombie::StartAction(zombieID, appType, pos, index, zombieRotate);
        TargetRevive = nullptr;
        hasCrashed = false;
        HideAllPoisions();
        CreateObj();
        JetPackSFX->SetPitch(1 + engine::Random::Range(-0.3f, 0.3f));  // so that two of them sound different
        JetPackSFX->Play();
        SoundManager::instance()->ZombieBeginMove(*this, ZOMBIE_TYPE());
        return true;
    }

    // ---- Bottles
    void CreateObj() {                  // takes the next bottle into his hand
        constexpr int kBottleRow = 14;  // in ConfigEquipmentNew
        Bottle().Init(kBottleRow, *zombieEquipmentNew);
        Bottle().Object().SetParent(BottlePos.Get());
        Bottle().Object().SetLocalPosition({});
    }
    void SetTargetThrowObj(const Body& target) { Bottle().target = target; }
    // Throws the bottle at the dead enemy `target`, or at the player if `target` is empty. If the player has
    // shot the bottle out of his hand, nothing is thrown.
    void ThrowObj(const Body& target) {
        if (Bottle().CurState != EquipmentNew::MyState::Live) return;
        if (target)
            Bottle().ThrowTo(target, ReviveTarget);
        else
            Bottle().ThrowTo(*GetTarget());
        IndexBottle = (IndexBottle + 1) % MadGeniusBottles.size();
    }
    void HideAllPoisions() {  // hides the bottles
        for (const auto& bottle : MadGeniusBottles) bottle->Hide();
    }

    // ---- Bringing enemies back to life
    static void ReviveTarget(const Body& target) {
        constexpr float kHealth = 0.5f;  // a part of the full health
        if (target && Gameplay::instance()->RemoveZombieWaitingRevive(*target)) target->Revive(kHealth);
    }
    bool CanRevive(const ZombieNormalNew& zombie) const override {
        return Distance(zombie.Pelvis->Position(), AreaCentre()) < ReviveRange;
    }
    // When the next throw is due, this looks for a dead enemy and tells the animator at whom he throws.
    void CheckAttackSpeed() override {
        if (!IsLiving()) return;
        Gameplay& battle = *Gameplay::instance();
        if (TargetRevive && !battle.IsZombieWaitingRevive(*TargetRevive)) TargetRevive = nullptr;
        attackTimer -= engine::Time::Delta();
        const bool isDue = attackTimer <= 0;
        if (isDue && !TargetRevive) TargetRevive = battle.GetZombieWaitingRevive(*this);

        const bool isReady = isDue && !GetBool(DAnimParam::TakeOutBottle);   // the genius holds a bottle
        if (isReady && TargetRevive) TargetRevive->AddListIsReviving(this);  // the body must not dissolve now
        SetBool(DAnimParam::IsCanRevive, isReady && TargetRevive);
        const bool mayAttackPlayer =
            isReady && !TargetRevive && battle.OnlyZombieLeftByType(engine::Index(ZombieModel::MadGenius));
        SetBool(DAnimParam::IsCanAttack, mayAttackPlayer);
    }

    using ZombieBase::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        if (isDeadAlready) return;
        SetBool(DAnimParam::IsDead, true);
        // BaseDead does what every death needs. Instead of the usual fall, gravity lets him crash.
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

    Body TargetRevive;  // the dead enemy whom he brings back to life next

private:
    MadGeniusBottle& Bottle() const { return *MadGeniusBottles.at(IndexBottle); }

    void SetMovingState(MyMovingState state) override {
        HoveringZombie::SetMovingState(state);
        counterOffset = 0;
        sway = 0;
        SetMyColliderProperties(state != MyMovingState::MoveInArea);
    }
    // The box that shots meet. With `blastFly` he flies fast and lies flat in the air. Otherwise he hovers
    // upright.
    void SetMyColliderProperties(bool blastFly) {
        boxCollider->SetCentre(blastFly ? Vec3{0, 0.25f, 0} : Vec3{});
        boxCollider->SetSize(blastFly ? Vec3{1.5f, 1, 2} : Vec3{1.5f, 2, 1.5f});
    }

    // He drifts from one random place to the next without a pause. He faces his next target: a dead enemy or
    // the player.
    void Hover() override {
        constexpr float kReached = 0.1f;   // metres
        constexpr float kTurnTime = 0.2f;  // seconds
        const bool hasArrived = Distance(Position(), nextPosition) <= kReached;
        if (hasArrived) counterPos = 0;  // then Drift picks the next place at once
        Drift(sway * offsetYRange);
        const Vec3 aim = TargetRevive ? TargetRevive->Pelvis->Position() : GetTargetPosition();
        TurnTowards((aim - Position()).Flat(), kTurnTime);
        UpdateOffset(engine::Time::Delta());
    }
    void UpdateOffset(float dt) {  // rolls to the left and right
        counterOffset += dt;
        sway = std::sin(counterOffset * offsetSpeed);
        SetTurn(Turn() * engine::Rotation::Euler(0, 0, sway * offsetAngleRange));
    }

    // ---- The crash
    void OnFrame() override {
        HoveringZombie::OnFrame();
        if (!IsActing() || MyMovingStateRef != MyMovingState::Dead || hasCrashed) return;
        constexpr Vec3 kHeadFirst{30, 0, 0};  // degrees
        constexpr float kTurnTime = 0.2f;     // seconds
        desAlphaForward = kHeadFirst;
        TurnTowards(Object().Forward().Flat(), kTurnTime);
    }
    // Called when he falls through something. His collider is a trigger, which doesn't stop him, so only the
    // ground ends his fall.
    void OnTriggerEnter(engine::Collider& other) override {
        const bool isGround = other.Object().Layer() == engine::Index(DLayer::Ground);
        if (MyMovingStateRef != MyMovingState::Dead || !isGround || hasCrashed) return;
        hasCrashed = true;
        EffectPoolManager::instance()->SpawnEffAt(Explosion, Position());
        for (const auto& victim : Bystanders::Within(*this, ExplosionRange)) {
            if (!victim->CanAffect()) continue;  // guns and skills can't aim at this enemy now
            victim->PlayAnimBehitNoneCutStateBehit(ZombiePart::None, AnimSkill::None);
            Bystanders::Hurt(*victim, /*player=*/nullptr, victim->TotalHP() * ExplosionDamageRatio);
        }
        Sound(EffectID::Gas_Explosion);
        DespawnNextFrame();
    }
    void OnDestroy() override {
        HoveringZombie::OnDestroy();
        for (const auto& bottle : MadGeniusBottles)
            if (bottle) bottle->Object().Destroy();
    }

    float offsetAngleRange = 10;        // degrees that he rolls to each side while he hovers
    float offsetYRange = 1;             // metres that he bobs up and down
    float offsetSpeed = 2;              // how fast he rolls and bobs, in radians a second
    float ReviveRange = 5;              // metres around the middle of his area
    float ExplosionRange = 5;           // metres
    float ExplosionDamageRatio = 0.2f;  // the damage of his crash, as a part of each victim's full health
    std::string Explosion;              // the path of the effect of his crash
    ObjectRef BottlePos;                // the genius's hand
    std::vector<engine::Ref<MadGeniusBottle>> MadGeniusBottles;  // used in turn
    engine::Ref<engine::SoundSource> JetPackSFX;

    std::size_t IndexBottle = 0;  // the bottle in his hand, or the next one
    float counterOffset = 0;      // seconds that he has hovered
    float sway = 0;               // where he is between the ends of his rolling and bobbing, from -1 to 1
    bool hasCrashed = false;
};
DESCRIBE(ZombieMadGenius, offsetAngleRange, offsetYRange, offsetSpeed, ReviveRange, ExplosionRange,
         ExplosionDamageRatio, Explosion, BottlePos, MadGeniusBottles, JetPackSFX)

// Throws a bottle at the player. The derived class below throws at a dead enemy.
class MadGeniusOnAttack : public ZombieStateBehaviour<ZombieMadGenius> {
    DESCRIBED(engine::StateBehaviour)
protected:
    void Enter() override { zombie->ResetAttackTimer(); }
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= NormalizedTime && !IsFading())) zombie->ThrowObj(target);
    }

    float NormalizedTime = 0;      // the moment of the throw, as a part of the clip
    ZombieMadGenius::Body target;  // the dead enemy; empty for the player
};
DESCRIBE(MadGeniusOnAttack, NormalizedTime)

class MadGeniusOnRevive : public MadGeniusOnAttack {
    DESCRIBED(MadGeniusOnAttack)
    void Enter() override {
        constexpr int kFirstCackle = 1168, kCackles = 4;  // the numbers of his sounds follow each other
        MadGeniusOnAttack::Enter();
        target = zombie->TargetRevive;
        zombie->SetTargetThrowObj(target);
        zombie->Sound(EffectID{kFirstCackle + engine::Random::Range(0, kCackles)});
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

    float NormalizedTime = 0;  // the moment when he has a new bottle in his hand, as a part of the clip
};
DESCRIBE(MadGeniusOnTakeOutBottle, NormalizedTime)

class MadGeniusOnBehit : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Exit() override { zombie->ClearBools({DAnimParam::IsBehit, DAnimParam::IsBehitSkill}); }
};
DESCRIBE(MadGeniusOnBehit)

}  // namespace Orvale
