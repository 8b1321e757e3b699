#pragma once

#include "terms/zombie_model.h"

namespace Orvale {

struct ConfigChallengeMissionRecord;

DESCRIBED_ENUM(ChallengeType, int, ClearTheMap = 1, Survive = 2, KillZombieByType = 3, KillAnyZombie = 4,
               FindAndKill = 5, Protect = 6, KillZombieAsMostAsPossible = 7)
DESCRIBED_ENUM(ChallengeFailedCondtion, int, None = 0, ZombieEscape = 1, TimeExpired = 2)

// The goal of a challenge battle. No battle of the game is a challenge yet. Nothing reads killZombieType,
// CountTarget, victimNameId, KillZombieByType and KillZombie.
struct ChallengeChecker {
    void Init(const ConfigChallengeMissionRecord& challenge);
    void SetUpChallengeSurvival(float time);

    ChallengeType challengeType = ChallengeType::ClearTheMap;
    ZombieModel killZombieType = ZombieModel::None;
    float CountTarget = 0;
    int victimNameId = 0;
    float SurviveTime = 0;  // seconds that the player still has to survive
    int KillZombieByType = 0, KillZombie = 0;
    ChallengeFailedCondtion failedCondition = ChallengeFailedCondtion::None;
    int failedParam = 0;  // with ZombieEscape, the number of enemies who may still escape
};

}  // namespace Orvale
