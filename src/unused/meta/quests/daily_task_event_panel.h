/*
 * Declares a quest row that stands for either a daily quest or one of the older pass, the panel
 * that lists the daily ones, event counterparts that do nothing of their own, and a component that
 * colours images by an on or off state.
 */
#pragma once

#include "engine/ui/widgets.h"
#include "meta/quests/daily_quest_manager.h"
#include "unused/meta/quests/gui_event_task_event.h"

namespace Orvale {

// The day's quests and those of events as an older screen listed them. Nothing shows these; see
// DailyQuestPanel.

class DailyTaskItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(const DailyQuestData& quest);
    void Show(NewQuestData& quest);  // of the older pass; it must outlive the row
    void ClaimRewardClick();
    void GoClick();
    // Changes only the button. The quest's status is left to the claim itself.
    void SetToClaimed();

private:
    // Depends on data_battlepass, which both forms of Show have to set first.
    void ShowRewards(int gold, int cash);
    void ShowProgress(int counter, int objective, DailyQuestType type, bool isClaimed);

    engine::Ref<engine::Label> lbDesc, lbReward01Number, lbReward02Number;
    engine::Ref<engine::SceneObject> groupReward, goBGNormal, goBGSpecial;
    engine::Ref<engine::Image> progress, reward01Icon, reward02Icon;
    engine::Ref<engine::Button> btnClaim, btnGo;
    // Looks the daily quest up again on a click, and is ignored while data_battlepass is set.
    DailyQuestManager::Key data;
    // Null means that the row stands for a daily quest.
    NewQuestData* data_battlepass = nullptr;
};

class DailyTaskEventPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show();
    // Redraws the rows and the summary from the user's data, so it can be called again whenever
    // that changes.
    void RefreshTaskItem();
    static int CompareDailyQuestData(const DailyQuestData& a, const DailyQuestData& b);  // by gold

    engine::ListOf<DailyTaskItem> listDailyTaskItem;

private:
    void OnEnable() override;

    engine::Ref<engine::SceneObject> lockDailyQuest, dailyQuestReward, dailyQuestTemp, infoPanel, InProcess;
    engine::Ref<engine::Label> lbAllReward, lblRewardNum, lbComplete, lbProgress;
    engine::Ref<engine::Button> btnClaimAll, btnRefresh;
    engine::Ref<engine::Image> sliderProgress;
};

// Nothing ever filled these rows.
class EventTaskItem : public GuiEventTaskItem {
    DESCRIBED(GuiEventTaskItem)
public:
    void OnButtonClaimRewardClick() {}
};

class EventTaskPanel : public GuiEventTaskEvent {
    DESCRIBED(GuiEventTaskEvent)
public:
    void Show() {}
};

class OnOffComponent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetActive(bool isActive);

    std::vector<engine::Ref<engine::Image>> graphics;

private:
    engine::Colour activeColor = engine::Colour::White(), deactiveColor = engine::Colour::Black();
};

}  // namespace Orvale
