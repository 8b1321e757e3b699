/*
 * Runs a thrower whose attack is spread over several calls. CanThrow decides by distance and
 * sight, Strike picks a plain or a swollen flask, and AttackDone then takes a flask from the ring
 * or, if one is in hand, throws it. A swollen flask grows in a routine kept in swelling, which
 * DropPoison and HideAllPoisions stop. In death, UpdateDead hides the flasks and starts the
 * delayed burst.
 */
#include "core/global_layers_mask.h"
#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "game/helpers/c_debug.h"
#include "player/player_controller.h"
#include "zombies/classic/state_managers.h"
#include "zombies/classic/zombie_walk.h"
#include "zombies/kinds/thrown_ring.h"

namespace Orvale {

// Throws flasks from where he sees the player, and bursts a moment after his death. An attack has two
// events: the first puts a flask into his hand, the second throws it.
class ZombieScientist final : public ZombieWalk {
    DESCRIBED(ZombieWalk)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Scientist; }
    float AGENT_RADIUS() const override { return 0.6f; }
    int AGENT_PRIORITY() const override { return 25; }
    void CacheStateManager() override { SetStateManager<ZombieScientistStateManager>(); }

    // Can't be pushed while attackAfterAppear is set, nor when the last to shoot him was a
    // hologram.
    bool CanPushBack() override {
        return !attackAfterAppear && !(LastShotPlayer && LastShotPlayer->isHologram);
    }
    bool CanPushBackV2() override { return CanPushBack(); }
    bool IsTargetReached(bool) override { return CanThrow(); }

    bool CanThrow() override {
        // Without a target the answer is no. With attackAfterAppear set, having a target is
        // enough, whatever the distance and the view.
        if (!targetPlayer() || attackAfterAppear) return targetPlayer();
        // Distance is tested first, so a target out of range costs no ray.
        return Distance(Position(), GetTargetPosition()) < distance && CheckSeePlayer();
    }

    void ResumeNavigation() override {
        // One that attacks after appearing holds his place, so calls to resume, such as that in
        // CallOnMissPartChange, do nothing for him.
        if (!attackAfterAppear) ZombieWalk::ResumeNavigation();
    }

    void AttackDone() override {
        // ThrowPoison sets this when the attack begins, and either event of the attack clears it.
        hasAttackPlayer = false;
        CDebug::Log("AttackDone");
        goPoisons.InHand() ? goPoisons.Throw(*this) : PreparePoison();
    }

    void DropPoison() override {
        // Stopped before the flask is let go, or the routine would go on scaling it.
        swelling.Stop();
        goPoisons.Drop();
    }

    void HideAllPoisions() {
        swelling.Stop();
        goPoisons.HideAll();
    }

    void CallOnMissPartChange() override {
        ResumeNavigation();
        ZombieWalk::CallOnMissPartChange();
    }

    void SetSlowMotion(float animSp) override {
        ZombieWalk::SetSlowMotion(animSp);
        goPoisons.SlowMotion(animSp);
    }

    void ResumeSlowMotion() override {
        ZombieWalk::ResumeSlowMotion();
        goPoisons.SlowMotion(1);
    }

    void Explose(bool despawn) override {
        // UpdateDead asks for this again and again; the flag lets one routine start until Enter
        // clears it.
        if (!std::exchange(isExploded, true)) StartRoutine(ExploseDelay(despawn));
    }

private:
    static constexpr AnimAttackType kPlainFlask = AnimAttackType::Throw_Poison,
                                    kSwollenFlask = AnimAttackType::Gun2;

    void OnCreate() override {
        ZombieWalk::OnCreate();
        if (!boomExplore.empty()) EffectPoolManager::instance()->InitOneTime(boomExplore, 5);
        if (!poisonExplore.empty()) EffectPoolManager::instance()->InitOneTime(poisonExplore, 3);
    }

    void OnDestroy() override { goPoisons.DestroyAll(); }
    float FacingTolerance() const override { return 5; }
    std::string PoisonCloud() const override { return "Effects/Ef_PoisonExplosion_Red_01"; }

    void Enter(AppearanceType appType) override {
        using enum AppearanceType;
        isExploded = isSeePlayer = false;
        firstTimeAttack = true;
        FullModel->SetActive(true);
        HalfModel->SetActive(false);
        // A Normal entrance becomes ClimbUp, and with attackAfterAppear so does any other except
        // JumpUp and CreepOut, which stay as they are.
        const bool climbs = (attackAfterAppear || appType == Normal) && !IsOneOf(appType, {JumpUp, CreepOut});
        ZombieWalk::Enter(climbs ? ClimbUp : appType);
        if (appType == JumpUp) StartRoutine(JumpUpFromBelow());
    }

    // Takes about 1.1 seconds: half a second waiting two units below the start, half a second of
    // jump to half a unit above it, and a tenth to settle. The explorer is given back first and
    // navigation starts last, so that it begins from the final place.
    engine::Routine<> JumpUpFromBelow() {
        GiveBackExplorer();
        SetPosition(zombieStartPos - Vec3{0, 2, 1});
        co_await engine::Seconds(0.5f);
        engine::Tween::Jump(Object(), zombieStartPos + Vec3::Up() * 0.5f, 0.5f, 1, 0.5f);
        co_await engine::Seconds(0.5f);
        engine::Tween::Move(Object(), zombieStartPos, 0.1f);
        co_await engine::Seconds(0.1f);
        if (IsLiving()) stateManager->UnLockAll();
        InitNavigation();
    }

    bool CheckSeePlayer() {
        // Within a quarter of a second the last answer is used again: a check at 10.0 holds until
        // 10.25, so a player who has just hidden may still count as seen.
        if (engine::Time::Now() < lastTimeCheckSeePlayer) return isSeePlayer;
        lastTimeCheckSeePlayer = engine::Time::Now() + 0.25f;
        return isSeePlayer =
                   !IsBlocked(GetTargetPosition(), HeadPosition(), GlobalLayersMask::GroundMask, 0.5f);
    }

    void Strike() override { ThrowPoison(); }

    void ThrowPoison() {
        // The first throw after Enter is plain; later ones are plain or swollen with even chances.
        const bool isPlain = std::exchange(firstTimeAttack, false) || engine::Random::Value() < 0.5f;
        hasAttackPlayer = true;
        stateManager->Throw(isPlain ? kPlainFlask : kSwollenFlask);
    }

    void PreparePoison() {
        OBThrowByZombie& flask = goPoisons.Take(*this);
        // The attack type chosen in ThrowPoison is read back here, so it must not change between
        // the strike and its first event.
        if (stateManager->attackType == kSwollenFlask) swelling = StartRoutine(StrengthenPoison(flask));
    }

    engine::Routine<> StrengthenPoison(engine::Ref<OBThrowByZombie> flask) {
        co_await engine::Seconds(1);
        // Size grows by one per second, so the swelling takes about 0.35 seconds after the first
        // second of waiting. Then the flask's first child gives way to its second.
        for (float size = 1; size < 1.35f; size += engine::Time::Delta()) {
            flask->Object().SetLocalScale(Vec3::One() * size);
            co_await engine::NextFrame();
        }
        flask->obThrow->Child(0).SetActive(false);
        flask->obThrow->Child(1).SetActive(true);
    }

    void UpdateDead() override {
        // Done while the previous state is not yet Dead, which is when he has just died.
        if (stateManager->prevState != ZombieState::Dead) HideAllPoisions();
        ZombieWalk::UpdateDead();
        if (!isDespawned) Explose(true);
    }

    engine::Routine<> ExploseDelay(bool despawn) {
        if (despawn) HalfModel->SetActive(false);
        co_await engine::Seconds(1.25f);
        const float size = Object().Scale().x;
        // He may have been despawned during the wait, and then no blast is shown.
        if (!isDespawned)
            EffectPoolManager::instance()->SpawnEffAt(boomExplore, Position() + Vec3::Up() * (size / 2),
                                                      size);
        FullModel->SetActive(false);
        if (despawn) Despawn(true);
    }

    float distance = 8;
    std::string boomExplore, poisonExplore;
    ObjectRef FullModel, HalfModel;
    ThrownRing goPoisons;
    engine::RoutineHandle swelling;
    bool isSeePlayer = false, firstTimeAttack = true, isExploded = false;
    float lastTimeCheckSeePlayer = 0;  // when the next may be made
};
DESCRIBE(ZombieScientist, distance, boomExplore, poisonExplore, FullModel, HalfModel, goPoisons)

}  // namespace Orvale
