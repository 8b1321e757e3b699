#pragma once

#include "effects/sound_manager.h"
#include "engine/animation/clip.h"
#include "engine/navigation/navigation_agent.h"
#include "zombies/behaviours/zombie_state_behaviour.h"

namespace Orvale {

// A state in which the enemy's agent takes it along. Its exit stops the agent, so one such state must not
// lead straight into another.
template <class Zombie = ZombieNormalNew>
class Walking : public ZombieStateBehaviour<Zombie> {
protected:
    using ZombieStateBehaviour<Zombie>::zombie, ZombieStateBehaviour<Zombie>::animator;

    void ReleaseAgent() {
        zombie->SetAgentEnable(true);
        zombie->SetAgentIsStopped(false);
        cacheNormalized = 0;
        cachePosition = zombie->Position();
    }
    void BeginSteps() { SoundManager::instance()->ZombieBeginMove(*zombie, zombie->ZOMBIE_TYPE()); }
    void Exit() override {
        zombie->SetAgentIsStopped(true);
        SoundManager::instance()->ZombieStopMove(*zombie);
    }

    // Of the clip that is being entered, in metres a second.
    void ReadClipSpeed(float scale) {
        if (const auto clips = animator->NextClips(this->Layer()); !clips.empty())
            averageSpeedz = clips.front()->ForwardSpeed() * scale;
    }
    // Plays the clip as fast as its feet must go at that speed, within what still looks right.
    void MatchPace(float speed, float slowest, float fastest) {
        if (averageSpeedz <= 0) return;
        zombie->SetFloat(DAnimParam::AnimMoveMultiplier,
                         animator->MovesObject()
                             ? zombie->moveSpeed / averageSpeedz
                             : std::max(slowest, std::min(speed / averageSpeedz, fastest)));
    }
    void MatchAgentsPace() { MatchPace(zombie->NewAgent->Velocity().Length(), 1, zombie->moveSpeed); }
    // Every two cycles: has it got anywhere?
    void CheckProgress(float progress, bool mayRest) {
        if (progress - cacheNormalized < 2) return;
        const bool isHemmedIn =
            mayRest && !zombie->WayPointPath && Distance(zombie->Position(), cachePosition) < 0.1f;
        zombie->SetBool(DAnimParam::IsCanMove, !isHemmedIn);
        cacheNormalized = progress;
        cachePosition = zombie->Position();
    }

    float averageSpeedz = 0;

private:
    float cacheNormalized = 0;
    engine::Vec3 cachePosition;
};

// The agent of a kind that hops walks ahead of the body in a state of its own. At double speed that state can
// end before the agent has moved at all; this makes up for `seconds` of its way.
bool CatchUpAgent(ZombieNormalNew& zombie, engine::Vec3 startPoint, float seconds);

}  // namespace Orvale
