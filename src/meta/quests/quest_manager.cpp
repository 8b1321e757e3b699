#include "meta/quests/quest_manager.h"

namespace Orvale {

DESCRIBE(QuestManager)

}  // namespace Orvale
