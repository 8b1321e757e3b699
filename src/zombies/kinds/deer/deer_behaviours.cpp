#include "engine/core/time.h"
#include "game/game_hub.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "zombies/behaviours/walking.h"
#include "zombies/kinds/deer/zombie_deer.h"

namespace Orvale {

// The deer's agent is an object of its own (Bounding). While the deer walks, the body stays exactly where the
// agent is. In the dash the agent runs ahead and waits, and the body leaps after it.

// ---- Walking and grazing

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

// Walks to the next of two places beside its spawn point, and grazes there.
class OnDeerPatrol : public Walking<ZombieDeer> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        ReleaseAgent();
        constexpr float kCalmStart = 0.5f;  // metres per second squared
        zombie->SetWalkSpeed();
        zombie->NewAgent->SetAcceleration(kCalmStart);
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
        zombie->Sound(kChews, /*addPitch=*/0, /*volume=*/0.5f);
    }

    bool endPatrol = false;  // whether the deer has arrived
};
DESCRIBE(OnDeerPatrol)

// Grazing. The clip may move the body a little, and the agent comes along.
class OnDeerAgentUpdate : public ZombieStateBehaviour<ZombieDeer> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float) override {
        if (!IsFading()) zombie->AgentUpdate();
    }
};
DESCRIBE(OnDeerAgentUpdate)

// ---- Anger. The deer stands still for some seconds and glares at the player. Nothing makes it flinch then.
// Afterwards `HaveAngry` leads its animator on to the dash.

class OnAngry : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        constexpr EffectID kBellows{1071};
        zombie->SetAgentIsStopped(true);
        zombie->SetBool(DAnimParam::InAngry, true);
        zombie->ClearBools({DAnimParam::IsBehit, DAnimParam::IsBehitSkill});
        zombie->LockFlinches();
        endtime = engine::Time::Now() + angrytime;
        const auto deer = zombie.As<ZombieDeer>();  // so far only the deer uses this state
        if (!deer) return;
        deer->SetWayPoint(nullptr);
        deer->Sound(kBellows, /*addPitch=*/0, /*volume=*/0.5f, /*delay=*/0.5f);
        deer->EnableEyes(true);
    }
    void Frame(float) override {
        constexpr float kStartOfAgent = 0.25f;  // seconds before the end
        // The flinch that made the deer angry is still fading out. At its end it would allow flinches again.
        zombie->LockFlinches();
        if (moment.ComesNow(engine::Time::Now() > endtime - kStartOfAgent) && zombie.As<ZombieDeer>()) {
            zombie->SetAgentEnable(true);
            zombie->SetAgentIsStopped(false);
        }
        if (engine::Time::Now() > endtime) zombie->SetBool(DAnimParam::HaveAngry, true);
    }
    void Exit() override {
        zombie->ClearBools({DAnimParam::IsBehit, DAnimParam::IsLockBehit, DAnimParam::IsLockBehitSkill});
    }

    float angrytime = 3;  // seconds
    float endtime = 0;    // the time of the game at which the anger ends
};
DESCRIBE(OnAngry, angrytime)

// ---- The dash. Its zigzag path is run in leaps, and each leap takes two states: in OnDeerReleaseAgent the
// agent runs ahead to the next bend, and in OnDeerJump the body leaps after it.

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
        constexpr float kLengthOfState = 0.133f;  // seconds that the agent runs at the game's usual speed
        zombie->SetAgentIsStopped(true);
        // At double speed, this state can end before the agent has run ahead. CatchUpAgent then moves it.
        if (CatchUpAgent(*zombie, startPoint, kLengthOfState)) zombie->CheckRangeAttack();
    }

    Vec3 startPoint;
};
DESCRIBE(OnDeerReleaseAgent)

class OnDeerJump : public ZombieStateBehaviour<ZombieDeer> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->Sound(EffectID::deerJump, /*addPitch=*/0, /*volume=*/0.5f, /*delay=*/0.5f);
    }
    void Frame(float) override {
        constexpr float kLeapTime = 0.2f;  // seconds; a larger value lets the body follow more slowly
        if (IsFading() || animator->Speed() <= 0) return;
        const float delta = engine::Time::Delta() * animator->Speed();
        zombie->SetPosition(SmoothDamp(zombie->Position(), zombie->NewAgent->Position(), velocity, kLeapTime,
                                       engine::kInfinity, delta));
    }

    Vec3 velocity;  // SmoothDamp keeps the speed of the body here
};
DESCRIBE(OnDeerJump)

// The thrust with the antlers at the end of the dash. The deer does this once in a life.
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
        // The player's view reels as after the blow of a boss.
        GameHub::instance()->player->cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::BossCenter);
    }
    void Exit() override { zombie->ClearBools({DAnimParam::HaveSpecialAttack, DAnimParam::InAngry}); }

    float triggerdamagenormaltime = 0.37f;  // the moment of the hit, as a part of the clip
};
DESCRIBE(OnDeerSpecialAttack, triggerdamagenormaltime)

}  // namespace Orvale
