#pragma once

#include <optional>

#include "zombies/kinds/returning_shot.h"
#include "zombies/zombie_special_new.h"

namespace Orvale {

// Leaps onto the head of a walker and rides there, where nothing hurts it. Without a host it spits. It
// follows the head and is not put below it, since a head that bursts is switched off with all that it
// carries.
class ZombieParasiteNew final : public BurstingZombie {
    DESCRIBED(BurstingZombie)
public:
    enum class MyState { None, MoveToTarget, Parasite, Parasitic, Drop, Waiting };

    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override;

    PartRef GetPart(ZombiePart) const override { return headPart; }
    bool CanAffect() const override { return myState != MyState::Parasitic; }
    bool IsOutOfReach() const override { return !CanAffect(); }
    bool CheckAimablePart(const ZombiePartDetectOnHit& part) override {
        return CanAffect() && &part == headPart.Get();
    }
    void BeHit(PartHit hit) override;
    void BeHitSkill(SkillHit hit) override;

    Vec3 GetDestination() override {
        return ParasiticTarget ? ParasiticTarget->Position() : BurstingZombie::GetDestination();
    }
    void OnNearTargetOffset(Vec3) override {}
    void UpdateRotation() override;
    engine::Vec2 SetAnimAttack() override;
    void ActiveEffectAttackDone() { ParasiteAttack->Play(*this, AttackPos->Position(), *GetTarget()); }
    void PlayParasiticBlood();

    // ---- Up and down. Each is told the length of its clip.
    void ParasiticStart(float animationLength) { BeginFlight(hostPlace, animationLength); }
    void ParasiticDown(float animationLength);
    void ForcedDrop();

    float FindTargetRange = 10, ParasiticRange = 2, ParasiteSpeed = 10, TimeWaiting = 2;
    ObjectRef AttackPos, TailTip;
    engine::Ref<ReturningShot> ParasiteAttack;

private:
    void OnLateFrame() override;  // when the host's head has moved
    void OnDestroy() override;
    void DeadEffect() override;
    void SetMyState(MyState state);

    bool HasHost() const;
    Vec3 Seat() const;
    void Seek();
    void ChooseHost();

    void BeginFlight(Vec3 to, float animationLength);
    bool Fly(Vec3 to, const engine::Rotation& turn);  // true when it is there
    Vec3 FindLanding() const;

    MyState myState = MyState::None;
    engine::Ref<ZombieNormalNew> ParasiticTarget;
    Vec3 hostPlace;  // where he last stood; his body may be gone at once
    Vec3 startPos, endPos;
    engine::Rotation startQua;
    std::optional<float> counter;  // none until the animator begins a flight
    float totalTimeParasite = 0;
};

}  // namespace Orvale
