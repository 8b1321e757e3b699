#include "engine/core/time.h"
#include "game/game_hub.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "zombies/behaviours/walking.h"
#include "zombies/kinds/deer/zombie_deer.h"

namespace Orvale {

// ---- At a walk the body keeps to the agent

class OnDeerWalk : public Walking<ZombieDeer> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->SetWalkSpeed();
        ReleaseAgent();
        BeginSteps();
    }
    void Frame(float) override {
        if (IsFading()) return;
        zombie->UpdateDestination();
        zombie->ForcedUpdateTransformToAgent();
    }
};
DESCRIBE(OnDeerWalk)

class OnDeerPatrol : public Walking<ZombieDeer> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        ReleaseAgent();
        zombie->SetWalkSpeed();
        zombie->NewAgent->SetAcceleration(0.5f);
        zombie->NewAgent->SetDestination(zombie->NextPatrolPos());
        endPatrol = false;
    }
    void Frame(float) override {
        constexpr EffectID kChews{1070};
        if (endPatrol) return;
        zombie->ForcedUpdateTransformToAgent();
        endPatrol = Distance(zombie->Position(), zombie->NewAgent->Destination()) <= 0.1f;
        if (!endPatrol) return;
        zombie->SetTrigger(engine::NameHash{"EatGrass"});
        zombie->Sound(kChews, 0, 0.5f);
    }

    bool endPatrol = false;
};
DESCRIBE(OnDeerPatrol)

class OnDeerAgentUpdate : public ZombieStateBehaviour<ZombieDeer> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float) override {
        if (!IsFading()) zombie->AgentUpdate();
    }
};
DESCRIBE(OnDeerAgentUpdate)

// ---- Anger: nothing makes it flinch while it glares

class OnAngry : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        constexpr EffectID kBellows{1071};
        zombie->SetAgentIsStopped(true);
        zombie->SetBool(DAnimParam::InAngry, true);
        zombie->ClearBools({DAnimParam::IsBehit, DAnimParam::IsBehitSkill});
        zombie->LockFlinches();
        endtime = engine::Time::Now() + angrytime;
        const auto deer = zombie.As<ZombieDeer>();
        if (!deer) return;
        deer->SetWayPoint(nullptr);
        deer->Sound(kBellows, 0, 0.5f, 0.5f);
        deer->EnableEyes(true);
    }
    void Frame(float) override {
        zombie->LockFlinches();  // the flinch that led here unlocks as it ends
        if (moment.ComesNow(engine::Time::Now() > endtime - 0.25f) && zombie.As<ZombieDeer>()) {
            zombie->SetAgentEnable(true);
            zombie->SetAgentIsStopped(false);
        }
        if (engine::Time::Now() > endtime) zombie->SetBool(DAnimParam::HaveAngry, true);
    }
    void Exit() override {
        zombie->ClearBools({DAnimParam::IsBehit, DAnimParam::IsLockBehit, DAnimParam::IsLockBehitSkill});
    }

    float angrytime = 3, endtime = 0;
};
DESCRIBE(OnAngry, angrytime)

// ---- The dash: the agent shoots ahead to the next bend, and the body bounds after it

class OnDeerReleaseAgent : public Walking<ZombieDeer> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->AgentUpdate();
        ReleaseAgent();
        zombie->GenZigZagPath();
        zombie->ForcedUpdateGetNextZigZagPointDestination();
        startPoint = zombie->Position();
    }
    void Frame(float) override {
        zombie->CheckRangeAttack();
        zombie->desRot = zombie->NewAgent->Turn();
    }
    void Exit() override {
        zombie->SetAgentIsStopped(true);
        if (CatchUpAgent(*zombie, startPoint, 0.133f)) zombie->CheckRangeAttack();
    }

    Vec3 startPoint;
};
DESCRIBE(OnDeerReleaseAgent)

class OnDeerJump : public ZombieStateBehaviour<ZombieDeer> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->Sound(EffectID::deerJump, 0, 0.5f, 0.5f); }
    void Frame(float) override {
        if (IsFading() || animator->Speed() <= 0) return;
        const float delta = engine::Time::Delta() * animator->Speed();
        zombie->SetPosition(SmoothDamp(zombie->Position(), zombie->NewAgent->Position(), velocity, 0.2f,
                                       engine::kInfinity, delta));
    }

    Vec3 velocity;
};
DESCRIBE(OnDeerJump)

class OnDeerSpecialAttack : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->SetAgentIsStopped(true);
        zombie->NewAgent->SetPosition(zombie->Position());
        SoundManager::instance()->PlayAudio2D(EffectID::deerSpecialAttack);
    }
    void Frame(float progress) override {
        if (!moment.ComesNow(progress >= triggerdamagenormaltime)) return;
        zombie->AttackDone();
        GameHub::instance()->player->cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::BossCenter);
    }
    void Exit() override { zombie->ClearBools({DAnimParam::HaveSpecialAttack, DAnimParam::InAngry}); }

    float triggerdamagenormaltime = 0.37f;
};
DESCRIBE(OnDeerSpecialAttack, triggerdamagenormaltime)

}  // namespace Orvale
