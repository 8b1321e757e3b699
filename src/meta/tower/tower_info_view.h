#pragma once

#include <vector>

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "game/first_time_flag.h"
#include "ui/actions/mission_actions.h"
#include "ui/screens/mission/battle_needs.h"
#include "ui/view.h"

namespace Orvale {

class DownloadSceneUGUICtrl;
class NotificationDot;
class TowerMapBG;
class TowerNode;

// The tower's screen: a strip of floors, and what the selected one asks for and pays. Only the current floor
// can be played, with the gun that it names and enough power.
class TowerInfoView : public View {
    DESCRIBED(View)
public:
    template <class T>
    using Ref = engine::Ref<T>;
    static constexpr int kFloorsFetchedAhead = 7;

    static inline Ref<TowerInfoView> Instance;
    static inline engine::PerRun<int> stackPopup{-1};    // 0 on the way to a floor and back: it opens again
    static inline engine::PerRun<int> levelOfLostFloor;  // of his guns, until he wins it
    static inline FirstTimeFlag FirstShow{"first_time_open_tower_mode"};

    static int CurTower();  // the floor to play next
    static void SetCurTower(int floor);
    static const BattleConfig* Floor(int floor);
    static MissingBundles GetSceneToDownload(int firstFloor, int numberScan);

    void PreRender() override;
    void Hide() override;
    void ShowTowerInfo(int towerInfoID);
    void SwitchTower(int floor) { ShowTowerInfo(floor); }
    void CheatTower(int floor);
    void OnButtonStartClick();
    void RefreshBtnRecommend() { btnUpgrade->SetActive(true); }
    void ActiveButtonBuy(bool) { RefreshBtnRecommend(); }
    static void SetupEquipment();
    // Gives the bundle's name when it is missing, else loads it.
    std::string CheckCutSceneBundle(const std::string& bundle);

    // ---- The strip: tower_info_view_map.cpp
    void SetCurMap(int towerIndex);
    engine::Routine<> MoveContentToTower(int towerIndex);
    void SelectNode(TowerNode& node, int floor);
    Ref<TowerNode> selectedNode;

    void OnButtonTowerPass();
    Ref<engine::SceneObject> groupTowerPass;

    const BattleConfig* CurBattle = nullptr;  // of the floor that is shown

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDestroy() override;

    void ShowMe();
    void HideMe();
    void ShowStart();
    void ShowRewards();
    void SetPowerUI();
    void SetPicGunRequired();
    void SetTab(int tab, bool isSatisfied);
    void CheckIfBattleCDN();
    void OfferGun();
    void RunTutorial();
    int FloorsOnStrip() const;

    void OnBuyClick();
    void OnButtonRewardInfo();
    void OnShopClick();
    void LoadingSceneStart();
    void Dispatch(const DownloadSceneActionEvent& event);
    void DispatchMissionInfo(const MissionInfoActionEvent& event);

    Ref<engine::Label> txtArea, lbspecialmissiondes, txtGoldReward, txtCashReward, txtGift, txtPowerPlayer,
        txtPowerRequired, txtGun;
    Ref<engine::SceneObject> panelGold, panelCash, panelGift, goRecommendAndRewards, _gunPowerNoti,
        VerticalLine;
    Ref<engine::Image> imgGift, picGunRecommend;
    // For the tab of the power, and for that of the gun: one when its demand is met, the other when it isn't.
    std::vector<Ref<engine::SceneObject>> imgTabTitle, imgTabWarning;
    std::vector<Ref<engine::SceneObject>> goClaimeds;
    Ref<engine::Button> btnStart, btnUpgrade;
    Ref<NotificationDot> redNoti;  // of the pass's button
    Ref<DownloadSceneUGUICtrl> downloadCtrl;
    Ref<engine::ScrollView> infiniteScroll;
    std::vector<Ref<TowerMapBG>> mapHolder;

    std::string shownGun;
    engine::Tween typing;
};

}  // namespace Orvale
