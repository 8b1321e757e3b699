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
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/block_ray_cast.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

DESCRIBE(QuestInfoView, dailytask, dailyBonusGui, goQuestTabs, _goTabs, _goShortTimeEventQuest, notiQuests,
         notiBigReward, notiQuestPass, gridContainer, progressBarDur, DailyClick, LoginAttendanceClick,
         QuestClick, EventClick, ShowRecommend)

namespace {
constexpr int kNoNetworkText = 10716;
constexpr float kBlockedOnOpening = 0.5f, kPressedScale = 0.9f;
}  // namespace

void QuestInfoView::OnCreate() {
    View::OnCreate();
    Instance = this;
    notiQuests->SetNotiContext<QuestNotifier>();
    notiBigReward->SetNotiContext<ClaimNotifier>();
    notiQuestPass->SetNotiContext<QuestPassNotifier>();
}

void QuestInfoView::OnEnable() { GuiManager::instance()->BlockRaycast->Block(kBlockedOnOpening); }

void QuestInfoView::Show() {
    _goTabs->SetActive(!EventShortTimeController::IsInSpecialSpace());
    _goShortTimeEventQuest->SetActive(EventShortTimeController::IsInSpecialSpace());
    View::Show();
    ShowQuest(QuestSubTab::Main);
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
    Extensions::SetupCutoffUI(Object(), _cutoffGo);
    ControlMapHelper::InitRankPos();
    RefreshInfo(game.level());
    MoveAllIn();
    if (*DTutorialManager::isTutorialPlay && game.level() <= 1)
        GUIManager::instance()->DeActiveUGUIUIAction(true);
    tab == QuestSubTab::LoginAttendance ? QuestClickDetail() : DailyClickDetail();
    dailytask->UpdateRemainTask();
}

void QuestInfoView::ShowRecommend() { ControlMapHelper::ShowRecommend(); }

// He has done everything, and without the server's time no new quests come.
void QuestInfoView::WarnIfOffline() {
    const DSystem& game = *DSystem::instance();
    auto& user = *game.userData;
    const bool hasClaimedAll = (user.dailyQuestClaimedBigReward() || user.dailyQuestClaimedBigRewardX2()) &&
                               std::ranges::all_of(user.dailyQuestData(), [](const DailyQuestData& quest) {
                                   return quest.status >= DailyQuestStatus::CLAIMED;
                               });
    if (!game.IsNewDay || *warningInternet || QuickTutorial::IsPlaying() || !hasClaimedAll ||
        game.isNetworkAvailable())
        return;
    warningInternet = true;
    DMessageBox::Tell(kNoNetworkText, true);
}

// ---- Tabs

// A tab's text gives way under a finger.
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
    ShowPanels(true, false);
    dailytask->Show(std::exchange(CanPlayIntroAnim, false));
}

void QuestInfoView::LoginAttendanceClick() {
    SetEnableTab(QuestSubTab::Daily, false);
    SetEnableTab(QuestSubTab::LoginAttendance, true);
    ShowPanels(false, true);
    dailyBonusGui->ShowItems(DSystem::instance()->userData->countLastDayGift);
}

// The retired tabs light up all but their own.
void QuestInfoView::QuestClickDetail() {
    SetEnableTab(QuestSubTab::Daily, true);
    SetEnableTab(QuestSubTab::LoginAttendance, true);
    SetEnableTab(QuestSubTab::Main, false);
    ShowPanels(false, false);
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
