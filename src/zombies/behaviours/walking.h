#pragma once

#include "effects/sound_manager.h"
#include "engine/animation/clip.h"
#include "engine/navigation/navigation_agent.h"
#include "zombies/behaviours/zombie_state_behaviour.h"

namespace Orvale {

// The base of all states in which an enemy walks, runs or crawls behind his navigation agent. A controller
// must not lead from one such state straight to another: the old state ends after the new one has begun, and
// would stop the agent.
template <class Zombie = ZombieNormalNew>
class Walking : public ZombieStateBehaviour<Zombie> {
protected:
    using ZombieStateBehaviour<Zombie>::zombie, ZombieStateBehaviour<Zombie>::animator;

    // Lets the agent walk, and begins the first check of CheckProgress.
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

    // Sets `averageSpeedz` from the clip that is about to play. A model of that `scale` takes longer steps.
    void ReadClipSpeed(float scale) {
        if (const auto clips = animator->NextClips(this->Layer()); !clips.empty())
            averageSpeedz = clips.front()->ForwardSpeed() * scale;
    }
    // Sets how fast the clip plays, so that the feet don't slide over the ground at `speed` (metres a
    // second). `slowest` and `fastest` limit it to what still looks right; 1 is the clip's usual pace.
    void MatchPace(float speed, float slowest, float fastest) {
        if (averageSpeedz <= 0) return;
        // If the clip itself moves the object, its pace decides how fast the enemy is. Then there is no
        // limit.
        zombie->SetFloat(DAnimParam::AnimMoveMultiplier,
                         animator->MovesObject()
                             ? zombie->moveSpeed / averageSpeedz
                             : std::max(slowest, std::min(speed / averageSpeedz, fastest)));
    }
    // For enemies whose clip follows their real speed. `moveSpeed` is a speed, but serves as the limit of the
    // pace: the faster a kind is, the faster it may move its legs.
    void MatchAgentsPace() {
        MatchPace(zombie->NewAgent->Velocity().Length(), /*slowest=*/1, /*fastest=*/zombie->moveSpeed);
    }
    // Each time that the clip has played twice, looks whether the enemy has got anywhere. If others block his
    // way and he may rest, the animator goes to the state with OnCantMove.
    void CheckProgress(float progress, bool mayRest) {
        constexpr float kClips = 2;
        constexpr float kStandsStill = 0.1f;  // metres
        if (progress - cacheNormalized < kClips) return;
        const bool isHemmedIn =
            mayRest && !zombie->WayPointPath && Distance(zombie->Position(), cachePosition) < kStandsStill;
        zombie->SetBool(DAnimParam::IsCanMove, !isHemmedIn);
        cacheNormalized = progress;
        cachePosition = zombie->Position();
    }

    float averageSpeedz = 0;  // metres a second that the clip walks forward at its usual pace

private:
    // The clip's progress and the enemy's place at the last check of CheckProgress.
    float cacheNormalized = 0;
    engine::Vec3 cachePosition;
};

// For enemies who hop, such as toads and deer. Between two hops the animator is in a state in which only the
// agent walks. The next hop takes the body to the agent. If the game runs at double speed, the state can end
// before the agent has left `startPoint`. Then CatchUpAgent moves agent and body as far as the agent walks in
// `seconds`, and gives true.
bool CatchUpAgent(ZombieNormalNew& zombie, engine::Vec3 startPoint, float seconds);

}  // namespace Orvale
