#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets.h"
#include "terms/mission_type.h"
#include "ui/actions/mission_actions.h"
#include "ui/screens/mission/battle_needs.h"
#include "ui/view.h"

namespace engine {
class ModelView;
}

namespace Orvale {

class BattleEquipment;
class DownloadSceneUGUICtrl;
class IconCashByVipSubscription;
class IconPerkCash;
class TutorialHand;
class FarmCard;

struct BattleConfig;
struct MissionInfoViewData;
struct PositionConfig;
struct ZombieRecord;

// The mission card: what waits in the chosen mission, what it pays, and the button that starts it.
class MissionInfoView : public View {
    DESCRIBED(View)
public:
    using Data = MissionInfoViewData;

    static const engine::Ref<MissionInfoView>& instance();  // absent while there is no card
    void PreRender() override;
    void Hide() override;

    void ShowMissionInfo(MissionType type, int battleInfoID);
    void ShowFarmModeInfo();
    void OnStartClick();
    void OnButtonForceStart();  // however weak the player is
    void OnUpgradeClick();
    void OnShopClick();
    bool PassConditionToStartBattle() const;
    bool IsWarning() const;  // the player could raise his power right now
    void SetupEquipment();
    static double PowerInBattle();  // with the booster that runs
    static int CalculateBonusCash(int missionCash);
    static ZombieRecord* GetPicZBShow(const BattleConfig& battle);
    static MissingBundles GetSceneToDownload(int battleID, int first, int last);  // for these battles

    BattleConfig* battle = nullptr;  // none for a mission that the tables don't know
    double curPower = 0, suggestPower = 0;
    bool keepmissiontype = false;

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDestroy() override;
    void OnLateFrame() override;

    void ShowMe();
    void HideMe();
    void EnableSomeObjects();
    void ShowWayOn();
    void ShowRewards(bool shown);
    void ShowBattle(const PositionConfig& place);
    void ShowScenePicture(const PositionConfig& place);
    void ShowRule();
    void ShowUnknownMission(int battleInfoID);
    void SetPicZb();
    void UpdateTextMissionUI(int difficulty);
    void UpdateGunStartUI(int level);
    void SetPowerUI();
    void SetCashReward(int cash, int bonus);
    void ShowCashMarks(bool isMainMission);
    void CheckIfBattleCDN();
    void OfferDownload(const MissingBundles& missing);
    bool IsFarmCard() const;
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
    std::string shownWeather;
    engine::Ref<engine::SceneObject> rule;  // of missions that have one of their own
    engine::Ref<engine::Image> ruleIcon;
    engine::Ref<engine::Label> ruleText;
    engine::Ref<engine::Button> btnStart, btnUpgrade;
    engine::Ref<engine::Button> btnUpgradeFirst;  // in its place after a defeat, when he can pay one
    engine::Ref<engine::CanvasGroup> goRecommendAndRewards;
    engine::Ref<engine::SceneObject> goRewards, goCashMissionProgress, goPowerEnough, _gunPowerNoti, GoEnergy;
    std::vector<engine::Ref<engine::SceneObject>> imgWarning, arrStarA, arrStarInactive;
    engine::Ref<BattleEquipment> battleEquipment;
    engine::Ref<DownloadSceneUGUICtrl> downloadCtrl;
    engine::Ref<TutorialHand> tutorialHand;
    float timeTutorial = 0;  // the hand comes after it
    engine::Ref<FarmCard> farmCard;
    engine::Ref<IconCashByVipSubscription> cashByVip;
    engine::Ref<IconPerkCash> perkCash;
    engine::Ref<engine::SceneObject> cashMarks;
};

}  // namespace Orvale
