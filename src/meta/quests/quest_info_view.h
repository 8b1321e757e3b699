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

// The quest screen: the day's quests, and the calendar of gifts. The tabs of main and event quests are
// retired, and its template has no widgets for them.
class QuestInfoView : public View {
    DESCRIBED(View)
public:
    static inline engine::Ref<QuestInfoView> Instance;

    void Show() override;
    void Hide() override;
    void ShowQuest(QuestSubTab tab);  // the retired tabs open Daily
    void ShowRecommend();
    Orvale::TutorialHand& TutorialHand();

    // ---- Tabs
    void DailyClick() { DailyClickDetail(); }
    void LoginAttendanceClick();
    void QuestClick() { QuestClickDetail(); }
    void EventClick() { EventClickDetail(); }
    bool IsDailyQuestActive() const;
    void SetActiveGroupBtn(QuestSubTab tab, bool on);

    // ---- The retired tab of main quests: quest_info_view_main.cpp
    static int NumberOfQuestComplete();
    void RefreshInfo(int level);  // the strip of what the next level brings
    void ShowUnlockArmor();       // moves it on by one
    void CurrSkullChange();
    void QuestPanelUpdateReward();
    void MoveAllOut();
    static void AutoHideSlider(engine::Slider& slider);

    engine::Ref<DailyQuestPanel> dailytask;
    engine::Ref<engine::SceneObject> gridContainer;  // of GuiQuestItem rows

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void WarnIfOffline();

    void DailyClickDetail();
    void QuestClickDetail();
    void EventClickDetail();
    void SetEnableTab(QuestSubTab tab, bool on);
    void ShowPanels(bool quests, bool calendar);

    static bool _LoadItem();  // main quests have a reward at the player's quest level
    void MoveAllIn();

    std::vector<engine::Ref<engine::Toggle>> goQuestTabs;  // by QuestSubTab
    engine::Ref<DailyBonusGui> dailyBonusGui;
    engine::Ref<engine::SceneObject> _goTabs, _goShortTimeEventQuest;
    engine::Ref<NotificationDot> notiQuests, notiBigReward, notiQuestPass;
    engine::Ref<Orvale::TutorialHand> tutorialHand;

    int curLevelShow = 0;
    int indexRewardControl = 0;  // the rewards on the strip
    int tempPosShowIndex = 0;    // how often it has moved on
    float progressBarDur = 1;    // of the skull bar's tweens; 0: their own

    static inline engine::PerRun<bool> warningInternet;
};

}  // namespace Orvale
