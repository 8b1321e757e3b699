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

// The screen of the Dark Tower (MissionType::Extreme). It shows a strip of floors, and what the selected
// floor asks for and pays. Only the current floor can be played. For that the player needs its gun and enough
// power.
class TowerInfoView : public View {
    DESCRIBED(View)
public:
    template <class T>
    using Ref = engine::Ref<T>;
    static constexpr int kFloorsFetchedAhead = 7;  // how many floors are downloaded together

    static inline Ref<TowerInfoView> Instance;
    // Starting a floor sets this to 1, and each closing of the screen takes 1 away. So it is 0 when the
    // battle is over, and the map opens the screen again. Below 0, no floor has been started.
    static inline engine::PerRun<int> stackPopup{-1};
    // The gun level with which the player lost the current floor, or 0. The map's hand leads him back to the
    // tower only with better guns.
    static inline engine::PerRun<int> levelOfLostFloor;
    // True until the guide has explained this screen.
    static inline FirstTimeFlag FirstShow{"first_time_open_tower_mode"};

    static int CurTower();  // the floor to play next
    static void SetCurTower(int floor);
    static const BattleConfig* Floor(int floor);
    // The scenes, enemies and guns of `numberScan` floors that still have to be downloaded.
    static MissingBundles GetSceneToDownload(int firstFloor, int numberScan);

    void PreRender() override;
    void Hide() override;
    void ShowTowerInfo(int towerInfoID);  // shows the details of the floor with this number
    void SwitchTower(int floor) { ShowTowerInfo(floor); }
    void CheatTower(int floor);  // makes this floor the current one
    void OnButtonStartClick();
    // Shows the button that leads to the upgrades of the guns.
    void RefreshBtnRecommend() { btnUpgrade->SetActive(true); }
    void ActiveButtonBuy(bool) { RefreshBtnRecommend(); }  // ignores its argument: the button always shows
    static void SetupEquipment();                          // replaces guns that the player doesn't own
    // Returns the bundle's name if it still has to be downloaded. Otherwise loads it, and returns an empty
    // text. Only tests call this.
    std::string CheckCutSceneBundle(const std::string& bundle);

    // ---- The strip: tower_info_view_map.cpp
    void SetCurMap(int towerIndex);  // fills the part of the strip that contains this floor
    engine::Routine<> MoveContentToTower(int towerIndex);
    void SelectNode(TowerNode& node, int floor);  // `node` is the button of the floor
    Ref<TowerNode> selectedNode;                  // the button of the floor whose details are shown

    void OnButtonTowerPass();
    Ref<engine::SceneObject> groupTowerPass;

    const BattleConfig* CurBattle = nullptr;  // the floor that is shown; its number is `battleInfoID`

private:
    enum class Tab { Power, Gun };  // what a floor asks for

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDestroy() override;

    // ShowMe and HideMe don't show or hide the screen. They tell the map that a mission screen is open, and
    // that it is closed.
    void ShowMe();
    void HideMe();
    void ShowStart();  // shows the rewards, and the start button unless the floor is passed
    void ShowRewards();
    void SetPowerUI();
    void SetPicGunRequired();
    void SetTab(Tab tab, bool isSatisfied);
    void CheckIfBattleCDN();  // offers the download if the floor's content is missing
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
    // `_gunPowerNoti` is a dot that shows when the player needs more power and can upgrade his guns.
    // `VerticalLine` marks the current floor on the strip.
    Ref<engine::SceneObject> panelGold, panelCash, panelGift, goRecommendAndRewards, _gunPowerNoti,
        VerticalLine;
    Ref<engine::Image> imgGift, picGunRecommend;
    // By `Tab`: the title shows if the player has what the floor asks for, otherwise the warning.
    std::vector<Ref<engine::SceneObject>> imgTabTitle, imgTabWarning;
    std::vector<Ref<engine::SceneObject>> goClaimeds;  // the marks of a passed floor
    Ref<engine::Button> btnStart, btnUpgrade;
    Ref<NotificationDot> redNoti;  // on the button of the tower pass
    Ref<DownloadSceneUGUICtrl> downloadCtrl;
    Ref<engine::ScrollView> infiniteScroll;
    std::vector<Ref<TowerMapBG>> mapHolder;  // the backgrounds of the strip, with the floors' buttons

    std::string shownGun;  // the gun or skin in `picGunRecommend`
    engine::Tween typing;  // writes the floor's title letter by letter
};

}  // namespace Orvale
