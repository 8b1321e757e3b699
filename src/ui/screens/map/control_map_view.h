#pragma once

#include <limits>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/per_run.h"
#include "engine/ui/box.h"
#include "terms/mission_type.h"
#include "ui/view.h"

namespace engine {
class Button;
class ModelView;
}  // namespace engine

namespace Orvale {

class ControlMapDragCtrl;
class ControlPointMap2DCtrl;
class TutorialNode;
struct ControlMapEvent;
struct DefaultIconConfig;
struct RecommendRecord;

// The home screen: the island, with icons for the next missions and for the features. The rest of the game
// talks to it through ControlMapHelper. Each heading below names the source file, `control_map_view_*.cpp`.
class ControlMapView : public View {
    DESCRIBED(View)
public:
    using Point = engine::Ref<ControlPointMap2DCtrl>;

    static const engine::Ref<ControlMapView>& instance();  // absent until the map is first shown
    void PreRender() override;
    void Show() override;
    const engine::Ref<engine::ModelView>& Island() const { return island; }
    void CheatMission(int mission);  // as if all up to this one were won

    // ---- A click counts only after the frame `countFrameClick`.
    static inline engine::PerRun<int> countFrameClick;
    static bool TakesClicks();
    static void UpdateCountFrameClick();
    static void FixCountFrameClick();
    void LoadingSceneStart();
    void LoadingSceneEnd();

    // ---- While one of the first three is set, the popup queue waits.
    static inline engine::PerRun<bool> waitingbackfromquest, waitForPopupLoadData, isOpenningRateAppDialog;
    static inline engine::PerRun<bool> isOpenningDailyPack, isOpenningEventRewards, isOpenningEventPopup;
    static inline engine::PerRun<bool> isRunningPopupSpecialOffer, isRunningPopupSpecialOfferForm2;
    static inline engine::PerRun<bool> haveEndlessIconOnMap;

    // ---- actions: what icons do. Only names in its table can be called: they come from downloaded data.
    void RunIconAction(const std::string& funcName, int missionId);
    void Battle(int missionId);
    void Battle_FarmMode();
    void RaidBoss();
    void TowerMode();
    void ForceUnlockTower() { unlockTower = true; }
    void CardSystem();
    void Buff();
    void TimingGift();
    void ZombieCategory();
    void EventRank();
    void AfkIconClick(engine::SceneObject& icon);
    void Quest();
    void ShowQuest2();
    void Payment();
    void Shop();
    void OpenShop();
    void Underconstruction();
    void CallOpenNewSettingPopup();
    bool unlockTower = false, unlockFarm = false;

    // ---- icons
    static constexpr float MIN_DISTANCE_BETWEEN_ICON = 150;
    void Refresh();
    void InitDataMission(int count);
    static int GetRandomIDByDifficult(int difficult);
    const std::vector<Point>& GetListIconMissionOnMap() const { return listGoIconMission; }
    Point GetShopBankPoint() const;
    // The place for an icon that has this name, on the island or at an edge; none if there is no such place.
    engine::Ref<engine::SceneObject> Slot(std::string_view name) const;
    std::vector<Point> mapPoints;  // all icons
    Point iconTowerMode, iconRaidBoss;
    static inline engine::PerRun<engine::Ref<engine::SceneObject>> cacheSupplyBox;
    MissionType CurrentTypeTutorialHand = MissionType::None;  // what the hand points at
    int cacheBattleInfoIDForTutorial = 0;

    // ---- popups: what is offered on entering
    static inline engine::PerRun<std::optional<int>> IsForceUpdate;
    static engine::Routine<> CheckUpdateGame();
    engine::RoutineHandle CheckUpdateGameCoroutine;
    static bool PushDailyBonus();  // the gift's popup waits in the queue, or is open
    void CallDailyBonusOpenDialog();
    static void ShowOffers();
    void OpenPopupToRemindSyncData();
    static void OpenRemindSyncPopup();
    static void AskToSyncData();  // the question that it queues

    // ---- zoom
    void SetupScan();
    void OnMapScale(float delta);
    void OnMapDrag(engine::Vec2 delta);
    engine::Ref<engine::Box> root, map;  // what is moved, and in it what is scaled

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    void OnFrame() override;
    void Init();
    void OnMissionsChange();
    void OnFirstVisit();
    void RepairEquipment();
    void Dispatch(const ControlMapEvent& event);
    void LoadPromoPackageBinary();
    void OnAutoChange(bool isOn);
    void AutoStart();
    engine::Routine<> ClickFirstMission();

    void InitIconDefault();
    void AddDefaultIconOnMap(const DefaultIconConfig& record);
    void InitIconMission();
    bool AddMissionIconOnMap(int battleInfoID, int iconID, int positionID, MissionType type);
    int ChooseSlot(int battleInfoID, const engine::SceneObject& configured) const;
    bool IsSlotFree(const engine::SceneObject& slot) const;
    void UpdateSupplyBox();
    void UpdateTutorialHand();
    void UpdateWeather();

    engine::Routine<> Enter();
    void CheckLoadingFailed();

    void DriftZoom();

    engine::Ref<engine::SceneObject> obListPos;  // its children are the slots: their order is in saved games
    engine::Ref<engine::SceneObject> docks;      // slots for features at the screen's edges, which don't move
    engine::Ref<engine::SceneObject> uScanner, goUnderconstruction, cover;
    engine::Ref<engine::SceneObject> Enviroments_Flame, Enviroments_Snow, Enviroments_Cloud;
    engine::Ref<engine::SceneObject> _tutorialHand;
    engine::Ref<TutorialNode> tutorialNode12, tutorialNode40;  // the hints on the shop's icon
    engine::Ref<engine::Button> firstPurchaseBtn;
    engine::Ref<ControlMapDragCtrl> dragCtrl;
    engine::Ref<engine::ModelView> island;
    int unlock2MissionAt = 0, unlock3MissionAt = 0;  // missions won before two, and all, are offered
    float mapScaleOffset = 0;

    std::vector<Point> listGoIconMission;
    engine::RoutineHandle wait;  // for the bot's click
    // Noted by orders, and read by nothing.
    const RecommendRecord* promosCof = nullptr;
    bool isOpenningPromoPack = false, isOpenningRecommendPack = false, isOpenningSpecialOffers = false;
    bool isReqCancelSpecialOfferBacgroundRunning = false;

    bool isAfterLoading = false, doneShowPopUp = false, count_SupplyBox_PerDay = false;
    float timeTargetMission = std::numeric_limits<float>::max(), timerupdate = 0;
    engine::Vec2 dragLimit, viewSize;
    float currentMapScale = 0.8f, mapScaleMin = 0.6f, mapScaleMax = 0.8f;  // smaller shows the map larger
};

}  // namespace Orvale
