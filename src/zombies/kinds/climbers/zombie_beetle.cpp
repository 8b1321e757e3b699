#include "zombies/kinds/climbers/surface_walker.h"

#include "battle/level/zombie_destination_limit.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "terms/skill_type.h"
#include "zombies/behaviours/zombie_state_behaviour.h"

namespace Orvale {

// Leaps at the player's face and bursts there.
class ZombieBeetle final : public SurfaceWalker {
    DESCRIBED(SurfaceWalker)
public:
    static constexpr float AttackRange = ZombieDestinationLimit::kBeetleRange;

    void SetAction(const std::string& strAction) override {
        SurfaceWalker::SetAction(strAction);
        EndRouteAtPlayer();
    }
    Vec3 ShuffledDestination() override {
        FindTargetPlayer();
        return ZombieDestinationLimit::Instance()->ShuffledBeetleDestination(*NewAgent);
    }
    float GetAttackRange() override { return AttackRange; }
    void OnNearTargetOffset(Vec3) override {}
    void UpdateLookAtTarget(bool isAttackObjectInteraction, float counter, bool skipY) override {
        if (myState != MyState::Attack)
            SurfaceWalker::UpdateLookAtTarget(isAttackObjectInteraction, counter, skipY);
    }

    void OnAttack() {
        SetMyState(MyState::Attack);
        SetAgentEnable(false);
    }
    void AttackDone() override {
        SurfaceWalker::AttackDone();
        Dead(ZombiePart::Head, AnimSkill::None, AnimStrength::Normal, Skill_Type::None);
    }

private:
    void DeadEffect() override {
        jump->SetEnabled(false);
        SurfaceWalker::DeadEffect();
        if (myState == MyState::OnNavmesh) Splatter();
    }
};
DESCRIBE(ZombieBeetle)

class OnBeelteAttack : public ZombieStateBehaviour<ZombieBeetle> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->OnAttack();
        const engine::SceneObject& eye = GameHub::instance()->player->mainCamera->Object();
        const Vec3 landing = eye.Position() + eye.Forward() - eye.Up() * 0.25f;
        zombie->JumpTo(landing, engine::Rotation::Look(landing - zombie->Position()),
                       {timeStartJump, timeEndJump}, State().length, speed);
    }
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= timeEndJump)) zombie->AttackDone();
    }

    float timeStartJump = 0.5f, timeEndJump = 0.95f, speed = 20;
};
DESCRIBE(OnBeelteAttack, timeStartJump, timeEndJump, speed)

}  // namespace Orvale
