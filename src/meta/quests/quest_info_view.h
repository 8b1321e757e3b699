#pragma once

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

class DailyBonusGui;
class DailyQuestPanel;
class NotificationDot;
class TutorialHand;

DESCRIBED_ENUM(QuestSubTab, int, Daily = 0, LoginAttendance = 1, Main = 2, Event = 3)

// The quest screen. It has a tab for the daily quests and a tab for the calendar of daily gifts. The tabs of
// main quests and event quests are retired, and the screen's template has no widgets for them.
class QuestInfoView : public View {
    DESCRIBED(View)
public:
    static inline engine::Ref<QuestInfoView> Instance;

    void Show() override;
    void Hide() override;
    // Opens the daily quests for Daily and for the retired tabs. LoginAttendance would open the retired tab
    // of main quests, but no caller passes it.
    void ShowQuest(QuestSubTab tab);
    void ShowRecommend();  // tells the map to suggest the next quest; the map's code for that is switched off
    Orvale::TutorialHand& TutorialHand();

    // ---- Tabs
    void DailyClick() { DailyClickDetail(); }
    void LoginAttendanceClick();
    void QuestClick() { QuestClickDetail(); }
    void EventClick() { EventClickDetail(); }
    bool IsDailyQuestActive() const;  // whether the tab's button shows, even if another tab is open
    void SetActiveGroupBtn(QuestSubTab tab, bool on);  // shows or hides the button of the tab

    // ---- The retired tab of main quests: quest_info_view_main.cpp
    // The tab has a strip with a card for each reward of the player's next level, and a bar of skulls. Main
    // quests paid skulls.
    static int NumberOfQuestComplete();  // how many main quests the player can claim
    void RefreshInfo(int level);         // shows the rewards of the level after `level`
    void ShowUnlockArmor();              // moves the strip on by one card, whatever the card shows
    void CurrSkullChange();              // plays the animation of the skull bar
    void QuestPanelUpdateReward();       // its code is in src/unused, with the rows of main quests
    void MoveAllOut();                   // plays the movement with which the tab's widgets left the screen
    static void AutoHideSlider(engine::Slider& slider);  // hides an empty slider

    engine::Ref<DailyQuestPanel> dailytask;
    engine::Ref<engine::SceneObject> gridContainer;  // for the rows of main quests; the template has none

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void WarnIfOffline();  // at most once in a run

    void DailyClickDetail();
    void QuestClickDetail();
    void EventClickDetail();
    void SetEnableTab(QuestSubTab tab, bool on);  // marks the tab as selected, or not
    void ShowPanels(bool quests, bool calendar);

    static bool _LoadItem();  // loads nothing: whether main quests have a reward at the player's quest level
    void MoveAllIn();

    std::vector<engine::Ref<engine::Toggle>> goQuestTabs;  // by QuestSubTab
    engine::Ref<DailyBonusGui> dailyBonusGui;
    engine::Ref<engine::SceneObject> _goTabs, _goShortTimeEventQuest;
    engine::Ref<NotificationDot> notiQuests, notiBigReward, notiQuestPass;
    engine::Ref<Orvale::TutorialHand> tutorialHand;

    // For the retired tab of main quests:
    int curLevelShow = 0;
    int indexRewardControl = 0;  // the number of cards on the strip
    int tempPosShowIndex = 0;    // how often the strip has moved on
    float progressBarDur = 1;    // how many seconds the skull bar moves; 0 for the time in its template

    static inline engine::PerRun<bool> warningInternet;  // whether WarnIfOffline has shown its warning
};

}  // namespace Orvale
