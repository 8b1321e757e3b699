/*
 * Names the fields of an achievement row, pairing five of them with a text such as "0".
 */
#include "unused/config/tables/progress/config_achievement.h"

namespace Orvale {

DESCRIBE(AchievementRecord, achievementId, nameId, descId, objectiveType, _counter, _counterIOS, counterIOS,
         (IdObject, "0"), (IdObjectName, "0"), IdGoogleAchi, rewardGold, iconName, skull, (isFeedFB, "false"),
         (feedFBPayMoney, "0"), (loop, "0"))

}  // namespace Orvale
