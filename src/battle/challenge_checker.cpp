#include "battle/challenge_checker.h"

#include "config/tables/battles/config_challenge_mission.h"

namespace Orvale {

// The column `count` is a number of enemies or, if the player has to survive, a number of seconds.
void ChallengeChecker::Init(const ConfigChallengeMissionRecord& challenge) {
    *this = {.challengeType = static_cast<ChallengeType>(challenge.challengetype),
             .killZombieType = static_cast<ZombieModel>(challenge.zombie),
             .CountTarget = static_cast<float>(challenge.count),
             .victimNameId = challenge.victimenameid,
             .SurviveTime = static_cast<float>(challenge.count),
             .failedCondition = static_cast<ChallengeFailedCondtion>(challenge.failedcondition),
             .failedParam = challenge.failedconditionparam};
}

void ChallengeChecker::SetUpChallengeSurvival(float time) {
    SurviveTime = time;
    challengeType = ChallengeType::Survive;
}

}  // namespace Orvale
