/*
 * Lets the endless card take outside actions through two public events, which carry an action and
 * a query string, and answers them in private handlers. Dispatch and Dispatch2 feed them from the
 * director's events, so code that holds the view can raise them directly with the same result.
 */
#pragma once

#include "engine/ui/widgets.h"
#include "ui/actions/mission_actions.h"
#include "ui/view.h"

namespace Orvale {

// Named only; the .cpp includes both full types before it uses them.
class DImage;
class DownloadSceneUGUICtrl;

// The card of the endless mode, which is gone. It starts nothing.
class EndlessView : public View {
    DESCRIBED(View)
public:
    // Ends what KeepMissionType set, so the flag lasts until the next PreRender.
    void PreRender() override { keepmissiontype = false; }
    void Hide() override {}
    void ShowMe();
    void HideMe();
    void EnableSomeObjects();
    void EnableObjectsByStatus(bool isunlock);
    void SetPicScene(const std::string& sprite);

    engine::Event<DownloadSceneAction, const std::string&> DispatchReducer;
    engine::Event<EnlessViewAction, const std::string&> DispatchView;
    bool keepmissiontype = false;  // when it closes behind a battle

private:
    void OnSceneStart() override;
    void OnDestroy() override;
    void Dispatch(const DownloadSceneActionEvent& event);
    void Dispatch2(const EndlessViewActionEvent& event);
    void DownloadSceneDoneHandler(DownloadSceneAction action, const std::string& query);
    void ViewHandler(EnlessViewAction action, const std::string& query);
    void LoadingSceneStart();

    engine::Ref<engine::Label> title, descript, lbTimeResetReward, lbWave, lbZombieKilled;
    engine::Ref<DImage> picScene;
    engine::Ref<engine::Button> btnStart;
    engine::Ref<engine::SceneObject> goRewardAndScore, unlockEndLess;
    engine::Ref<DownloadSceneUGUICtrl> downloadCtrl;
};

}  // namespace Orvale
