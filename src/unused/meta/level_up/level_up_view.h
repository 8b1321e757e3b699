#pragma once

#include <optional>
#include <vector>

#include "engine/ui/canvas_group.h"
#include "engine/ui/widgets.h"
#include "ui/actions/gui_action_event.h"
#include "ui/view.h"

namespace Orvale {

class BulletHoleCtrl;
class RankItemCtrl;
struct LevelUpConfig;

// Celebrates a new rank and pays its rewards. Nothing opens it: the player's level stays 1.
class LevelUpView : public View {
    DESCRIBED(View)
public:
    void PreRender() override;
    void Show() override;
    void Hide() override;
    void ShowMe();
    void OnCloseClick();

private:
    void OnCreate() override;
    void OnDestroy() override;
    void Dispatch(const GUIActionEvent& event);
    void ShowView(UIAction action);
    void OnLevelChange();
    engine::Routine<> DelayShowMe();
    void Pay(const LevelUpConfig& reward);
    void Animate();

    engine::Ref<engine::SceneObject> backAll, rewardsAllOB, finalRankPos, rewardFinalPos;
    engine::Ref<engine::Label> numlb1, numlb2, numlb3;  // cash, gold, boosters
    engine::Ref<engine::Image> picsp3;
    engine::Ref<RankItemCtrl> rankControl;
    engine::Ref<engine::CanvasGroup> rankControlCanvas;
    std::vector<engine::Ref<BulletHoleCtrl>> holes;
    std::vector<engine::Ref<engine::SceneObject>> rankupBg;
    float timeDelay = 1;

    std::optional<engine::Vec3> rewardsStart;  // out of sight
    int data_PlayerLevel = 0;
    int curLevel = 0;    // the last one celebrated; 0 until it is known
    int levelCheck = 0;  // the one paid in this showing
};

}  // namespace Orvale
