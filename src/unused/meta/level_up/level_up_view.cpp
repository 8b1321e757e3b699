#include "unused/meta/level_up/level_up_view.h"

#include "config/config_manager.h"
#include "config/tables/progress/config_level_up.h"
#include "core/event_manager.h"
#include "debug/bot/player_auto_play.h"
#include "engine/core/random.h"
#include "game/d_system.h"
#include "game/helpers/c_debug.h"
#include "game/trade.h"
#include "meta/achievements/achievement_v2_manager.h"
#include "meta/quests/daily_quest_manager.h"
#include "terms/quest_type.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/ui_state.h"
#include "unused/effects/bullet_hole_ctrl.h"
#include "unused/meta/level_up/rank_item_ctrl.h"

namespace Orvale {

using namespace engine;

DESCRIBE(LevelUpView, backAll, rewardsAllOB, finalRankPos, rewardFinalPos, numlb1, numlb2, numlb3, picsp3,
         rankControl, rankControlCanvas, holes, rankupBg, timeDelay, OnCloseClick)

namespace {

const LevelUpConfig* RewardOfPlayersLevel() {
    return ConfigManager::instance()->configLevelUp()->GetConfigByLevel(DSystem::instance()->level());
}

void ActivateWithAllBelow(SceneObject& object) {
    object.SetActive(true);
    for (int i = 0; i < object.ChildCount(); ++i) ActivateWithAllBelow(object.Child(i));
}

}  // namespace

void LevelUpView::OnCreate() {
    View::OnCreate();
    GameDirector::Events().AddEventHandler<&LevelUpView::Dispatch>(this);
}

void LevelUpView::OnDestroy() { GameDirector::Events().RemoveEventHandler<&LevelUpView::Dispatch>(this); }

void LevelUpView::Dispatch(const GUIActionEvent& event) { ShowView(event.UIActionType); }

void LevelUpView::ShowView(UIAction action) {
    if (action == UIAction::UpdateWMData && curLevel == 0)
        curLevel = GUIManager::UIState()->LevelData.PlayerLevel;
}

void LevelUpView::PreRender() { data_PlayerLevel = GUIManager::UIState()->LevelData.PlayerLevel; }

void LevelUpView::Show() {
    View::Show();
    OnLevelChange();
}

// Also for the back key, which leaves the level marked as paid.
void LevelUpView::Hide() {
    ControlMapHelper::ToggleCashEffect(true);
    View::Hide();
}

void LevelUpView::OnLevelChange() {
    if (data_PlayerLevel == 1 || data_PlayerLevel == curLevel || !RewardOfPlayersLevel()) return;
    curLevel = DSystem::instance()->level();
    ActivateWithAllBelow(*backAll);
    StartRoutine(DelayShowMe());
    DSystem::instance()->dailyQuestManager->Counter(DailyQuestType::UpRank, curLevel);
    AchievementV2Manager::UpdateCounter(Achievement2Type::ReachRank, curLevel, 0, true);
    AchievementV2Manager::CheckUnlock(Achievement2UnlockCond::Rank, curLevel);
}

Routine<> LevelUpView::DelayShowMe() {
    co_await Seconds(timeDelay);
    ShowMe();
}

void LevelUpView::ShowMe() {
    const LevelUpConfig* reward = RewardOfPlayersLevel();
    if (!reward) return;
    numlb1->SetText(reward->gameMoney);
    numlb2->SetText(int{reward->payMoney});
    numlb3->SetText(int{reward->boostNum});
    GUIManager::instance()->GetCDNImage(*picsp3, "AllUI1", reward->iconName, false);
    if (levelCheck == 0) Pay(*reward);
    rankControl->ShowRank(DSystem::instance()->level());
    Animate();
    ControlMapHelper::ToggleCashEffect(false);
    DSystem::instance()->autoPlay().CheckNewAction();
}

void LevelUpView::Pay(const LevelUpConfig& reward) {
    Trade{}.Make([&] {
        DSystem& game = *DSystem::instance();
        if (reward.gameMoney != 0) game.AddGameMoney(reward.gameMoney, TradeFeature::LevelUp);
        if (reward.payMoney != 0) game.AddPayMoney(reward.payMoney, TradeFeature::LevelUp);
        if (reward.boostNum != 0)
            DSystem::AddBoostItems(TradeFeature::LevelUp, reward.boostID, reward.boostNum, false);
        levelCheck = game.level();
    });
}

void LevelUpView::Animate() {
    constexpr float kEntrance = 0.5f, kExit = 3, kRewardsEntrance = 3.25f;
    SceneObject& badge = rankControl->Object();
    Tween::KillAllOf(badge);
    badge.SetLocalPosition({});
    rankControlCanvas->SetAlpha(0);
    rankControlCanvas->FadeTo(1, 1).Delay(kEntrance);
    badge.SetLocalScale(Vec3::One() * 10);
    Tween::Scale(badge, Vec3::One(), 1).Delay(kEntrance);
    Tween::Scale(badge, Vec3::One() * 0.2f, 1).Delay(kExit);
    Tween::Move(badge, finalRankPos->Position(), 1).Delay(kExit);
    for (std::size_t i = 0; i < holes.size(); ++i)
        holes[i]->Show(static_cast<float>(i) * 0.1f + Random::Range(0.0f, 0.2f));
    Tween::KillAllOf(*rewardsAllOB);
    if (!rewardsStart) rewardsStart = rewardsAllOB->LocalPosition();
    rewardsAllOB->SetLocalPosition(*rewardsStart);
    Tween::Move(*rewardsAllOB, rewardFinalPos->Position(), 0.5f).Delay(kRewardsEntrance);
    for (const auto& ribbon : rankupBg)
        if (!Tween::IsAnyRunningOn(*ribbon))
            Tween::Scale(*ribbon, {1.5f, 1, 1}, 0.5f).Delay(kEntrance).Loops(-1, Tween::Loop::BackAndForth);
}

void LevelUpView::OnCloseClick() {
    CDebug::LogError("OnCloseClick ");
    levelCheck = 0;
    ControlMapHelper::ToggleCashEffect(true);
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

}  // namespace Orvale
