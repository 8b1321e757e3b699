#pragma once

#include "engine/ui/widgets.h"
#include "unused/meta/quests/event_quest_data.h"

namespace Orvale {

// A row of GuiEventTaskEvent.
class GuiEventTaskItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OnButtonClaimRewardClick() { SetToClaimed(); }  // it pays nothing
    void SetToClaimed();

private:
    engine::Ref<engine::Button> btnClaim;
    engine::Ref<engine::Label> lbClaim;
};

// The quest screen's retired tab of event quests. Nothing fills its rows.
class GuiEventTaskEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();
    void Show();
    void GOClick();
    static bool CompareEventQuestData(const EventQuestData& a, const EventQuestData& b);

    engine::ListOf<GuiEventTaskItem> listEventTaskItem;

private:
    engine::Ref<engine::ScrollView> TaskGrid;
    int _Count = 8;
};

}  // namespace Orvale
