#include "zombies/kinds/climbers/surface_walker.h"

#include "battle/level/zombie_destination_limit.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "terms/skill_type.h"
#include "zombies/behaviours/zombie_state_behaviour.h"

namespace Orvale {

// The beetle crawls up to the player, leaps at his face and bursts there.
class ZombieBeetle final : public SurfaceWalker {
    DESCRIBED(SurfaceWalker)
public:
    static constexpr float AttackRange = ZombieDestinationLimit::kBeetleRange;

    void SetAction(const std::string& strAction) override {
        SurfaceWalker::SetAction(strAction);
        EndRouteAtPlayer();
    }
    Vec3 ShuffledDestination() override {  // a random place on a wall from which the beetle can attack
        FindTargetPlayer();
        return ZombieDestinationLimit::Instance()->ShuffledBeetleDestination(*NewAgent);
    }
    float GetAttackRange() override { return AttackRange; }
    // Other enemies step back when they are too near to the player. The beetle doesn't.
    void OnNearTargetOffset(Vec3) override {}
    void UpdateLookAtTarget(bool isAttackObjectInteraction, float counter, bool skipY) override {
        if (myState != MyState::Attack)  // in the attack, the leap turns the beetle
            SurfaceWalker::UpdateLookAtTarget(isAttackObjectInteraction, counter, skipY);
    }

    void OnAttack() {
        SetMyState(MyState::Attack);
        SetAgentEnable(false);
    }
    void AttackDone() override {
        SurfaceWalker::AttackDone();  // hurts the player
        // The beetle bursts.
        Dead(ZombiePart::Head, AnimSkill::None, AnimStrength::Normal, Skill_Type::None);
    }

private:
    void DeadEffect() override {
        jump->SetEnabled(false);
        SurfaceWalker::DeadEffect();
        if (myState == MyState::OnNavmesh) Splatter();  // in the air there is no surface to stain
    }
};
DESCRIBE(ZombieBeetle)

// The leap at the player's face. The beetle's controller spells the name like this.
class OnBeelteAttack : public ZombieStateBehaviour<ZombieBeetle> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->OnAttack();
        const engine::SceneObject& eye = GameHub::instance()->player->mainCamera->Object();
        const Vec3 landing = eye.Position() + eye.Forward() - eye.Up() * 0.25f;  // a metre before his face
        zombie->JumpTo(landing, engine::Rotation::Look(landing - zombie->Position()),
                       {timeStartJump, timeEndJump}, State().length, speed);
    }
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= timeEndJump)) zombie->AttackDone();
    }

    float timeStartJump = 0.5f, timeEndJump = 0.95f;  // take-off and landing, as parts of the clip
    float speed = 20;                                 // the gravity for JumpTo, in metres per second squared
};
DESCRIBE(OnBeelteAttack, timeStartJump, timeEndJump, speed)

}  // namespace Orvale
