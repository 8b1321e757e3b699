/*
 * Gives a walker one opening attack at double damage. Enter sets rushAttack, which keeps him from
 * standing still and turns the first OnPlayerReached into RushHitTarget; two seconds later that
 * routine clears the flag, and the walker's own behaviour takes over.
 */
#include "zombies/classic/state_managers.h"
#include "zombies/classic/zombie_walk.h"

namespace Orvale {

// Comes in a rush that no bullet stops and that ends in a blow of twice the damage. Then he is a walker.
class ZombieAthlete final : public ZombieWalk {
    DESCRIBED(ZombieWalk)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Athlete; }
    float AGENT_RADIUS() const override { return 0.5f; }
    float RaidbossRadius() const override { return 3.3f; }
    void CacheStateManager() override { SetStateManager<ZombieAthleteStateManager>(); }

    void ZombieUpdate(float deltaTime) override {
        if (!rushAttack || GetCurrentState() != ZombieState::BeHit) ZombieWalk::ZombieUpdate(deltaTime);
    }

private:
    void Enter(AppearanceType appType) override {
        // Kept because the rush overwrites damage: 10 becomes 20, and the next ordinary attack
        // puts 10 back.
        baseDamage = damage;
        rushAttack = true;
        hasRushHit = false;
        ZombieWalk::Enter(appType);
    }

    bool MayStandStill(float deltaTime) override {
        return !rushAttack && ZombieWalk::MayStandStill(deltaTime);
    }

    void OnPlayerReached(float deltaTime) override {
        StopNavigation();
        if (!rushAttack) {
            damage = baseDamage;
            ZombieWalk::OnPlayerReached(deltaTime);
        } else if (!std::exchange(hasRushHit, true)) {
            damage = 2 * baseDamage;
            StartRoutine(RushHitTarget());
        }
    }

    engine::Routine<> RushHitTarget() {
        Attack(GetTarget(), ZombieModel::None);
        co_await engine::Seconds(2);
        rushAttack = false;
        if (!IsLiving()) co_return;
        // The locks and the queued state are cleared before Idle, so that nothing left from the
        // rush stands in its way.
        stateManager->UnLockAll();
        stateManager->nextState = ZombieState::None;
        stateManager->SetMoveSpeed(originalSpeed);
        Idle();
    }

    double baseDamage = 0;
    bool hasRushHit = false;
};
DESCRIBE(ZombieAthlete)

}  // namespace Orvale
