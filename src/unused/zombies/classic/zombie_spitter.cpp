/*
 * Keeps a walker at range and hurts the target by a timed ball. AttacksFromAfar waits for
 * nextTimeVommit to run out and starts the throw; ThrowDone then launches the ball and sets the
 * wait anew. The damage is dealt by AttackPlayer when the ball's flight ends. One ball is cloned
 * at the first throw and reused, so a new flight replaces the one before.
 */
#include "config/tables/enemies/config_zombie.h"
#include "engine/render/camera.h"
#include "engine/render/particle_system.h"
#include "engine/scene/template.h"
#include "player/i_enemy_target.h"
#include "zombies/classic/zombie_state_manager.h"
#include "zombies/classic/zombie_walk.h"

namespace Orvale {

// Never strikes: he stops a few metres away and spits a ball that can't be dodged.
class ZombieSpitter final : public ZombieWalk {
    DESCRIBED(ZombieWalk)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Spitter; }
    void InitMeshes() override {}

    bool CanThrow() override {
        // A missing part of any kind ends his spitting, as does a lock or a wall between him and
        // the target.
        return targetPlayer() && !beLocked && misspart == ZombiePart::None &&
               Distance(Position(), GetTargetPosition()) < myAttackRange &&
               !isBehindWall(GetTargetPosition());
    }

    void ThrowDone() override {
        if (!_ballInstance) _ballInstance = _ball->Clone(Object().Parent());
        if (targetPlayer()) AttackPosionPlayer();
        // Set even if the target is gone by now, or the wait would stay at zero and he would throw
        // again at once.
        ResetVomit();
    }

    void ResetAfterPushing() override {
        ZombieWalk::ResetAfterPushing();
        ResetVomit();
    }

    void ZombieUpdate(float deltaTime) override {
        // The wait stands still while he is locked.
        if (!beLocked) nextTimeVommit -= deltaTime;
        const ZombieState state = GetCurrentState();
        if (state == ZombieState::Move) nextTimeVommit = 0;  // he spits as soon as he stops
        // Being hit starts the whole wait again.
        if (state == ZombieState::BeHit) ResetVomit();
        if (state == ZombieState::Throw) {
            RotateTowardsPlayer(deltaTime);
            StopNavigation();
        }
        ZombieWalk::ZombieUpdate(deltaTime);
    }

private:
    void OnDestroy() override {
        // The ball hangs from his parent, not from him, so it has to be destroyed separately.
        if (_ballInstance) _ballInstance->Destroy();
        // The end of the flight calls back into this object, so the flight must not outlive it.
        flight.Kill();
    }

    float FacingTolerance() const override { return 2.5f; }
    bool MayStandStill(float deltaTime) override {
        return CanThrow() || ZombieWalk::MayStandStill(deltaTime);
    }
    void OnPlayerReached(float) override { StandStill(); }
    // An AttackSpeed of 2000 makes a wait of 2.
    void ResetVomit() { nextTimeVommit = AttackSpeed() / 1000; }

    bool AttacksFromAfar(float deltaTime) override {
        if (!IsSafeToChangeState() || !CanThrow()) return false;
        if (nextTimeVommit <= 0) {
            stateManager->UnLock(AnimLock::Attacking);
            Throw();
            UpdateNavigationPosition(true, deltaTime);
            PauseNavigation();
        } else if (!_poisonEff->IsPlaying()) {
            _poisonEff->Play();
        }
        // True while waiting too, since he is busy with this attack although nothing has been
        // thrown yet.
        return true;
    }

    void AttackPosionPlayer() {
        const IEnemyTarget& target = *targetPlayer();
        // For the main player the ball goes to the camera, for others to the target's position.
        // The point is fixed here and doesn't follow later movement.
        const Vec3 aim = target.IsMain() ? target.mainCamera->Position() : GetTargetPosition();
        _ballInstance->SetActive(true);
        _ballInstance->SetPosition(_mouth->Position());
        _ballInstance->LookAt(aim);
        flight.Kill();
        flight = engine::Tween::Move(*_ballInstance, aim, 1).OnEnd([this] { AttackPlayer(); });
    }

    void AttackPlayer() {
        // The target is looked up again on arrival, as it may have gone during the second of
        // flight.
        if (IEnemyTarget* target = targetPlayer())
            target->BeHit(damage, ZombieModel{zombieConfig->zombieType}, this);
        _ballInstance->SetActive(false);
    }

    engine::Ref<engine::ParticleSystem> _poisonEff;
    engine::TemplateRef _ball;
    ObjectRef _mouth, _ballInstance;
    engine::Tween flight;
    float nextTimeVommit = 0, myAttackRange = 6;
};
DESCRIBE(ZombieSpitter, _poisonEff, _ball, _mouth, myAttackRange)

}  // namespace Orvale
