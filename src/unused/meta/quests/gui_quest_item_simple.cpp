#include "unused/meta/quests/gui_quest_item_simple.h"

#include "config/config_manager.h"
#include "config/tables/progress/config_quest.h"
#include "engine/text/text.h"
#include "game/records/main_quest_data.h"
#include "meta/quests/quest_manager.h"
#include "meta/quests/quest_text.h"
#include "unused/meta/quests/visible_share.h"

namespace Orvale {

DESCRIBE(GuiQuestItemSimple, lbDes, lbprogress, goFinished, Progress, SetInfo)

void GuiQuestItemSimple::SetInfo(int questId) {
    const QuestRecord* record = ConfigManager::instance()->configQuest()->GetQuest(questId);
    const MainQuestData* quest = record ? QuestManager::GetQuestData(questId) : nullptr;
    lbDes->SetActive(quest);
    goFinished->SetActive(quest && quest->IsCompleted());
    Progress->SetActive(quest && !quest->IsCompleted() && quest->GetCounter() > 0);
    if (!quest) return;
    Progress->SetValueSilently(VisibleShare(quest->GetDivCounter()));
    lbDes->SetText(engine::ToUpper(QuestText(record->descId, quest->GetGoalCounter(), record->idObjectName)));
    lbprogress->SetText(QuestProgressText(quest->GetCounter(), quest->GetGoalCounter()));
}

}  // namespace Orvale
