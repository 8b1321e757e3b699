#include "meta/quests/unused/notices.h"

#include <array>

#include "config/config_manager.h"
#include "config/tables/progress/config_quest.h"
#include "engine/core/time.h"
#include "engine/ui/palette.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "meta/quests/daily_quest_manager.h"
#include "meta/quests/quest_manager.h"
#include "meta/quests/quest_text.h"

namespace Orvale {

DESCRIBE(DNofitication, group, positionIn, positionOut, MoveIn, MoveOut)
DESCRIBE(DRecommend, group, lbTitle, lbDes, HideRecommend, ShowEventRecommend)
DESCRIBE(NoticeControl, OnCloseClick)
DESCRIBE(NotificationGuiEvent, lbDaily, lbDailyQuest, lbPromoPack, Show, NotifyDailyClick,
         NotifyDailyQuestClick, NotifyPromoPackClick, Back, Save)

namespace {

constexpr float kBannerSeconds = 3, kRecommendDelay = 1.5f;

std::array<bool*, 3> NotificationFlags() {
    auto& user = *DSystem::instance()->userData;
    return {&user.isNotifyDaily, &user.isNotifyDailyQuest, &user.isNotifyPromoPack};
}

}  // namespace

void DNofitication::OnFrame() {
    if (timeToHide > 0) timeToHide -= engine::Time::UnscaledDelta();
    if (!isShow && timeToHide <= 0 && !dicMessage.empty())
        dicMessage.erase(std::string(dicMessage.begin()->first));
    if (!isShow) return;
    if (DSystem::instance()->gameCurState == GameState::GAME_STATE_LOADING_SENCE) timeToHide = 0;
    if (timeToHide <= 0) MoveOut();
}

void DNofitication::MoveIn() {
    isShow = true;
    timeToHide = kBannerSeconds;
    group->SetBlocksTouches(DSystem::instance()->gameCurState != GameState::GAME_STATE_ACTION_PHRASE);
    group->Box().SetOffset(positionIn);
    group->SetActive(true);
}

void DNofitication::MoveOut() {
    isShow = false;
    group->Box().SetOffset(positionOut);
    group->SetActive(false);
}

engine::Routine<> DRecommend::ShowSoon() {
    co_await engine::Seconds(kRecommendDelay);
    const DailyQuestManager& quests = *DSystem::instance()->dailyQuestManager;
    if (quests.CountFinishedQuest() < quests.NUM_QUEST_TO_CLAIM_GOLD())
        instance()->ShowDailyRecommend(quests.GetIncompleteQuest());
    else
        instance()->ShowMainReCommend(DSystem::instance()->userData->mainQuestDisplay);
}

void DRecommend::ShowKind(RecommendTask kind) {
    currentrecommend = kind;
    group->SetActive(kind != RecommendTask::None);
}

void DRecommend::ShowDailyRecommend(const std::vector<DailyQuestData>& quests) {
    ShowKind(RecommendTask::Daily_Quest);
    if (quests.empty()) return;
    const DailyQuestData& quest = quests[engine::Random::Range(0, static_cast<int>(quests.size()))];
    lbTitle->SetText("Daily quest:");
    lbDes->SetText(QuestText(quest.descriptionId, quest.counterObjective, quest.objectId, true) +
                   QuestProgressText(quest.curCounter, quest.counterObjective));
}

void DRecommend::ShowMainReCommend(const std::vector<int>& questIds) {
    ShowKind(RecommendTask::Main_Quest);
    if (questIds.empty()) return;
    const int id = questIds[engine::Random::Range(0, static_cast<int>(questIds.size()))];
    const QuestRecord* record = ConfigManager::instance()->configQuest()->GetQuest(id);
    const MainQuestData* quest = QuestManager::GetQuestData(id);
    if (!record || !quest) return;
    lbTitle->SetText("Main:");
    lbDes->SetText(QuestText(record->descId, quest->questCounterObjDefine, record->idObjectName) +
                   QuestProgressText(quest->questCounter, quest->questCounterObjDefine));
}

void NotificationGuiEvent::Show() {
    for (int i = 0; i < 3; ++i) saved[i] = *NotificationFlags()[i];
    Object().SetActive(true);
    ShowSwitches();
}

void NotificationGuiEvent::ShowSwitches() {
    const std::array switches{lbDaily, lbDailyQuest, lbPromoPack};
    for (int i = 0; i < 3; ++i) {
        switches[i]->SetText(*NotificationFlags()[i] ? "ON" : "OFF");
        switches[i]->SetColour(*NotificationFlags()[i] ? engine::Palette::Blue : engine::Palette::Coral);
    }
}

void NotificationGuiEvent::Flip(int index) {
    *NotificationFlags()[index] ^= true;
    ShowSwitches();
}

void NotificationGuiEvent::Back() {
    for (int i = 0; i < 3; ++i) *NotificationFlags()[i] = saved[i];
    Object().SetActive(false);
}

}  // namespace Orvale
