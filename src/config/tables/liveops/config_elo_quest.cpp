/*
 * Ties the columns of the quest table to the fields of its record.
 */
#include "config/tables/liveops/config_elo_quest.h"

namespace Orvale {

DESCRIBE(ConfigELOQuestRecord, ID, questType, descriptionID, initObjective, stepObjective, limit,
         strRewardType, ticketReward)
CONFIG_TABLE(ConfigELOQuest)

}  // namespace Orvale
