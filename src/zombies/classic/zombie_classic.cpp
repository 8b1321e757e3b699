#include "zombies/classic/zombie_classic.h"

#include "battle/props/obj_tube.h"
#include "battle/props/obj_window.h"
#include "battle/props/obstacle_base.h"
#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "effects/particle_effects.h"
#include "effects/sound_manager.h"
#include "engine/physics/collider.h"
#include "game/helpers/d_define.h"
#include "terms/model_status.h"
#include "zombies/body/zombie_model_data.h"
#include "zombies/classic/zombie_state_manager.h"
#include "zombies/zombie_effect.h"

namespace Orvale {

DESCRIBE(ZombieClassic)

// ---- The start of a life

// Does one step in each frame, so that new enemies don't slow the game down. ZombieBase has the first steps.
void ZombieClassic::UpdateInit() {
    using enum InitState;
    const InitState step = initZombieState;
    ZombieBase::UpdateInit();
    switch (step) {
        case INIT_STEP_SUB_1:
            if (!firstPose && bipTransform) firstPose.emplace(*bipTransform);
            if (firstPose) firstPose->Rest();
            moveSpeed = 1;
            ResetLife();
            break;
        case INIT_STEP_SUB_2:
            PrepareStates();
            SetEnableAnimation(false);  // the enemy may wait for minutes until the battle needs him
            if (!willStartAction) livingState = ZombieLivingState::ZOMBIE_INIT_PENDING;
            break;
        case INIT_STEP_SUB_3:
            ShowModel();
            livingState = ZombieLivingState::ZOMBIE_INITIALIZED;
            break;
        default:
            return;
    }
    initZombieState = InitState{engine::Index(step) + 1};
}

void ZombieClassic::ShowModel() {
    ZombieModelData::instance()->ActivateModel(ZOMBIE_TYPE(), ModelStatus::Full, *this);
}

bool ZombieClassic::StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index,
                                float zombieRotate) {
    if (isDespawned) Init(zombieID, biashealth, /*egg=*/nullptr, zombie_WaveInBattle - 1);  // from 0
    if (!ZombieBase::StartAction(zombieID, appType, pos, index, zombieRotate)) return false;
    willStartAction = false;
    curDistanceToTarget = kFarAway;
    SetEnableAnimation(true);
    FindTargetPlayer();
    Enter(appType);
    return true;
}

bool ZombieClassic::StepTowardsAction() {
    using enum ZombieLivingState;
    if (willStartAction && IsInitialized())
        StartAction(zombieID, zombieAppType, zombieStartPos, index, zombieRotateY);
    if (IsOneOf(livingState, {ZOMBIE_DESPAWNED, ZOMBIE_INIT_PENDING})) return false;
    if (IsInitialized()) return isStartedAction;
    UpdateInit();
    return false;
}

void ZombieClassic::UpdateAnimation() {
    if (isInRagdoll && !isDeadAlready) return;
    // A copy of the pointer, because this call may give the enemy another AnimationManager.
    const auto tables = animManager;
    if (tables) tables->Update();
}

// Bosses are left out, because BossFrame::Fall removes them.
void ZombieClassic::HandleDead() {
    if (IsBoss()) return;
    if (isDeadByIceExplosion) return Despawn(false);  // Despawn ignores its argument
    if (isDeadImmediate) {
        ZombieEffect::instance()->PlayEffectExplosionZombie(posEffexplore, LastShotPlayer);
    } else if (deadByToxic) {
        EffectPoolManager::instance()->SpawnEffAt(PoisonCloud(), Position());
    } else if (deadbyexplosion) {
        if (const auto& effects = ParticleEffects::instance()) {
            effects->EffZombieExplosion()->SetPosition(bodyPart ? bodyPart->Position() : Position());
            effects->EffZombieExplosion()->Emit();
        }
    } else {
        return;
    }
    SoundManager::instance()->ZombieExplosivePart(partDead);
    Despawn(!isDeadImmediate);
}

// ---- Fences, windows and glass tanks (ObjTube), which have the tag of windows

// He attacks a fence that is between him and the player. Windows and tanks break as he comes through them in
// his entrance; enemies on a route also break them later.
void ZombieClassic::OnTriggerEnter(engine::Collider& other) {
    constexpr float kTankDelay = 0.5f;  // seconds until a tank breaks
    const std::string& tag = other.Object().Tag();
    const bool isAppearing = !stateManager || stateManager->currentState == ZombieState::Appear;
    if (tag == DDefine::FenceTag && !isAppearing) {
        const auto obstacle = other.Get<ObstacleBase>();
        if (obstacle && targetPlayer() && isBehindWall(GetTargetPosition())) AttackObstacle(*obstacle);
    } else if (tag == DDefine::WindowTag && (isAppearing || !IsWalkingKind())) {
        if (const auto window = other.Get<ObjWindow>())
            window->Broken(Object());
        else if (const auto tube = other.Get<ObjTube>())
            tube->Broken(Object(), kTankDelay);
    }
}

void ZombieClassic::AttackObstacle(ObstacleBase& obs) {
    if (!obs.IsStanding()) return;
    curObs = obs;
    obs.AddToStuckList(*this);
    Attack(GetTarget(), ZombieModel::None);
}

bool ZombieClassic::IsAtObstacle() const { return curObs && curObs->IsStanding(); }

void ZombieClassic::LeaveObstacle() {
    if (const auto obstacle = std::exchange(curObs, nullptr)) obstacle->RemoveFromStuckList(*this);
    stopbyobstacle = false;
}

}  // namespace Orvale
