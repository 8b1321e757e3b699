#include "meta/quests/quest_info_view.h"

#include <algorithm>

#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/daily_bonus/daily_bonus_gui.h"
#include "meta/quests/daily_quest_panel.h"
#include "meta/quests/quest_manager.h"
#include "meta/quests/quest_notifiers.h"
#include "tutorial/quick_tutorial.h"
#include "ui/d_message_box.h"
#include "ui/host/gui_manager.h"
#include "ui/parts/block_ray_cast.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

DESCRIBE(QuestInfoView, dailytask, dailyBonusGui, goQuestTabs, _goTabs, _goShortTimeEventQuest, notiQuests,
         notiBigReward, notiQuestPass, DailyClick, LoginAttendanceClick, QuestClick, EventClick,
         ShowRecommend)

namespace {
constexpr int kOfflineTitle = 5178, kOfflineText = 10716;
constexpr float kBlockedOnOpening = 0.5f;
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
}

void QuestInfoView::Hide() {
    View::Hide();
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_QUEST) game.SetSubMapState(SubMapState::MAP_STATE_NONE);
}

void QuestInfoView::ShowQuest(QuestSubTab tab) {
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_NONE) game.SetSubMapState(SubMapState::MAP_STATE_QUEST);
    ControlMapHelper::InitRankPos();
    ControlMapHelper::RankMoveAllIn();
    OpenTab(tab == QuestSubTab::LoginAttendance ? QuestSubTab::Main : QuestSubTab::Daily);
    dailytask->UpdateRemainTask();
}

void QuestInfoView::OpenTab(QuestSubTab tab) {
    for (int i = 0; i < std::ssize(goQuestTabs); ++i) goQuestTabs[i]->SetOnSilently(i == engine::Index(tab));
    dailytask->Object().SetActive(tab == QuestSubTab::Daily);
    dailyBonusGui->Object().SetActive(tab == QuestSubTab::LoginAttendance);
    if (tab == QuestSubTab::Daily) dailytask->Show(std::exchange(CanPlayIntroAnim, false));
    if (tab == QuestSubTab::LoginAttendance)
        dailyBonusGui->ShowItems(DSystem::instance()->userData->countLastDayGift);
}

bool QuestInfoView::IsDailyQuestActive() const { return goQuestTabs[0]->IsActive(); }

void QuestInfoView::SetActiveGroupBtn(QuestSubTab tab, bool on) {
    if (engine::Index(tab) < std::ssize(goQuestTabs)) goQuestTabs[engine::Index(tab)]->SetActive(on);
}

int QuestInfoView::NumberOfQuestComplete() { return DSystem::instance()->questManager->CounterQuestDone(); }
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
    DMessageBox::instance()->ShowNotice(DUtil::GetString(kOfflineTitle), DUtil::GetString(kOfflineText));
}

}  // namespace Orvale
