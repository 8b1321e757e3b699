#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets.h"
#include "terms/mission_type.h"
#include "ui/actions/mission_actions.h"
#include "ui/view.h"

namespace engine {
class ModelView;
}

namespace Orvale {

class BattleEquipment;
class DownloadSceneUGUICtrl;
class TutorialHand;

struct BattleConfig;
struct MissionInfoViewData;
struct PositionConfig;
struct ZombieRecord;

// The mission card: what waits in the chosen mission, what it pays, and the button that starts it.
class MissionInfoView : public View {
    DESCRIBED(View)
public:
    using Data = MissionInfoViewData;
    using Names = std::vector<std::string>;

    static const engine::Ref<MissionInfoView>& instance();  // absent while there is no card
    void PreRender() override;
    void Hide() override;

    void ShowMissionInfo(MissionType type, int battleInfoID);
    void OnStartClick();
    void OnButtonForceStart();  // however weak the player is
    void OnUpgradeClick();
    void OnShopClick();
    bool PassConditionToStartBattle() const;
    bool IsWarning() const;  // the player could raise his power right now
    void SetupEquipment();
    static int CalculateBonusCash(int missionCash);
    static ZombieRecord* GetPicZBShow(const BattleConfig& battle);
    // The bundles that are missing for the battles from `first` to `last`: those of scenes, and the others.
    static Names GetSceneToDownload(int battleID, int first, int last, Names& zombieBundles,
                                    Names& gunBundles);

    BattleConfig* battle = nullptr;  // none for a mission that the tables don't know
    double curPower = 0, suggestPower = 0;
    bool keepmissiontype = false;

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnLateFrame() override;

    void ShowMe();
    void HideMe();
    void EnableSomeObjects();
    void ShowRewards(bool shown);
    void ShowBattle(const PositionConfig& place);
    void ShowUnknownMission(int battleInfoID);
    void SetPicZb();
    void UpdateTextMissionUI(int difficulty);
    void UpdateGunStartUI(int level);
    void SetPowerUI();
    void SetCashReward();
    void CheckIfBattleCDN();
    void RealStart();
    void ResetMissionType();
    void LoadingSceneStart();
    void OnBackClick();
    void Dispatch(const DownloadSceneActionEvent& event);
    void DispatchMissionInfo(const MissionInfoActionEvent& event);

    engine::Ref<engine::Label> title, lbmission, txtMissionDiff, lbNameZB, lbWaves, powerLbl, addStarNum;
    engine::Ref<engine::Label> txtRewardCash, txtCashBonusByBooster;
    engine::Ref<engine::Image> imgDifficulty;
    engine::Ref<engine::ModelView> picScene, picZB;
    engine::Ref<engine::Button> btnStart, btnUpgrade;
    engine::Ref<engine::CanvasGroup> goRecommendAndRewards;
    engine::Ref<engine::SceneObject> goRewards, goCashMissionProgress, goPowerEnough, _gunPowerNoti, GoEnergy;
    std::vector<engine::Ref<engine::SceneObject>> imgWarning, arrStarA, arrStarInactive;
    engine::Ref<BattleEquipment> battleEquipment;
    engine::Ref<DownloadSceneUGUICtrl> downloadCtrl;
    engine::Ref<TutorialHand> tutorialHand;
    float timeTutorial = 0;  // the hand comes after it
};

}  // namespace Orvale
