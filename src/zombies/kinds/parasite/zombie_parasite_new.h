#pragma once

#include <optional>

#include "zombies/kinds/returning_shot.h"
#include "zombies/zombie_special_new.h"

namespace Orvale {

// The parasite leaps onto the head of a walker, its host, and rides there. Nothing hurts the parasite while
// it rides. If it finds no host, it walks to the player and spits venom at him.
//
// Its object follows the host's head, but isn't a child of the head. A head that bursts is switched off with
// all its children.
class ZombieParasiteNew final : public BurstingZombie {
    DESCRIBED(BurstingZombie)
public:
    enum class MyState {
        None,
        MoveToTarget,  // walks towards a host or the player
        Parasite,      // leaps onto the host
        Parasitic,     // rides on the host
        Drop,          // jumps down, because the host can't carry it any longer
        Waiting        // rests after the jump down
    };

    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override;

    PartRef GetPart(ZombiePart) const override { return headPart; }  // every hit counts as a hit on the head
    bool CanAffect() const override { return myState != MyState::Parasitic; }  // whether hits count
    bool IsOutOfReach() const override { return !CanAffect(); }
    bool CheckAimablePart(const ZombiePartDetectOnHit& part) override {
        return CanAffect() && &part == headPart.Get();
    }
    void BeHit(PartHit hit) override;
    void BeHitSkill(SkillHit hit) override;

    Vec3 GetDestination() override {
        return ParasiticTarget ? ParasiticTarget->Position() : BurstingZombie::GetDestination();
    }
    void OnNearTargetOffset(Vec3) override {}  // the parasite doesn't back off if it is too near the player
    void UpdateRotation() override;
    engine::Vec2 SetAnimAttack() override;
    // Despite its name, this begins the attack: the parasite spits.
    void ActiveEffectAttackDone() { ParasiteAttack->Play(*this, AttackPos->Position(), *GetTarget()); }
    void PlayParasiticBlood();  // blood where the tail stabs the host

    // ---- Onto the host and down again. `animationLength` is the length of the clip in seconds.
    void ParasiticStart(float animationLength) { BeginFlight(hostPlace, animationLength); }
    void ParasiticDown(float animationLength);
    void ForcedDrop();  // the host has lost a leg or has died, so the parasite jumps down

    float FindTargetRange = 10;  // metres within which the parasite looks for a host
    float ParasiticRange = 2;    // metres from the host at which it leaps, and at which it lands again
    float ParasiteSpeed = 10;    // metres a second in the air
    float TimeWaiting = 2;       // seconds of rest after a jump down
    ObjectRef AttackPos;         // the parasite's mouth
    ObjectRef TailTip;           // the parasite stabs its host with this
    engine::Ref<ReturningShot> ParasiteAttack;  // the venom

private:
    void OnLateFrame() override;  // not OnFrame, because the host's head must have moved before
    void OnDestroy() override;
    void DeadEffect() override;
    void SetMyState(MyState state);

    bool HasHost() const;  // false also if the host can't carry the parasite any longer
    Vec3 Seat() const;     // the place on the host's head
    void Seek();
    void ChooseHost();

    void BeginFlight(Vec3 to, float animationLength);
    // Moves the parasite on in a flight that ends at `to` with the rotation `turn`. True when it has arrived.
    bool Fly(Vec3 to, const engine::Rotation& turn);
    Vec3 FindLanding() const;

    MyState myState = MyState::None;
    engine::Ref<ZombieNormalNew> ParasiticTarget;  // the host, or null
    Vec3 hostPlace;             // where the host stood last, because his body may vanish as soon as he dies
    Vec3 startPos, endPos;      // the ends of a flight; a leap onto the host ends at Seat instead
    engine::Rotation startQua;  // the parasite's rotation when the flight began
    // Seconds since a flight or a rest began. It is empty until the clip of the flight begins.
    std::optional<float> counter;
    float totalTimeParasite = 0;  // seconds that the flight takes
};

}  // namespace Orvale
