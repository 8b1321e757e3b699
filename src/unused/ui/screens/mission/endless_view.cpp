/*
 * Keeps the endless card's objects and the map's sub-state in step with events from outside.
 * Events from the director's hub reach the two Dispatch methods, which raise them again on the
 * view's own events, and the handlers there pick out the one action that matters to them. ShowMe
 * claims the battle sub-state and HideMe gives it back, also when a load starts away from the map.
 */
#include "unused/ui/screens/mission/endless_view.h"

#include "core/event_manager.h"
#include "game/game_hub.h"
#include "loading/loading_manager.h"
#include "ui/game_director.h"
#include "ui/screens/mission/download_scene_ugui_ctrl.h"
#include "unused/ui/parts/d_image.h"

namespace Orvale {

DESCRIBE(EndlessView, title, descript, lbTimeResetReward, lbWave, lbZombieKilled, picScene, btnStart,
         goRewardAndScore, unlockEndLess, downloadCtrl, ShowMe, HideMe)

void EndlessView::OnSceneStart() {
    LoadingManager::LoadingSceneStart().Add(this, &EndlessView::LoadingSceneStart);
    // OnDestroy removes these two by the same method pointers, so the pairs must be kept matched.
    GameDirector::Events().AddEventHandler<&EndlessView::Dispatch>(this);
    GameDirector::Events().AddEventHandler<&EndlessView::Dispatch2>(this);
    DispatchReducer.Add(this, &EndlessView::DownloadSceneDoneHandler);
    DispatchView.Add(this, &EndlessView::ViewHandler);
}

void EndlessView::OnDestroy() {
    GameDirector::Events().RemoveEventHandler<&EndlessView::Dispatch>(this);
    GameDirector::Events().RemoveEventHandler<&EndlessView::Dispatch2>(this);
}

void EndlessView::Dispatch(const DownloadSceneActionEvent& event) {
    DispatchReducer.Raise(event.ActionType, event.QueryStr);
}

void EndlessView::Dispatch2(const EndlessViewActionEvent& event) {
    DispatchView.Raise(event.ActionType, event.QueryStr);
}

void EndlessView::DownloadSceneDoneHandler(DownloadSceneAction action, const std::string& query) {
    // The query has to name this view by its described class name, so a finished download of
    // another view is passed over, and a renamed class no longer matches what the senders write.
    if (action == DownloadSceneAction::DownloadDone &&
        Query::GetString("currentView", query) == DescribedType().name)
        EnableSomeObjects();
}

void EndlessView::ViewHandler(EnlessViewAction action, const std::string&) {
    if (action == EnlessViewAction::KeepMissionType) keepmissiontype = true;
}

void EndlessView::LoadingSceneStart() {
    if (GameHub::instance()->curSceneID != SceneID::Map) HideMe();
}

void EndlessView::ShowMe() {
    GameHub& game = *GameHub::instance();
    // Replaces only an unset state, so another one already in force stays.
    if (game.subMapState() == SubMapState::MAP_STATE_NONE) game.SetSubMapState(SubMapState::MAP_STATE_BATLE);
    downloadCtrl->Hide();
    EnableSomeObjects();
}

void EndlessView::HideMe() {
    GameHub& game = *GameHub::instance();
    // Clears only the state that ShowMe sets.
    if (game.subMapState() == SubMapState::MAP_STATE_BATLE) game.SetSubMapState(SubMapState::MAP_STATE_NONE);
}

void EndlessView::EnableSomeObjects() {
    btnStart->SetActive(true);
    goRewardAndScore->SetActive(true);
}

// The lock goes opposite to the rest: true shows the button and rewards and hides unlockEndLess.
void EndlessView::EnableObjectsByStatus(bool isunlock) {
    btnStart->SetActive(isunlock);
    goRewardAndScore->SetActive(isunlock);
    unlockEndLess->SetActive(!isunlock);
}

void EndlessView::SetPicScene(const std::string& sprite) { picScene->SetSpriteName(sprite); }

}  // namespace Orvale
