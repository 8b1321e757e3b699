#include "meta/quests/quest_info_view.h"

#include <algorithm>

#include "engine/input/input.h"
#include "game/d_system.h"
#include "game/helpers/extensions.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/daily_bonus/daily_bonus_gui.h"
#include "meta/quests/daily_quest_panel.h"
#include "meta/quests/quest_notifiers.h"
#include "tutorial/d_tutorial_manager.h"
#include "tutorial/tutorial_hand.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"  // GUIManager
#include "ui/guide/quick_tutorial.h"
#include "ui/host/older_gui_manager.h"  // GuiManager, an older class
#include "ui/parts/block_ray_cast.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

DESCRIBE(QuestInfoView, dailytask, dailyBonusGui, goQuestTabs, _goTabs, _goShortTimeEventQuest, notiQuests,
         notiBigReward, notiQuestPass, gridContainer, progressBarDur, DailyClick, LoginAttendanceClick,
         QuestClick, EventClick, ShowRecommend)

namespace {
constexpr int kNoNetworkText = 10716;
constexpr float kBlockedOnOpening = 0.5f;  // for so many seconds the new screen ignores clicks
constexpr float kPressedScale = 0.9f;      // the size of a tab's text while a finger presses the tab
}  // namespace

void QuestInfoView::OnCreate() {
    View::OnCreate();
    Instance = this;
    notiQuests->SetNotiContext<QuestNotifier>();
    notiBigReward->SetNotiContext<ClaimNotifier>();  // shows while the button below it can be pressed
    notiQuestPass->SetNotiContext<QuestPassNotifier>();
}

void QuestInfoView::OnEnable() { GuiManager::instance()->BlockRaycast->Block(kBlockedOnOpening); }

// In the Outbreak (the short-time event) a title replaces the tabs, because there is only the list of quests.
void QuestInfoView::Show() {
    _goTabs->SetActive(!EventShortTimeController::IsInSpecialSpace());
    _goShortTimeEventQuest->SetActive(EventShortTimeController::IsInSpecialSpace());
    View::Show();
    ShowQuest(QuestSubTab::Main);  // opens the daily quests, because the tab of main quests is retired
    WarnIfOffline();
    TutorialHand().Object().SetActive(false);
}

void QuestInfoView::Hide() {
    View::Hide();
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_QUEST) game.SetSubMapState(SubMapState::MAP_STATE_NONE);
    if (tutorialHand) tutorialHand->Object().SetActive(false);
}

TutorialHand& QuestInfoView::TutorialHand() {
    if (!tutorialHand) tutorialHand = Orvale::TutorialHand::Make(Object());
    return *tutorialHand;
}

void QuestInfoView::ShowQuest(QuestSubTab tab) {
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_NONE) game.SetSubMapState(SubMapState::MAP_STATE_QUEST);
    Object().SetActive(true);
    Extensions::SetupCutoffUI(Object(), _cutoffGo);  // hides parts that the game never shows
    ControlMapHelper::InitRankPos();  // without effect: the top bar no longer shows the player's rank
    RefreshInfo(game.level());
    MoveAllIn();
    const bool isFirstTutorial = *DTutorialManager::isTutorialPlay && game.level() <= 1;
    if (isFirstTutorial) GUIManager::instance()->DeActiveUGUIUIAction(/*forced=*/true);  // no back button
    if (tab == QuestSubTab::LoginAttendance)
        QuestClickDetail();  // the retired tab, and not the calendar; no caller passes LoginAttendance
    else
        DailyClickDetail();
    dailytask->UpdateRemainTask();
}

void QuestInfoView::ShowRecommend() { ControlMapHelper::ShowRecommend(); }

// A new day has begun, and the player has claimed all rewards of the old list. But new quests need the
// server's time, so he is told to go online.
void QuestInfoView::WarnIfOffline() {
    const DSystem& game = *DSystem::instance();
    auto& user = *game.userData;
    const bool hasClaimedAll = (user.dailyQuestClaimedBigReward() || user.dailyQuestClaimedBigRewardX2()) &&
                               std::ranges::all_of(user.dailyQuestData(), [](const DailyQuestData& quest) {
                                   return quest.status >= DailyQuestStatus::CLAIMED;
                               });
    const bool waitsForNetwork = game.IsNewDay && hasClaimedAll && !game.isNetworkAvailable();
    if (!waitsForNetwork || *warningInternet || QuickTutorial::IsPlaying()) return;
    warningInternet = true;
    DMessageBox::Tell(kNoNetworkText, /*showCloseBtn=*/true);
}

// ---- Tabs

void QuestInfoView::OnFrame() {
    for (const auto& tab : goQuestTabs) {
        const bool isPressed = std::ranges::any_of(engine::Input::Touches(), [&](const engine::Touch& touch) {
            return tab->Box().AreaOnScreen().Contains(touch.position);
        });
        const float scale = isPressed ? kPressedScale : 1;
        tab->Object().Find("Text")->SetLocalScale({scale, scale, 1});
    }
}

void QuestInfoView::DailyClickDetail() {
    SetEnableTab(QuestSubTab::Daily, true);
    SetEnableTab(QuestSubTab::LoginAttendance, false);
    ShowPanels(/*quests=*/true, /*calendar=*/false);
    const bool slidesIn = CanPlayIntroAnim;  // only when the screen opens
    CanPlayIntroAnim = false;
    dailytask->Show(slidesIn);
}

void QuestInfoView::LoginAttendanceClick() {
    SetEnableTab(QuestSubTab::Daily, false);
    SetEnableTab(QuestSubTab::LoginAttendance, true);
    ShowPanels(/*quests=*/false, /*calendar=*/true);
    dailyBonusGui->ShowItems(DSystem::instance()->userData->countLastDayGift);
}

// Main and Event, the two retired tabs, would show an empty screen. Each of them marks the tabs before it as
// selected, but not itself. Players can't open them any more.
void QuestInfoView::QuestClickDetail() {
    SetEnableTab(QuestSubTab::Daily, true);
    SetEnableTab(QuestSubTab::LoginAttendance, true);
    SetEnableTab(QuestSubTab::Main, false);
    ShowPanels(/*quests=*/false, /*calendar=*/false);
}

void QuestInfoView::EventClickDetail() {
    QuestClickDetail();
    SetEnableTab(QuestSubTab::Main, true);
    SetEnableTab(QuestSubTab::Event, false);
}

void QuestInfoView::SetEnableTab(QuestSubTab tab, bool on) {
    if (engine::Index(tab) < std::ssize(goQuestTabs)) goQuestTabs[engine::Index(tab)]->SetOnSilently(on);
}

void QuestInfoView::ShowPanels(bool quests, bool calendar) {
    dailytask->Object().SetActive(quests);
    dailyBonusGui->Object().SetActive(calendar);
}

bool QuestInfoView::IsDailyQuestActive() const { return goQuestTabs[0]->IsActive(); }

void QuestInfoView::SetActiveGroupBtn(QuestSubTab tab, bool on) {
    if (engine::Index(tab) < std::ssize(goQuestTabs)) goQuestTabs[engine::Index(tab)]->SetActive(on);
}

}  // namespace Orvale
