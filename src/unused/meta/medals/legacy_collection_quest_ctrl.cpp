#include "unused/meta/medals/legacy_collection_quest_ctrl.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "game/game_hub.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(LegacyCollectionQuestCtrl, _lbQuest, _activeObjs, _disabledObjs, _claimBtn, _claimed, Claim)

void LegacyCollectionQuestCtrl::SetData(int questId, int counter, int current, int, int) {
    _lbQuest->SetText("{0}: {1} ({2}/{3})", engine::Format(DUtil::GetString(10559), questId),
                      engine::Format(DUtil::GetString(10560), counter), std::min(current, counter), counter);
    const bool isDone = current >= counter;
    const bool isClaimed = IsOneOf(questId, GameHub::instance()->userData->claimLegacyCollectionQuestRewards);
    for (const auto& object : _activeObjs) object->SetActive(isDone);
    for (const auto& object : _disabledObjs) object->SetActive(!isDone);
    _claimBtn->SetActive(isDone && !isClaimed);
    _claimed->SetActive(isDone && isClaimed);
}

}  // namespace Orvale
