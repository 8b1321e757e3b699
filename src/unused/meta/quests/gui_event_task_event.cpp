#include "unused/meta/quests/gui_event_task_event.h"

#include <vector>

#include "game/d_system.h"
#include "meta/quests/daily_quest_panel.h"
#include "meta/quests/quest_info_view.h"

namespace Orvale {

DESCRIBE(GuiEventTaskItem, btnClaim, lbClaim, OnButtonClaimRewardClick)
DESCRIBE(GuiEventTaskEvent, listEventTaskItem, TaskGrid, _Count, Init, Show, GOClick)

void GuiEventTaskItem::SetToClaimed() {
    btnClaim->SetInteractable(false);
    lbClaim->SetText("CLAIMED");
}

void GuiEventTaskEvent::Init() {
    listEventTaskItem.Show(std::vector<int>(_Count), [](GuiEventTaskItem& row, int, int index) {
        row.Object().SetName("EventTask" + std::to_string(index + 1));
        row.Object().SetActive(false);
    });
}

void GuiEventTaskEvent::Show() {
    DSystem::instance()->CallQuestComplete();
    TaskGrid->SetScroll({0, 1});
}

void GuiEventTaskEvent::GOClick() {
    if (QuestInfoView::Instance) QuestInfoView::Instance->Hide();
}

bool GuiEventTaskEvent::CompareEventQuestData(const EventQuestData& a, const EventQuestData& b) {
    return DailyQuestPanel::CompareDailyQuestData(a, b);
}

}  // namespace Orvale
