#pragma once

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

class DailyBonusGui;
class DailyQuestPanel;
class NotificationDot;

DESCRIBED_ENUM(QuestSubTab, int, Daily = 0, LoginAttendance = 1, Main = 2, Event = 3)

// The quest screen: the day's quests, and the calendar of gifts. The tabs of main and event quests are
// retired.
class QuestInfoView : public View {
    DESCRIBED(View)
public:
    static inline engine::Ref<QuestInfoView> Instance;

    void Show() override;
    void Hide() override;
    void ShowQuest(QuestSubTab tab);  // the retired tabs open Daily
    bool IsDailyQuestActive() const;
    void SetActiveGroupBtn(QuestSubTab tab, bool on);
    static int NumberOfQuestComplete();

    void DailyClick() { OpenTab(QuestSubTab::Daily); }
    void LoginAttendanceClick() { OpenTab(QuestSubTab::LoginAttendance); }
    void QuestClick() { OpenTab(QuestSubTab::Main); }
    void EventClick() { OpenTab(QuestSubTab::Event); }
    void ShowRecommend();

    engine::Ref<DailyQuestPanel> dailytask;

private:
    void OnCreate() override;
    void OnEnable() override;
    void OpenTab(QuestSubTab tab);
    void WarnIfOffline();

    std::vector<engine::Ref<engine::Toggle>> goQuestTabs;  // by QuestSubTab
    engine::Ref<DailyBonusGui> dailyBonusGui;
    engine::Ref<engine::SceneObject> _goTabs, _goShortTimeEventQuest;
    engine::Ref<NotificationDot> notiQuests, notiBigReward, notiQuestPass;

    static inline engine::PerRun<bool> warningInternet;
};

}  // namespace Orvale
