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

// The home screen: an island, with icons for the next missions and for features such as the shop. The rest of
// the game talks to it through ControlMapHelper. The headings "actions", "icons", "popups" and "zoom" below
// name the source files, for example `control_map_view_actions.cpp`. Everything else is in
// `control_map_view.cpp`.
class ControlMapView : public View {
    DESCRIBED(View)
public:
    using Point = engine::Ref<ControlPointMap2DCtrl>;  // an icon on the map

    static const engine::Ref<ControlMapView>& instance();  // absent until the map is first shown
    void PreRender() override;
    void Show() override;
    const engine::Ref<engine::ModelView>& Island() const { return island; }  // the picture behind the icons
    // For developers: from now on the player has won all missions up to this one, which must be at least 2.
    void CheatMission(int mission);

    // ---- The map ignores clicks until the frame `countFrameClick` is over. So a click that closes another
    // screen can't also hit an icon.
    static inline engine::PerRun<int> countFrameClick;
    static bool TakesClicks();
    static void UpdateCountFrameClick();  // ignores clicks for the next five frames
    static void FixCountFrameClick();     // takes clicks again at once
    // Templates can call these two when a load begins and ends. At present none does.
    void LoadingSceneStart();
    void LoadingSceneEnd();

    // ---- While one of these three is true, no popup opens by itself.
    static inline engine::PerRun<bool> waitingbackfromquest, waitForPopupLoadData, isOpenningRateAppDialog;
    // Nothing reads these variables, or they are always false. Their features are no longer in the game.
    static inline engine::PerRun<bool> isOpenningDailyPack, isOpenningEventRewards, isOpenningEventPopup;
    static inline engine::PerRun<bool> isRunningPopupSpecialOffer, isRunningPopupSpecialOfferForm2;
    static inline engine::PerRun<bool> haveEndlessIconOnMap;

    // ---- actions: what happens when the player taps an icon
    // The name of the action comes from a table that can be downloaded. So this function runs only actions
    // from a fixed list.
    void RunIconAction(const std::string& funcName, int missionId);
    void Battle(int missionId);  // opens the mission card
    void Battle_FarmMode();      // the hijack
    void RaidBoss();             // the daily raid
    void TowerMode();
    void ForceUnlockTower() { unlockTower = true; }  // lets the tower's icon appear
    void CardSystem();                               // the cards
    void Buff();                                     // the supplies
    void TimingGift();                               // the spinner
    void ZombieCategory();                           // the bestiary
    void EventRank();                                // the ranking of the Outbreak, an event
    void AfkIconClick(engine::SceneObject& icon);    // rewards for the time in which the player was away
    void Quest();                                    // the daily quests
    void ShowQuest2();                               // like Quest, but also during a tutorial
    void Payment();                                  // the store
    void Shop();                                     // the gun shop
    void OpenShop();           // like Shop, and tells the hint on the icon that the player has followed it
    void Underconstruction();  // tells the player that a mission isn't finished yet
    void CallOpenNewSettingPopup();                // opens nothing: sets the game back to its normal speed
    bool unlockTower = false, unlockFarm = false;  // whether the tower and the hijack are open

    // ---- icons
    static constexpr float MIN_DISTANCE_BETWEEN_ICON = 150;  // in pixels of the unscaled map
    void Refresh();                                          // calls InitDataMission, and sets up all icons
    void InitDataMission(int count);  // chooses the next missions that the player can play
    // The icon for a mission's mood, from 1 to 5. In spite of the name nothing is random. 0 for other
    // numbers.
    static int GetRandomIDByDifficult(int difficult);
    const std::vector<Point>& GetListIconMissionOnMap() const { return listGoIconMission; }
    Point GetShopBankPoint() const;  // the store's icon
    // A slot is an empty object at which an icon stands, on the island or at an edge of the screen. Its name
    // is a number. Returns nullptr if there is no slot with this name.
    engine::Ref<engine::SceneObject> Slot(std::string_view name) const;
    std::vector<Point> mapPoints;  // all icons
    Point iconTowerMode, iconRaidBoss;
    // The icon of the supplies.
    static inline engine::PerRun<engine::Ref<engine::SceneObject>> cacheSupplyBox;
    // A hand shows new players what to play next: a mission (Normal), the tower (Extreme), the raid or
    // nothing.
    MissionType CurrentTypeTutorialHand = MissionType::None;
    int cacheBattleInfoIDForTutorial = 0;  // the mission at which the hand points, else 0

    // ---- popups: what opens by itself when the player comes to the map
    // Whether there is a new version of the game: 0 for no, 1 if the player should update and 2 if he must.
    // Empty until the game has found out.
    static inline engine::PerRun<std::optional<int>> IsForceUpdate;
    static engine::Routine<> CheckUpdateGame();  // finds this out, and tells the player
    engine::RoutineHandle CheckUpdateGameCoroutine;
    static bool PushDailyBonus();     // whether the popup with the daily gift waits in the queue, or is open
    void CallDailyBonusOpenDialog();  // puts this popup into the queue, if there is a gift
    static void ShowOffers();         // suggests the offers that are due
    // These two do the same: they put a question into the popup queue, which ignores it at present. The
    // question is whether the player wants to back up his save.
    void OpenPopupToRemindSyncData();
    static void OpenRemindSyncPopup();
    static void AskToSyncData();  // asks the question at once

    // ---- zoom
    void SetupScan();                    // scales the map. In spite of the name, nothing is scanned
    void OnMapScale(float delta);        // adds `delta` to `currentMapScale`
    void OnMapDrag(engine::Vec2 delta);  // moves the map by this many pixels, as far as its limits allow
    engine::Ref<engine::Box> root;       // moves with the player's finger
    engine::Ref<engine::Box> map;        // is inside `root`, and is scaled

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    void OnFrame() override;
    void Init();  // makes the icons, and listens for new missions and for fingers on the map
    void OnMissionsChange();
    void OnFirstVisit();                          // the first one since the game was started
    void RepairEquipment();                       // replaces equipped guns that the player doesn't own
    void Dispatch(const ControlMapEvent& event);  // handles the events of ControlMapHelper
    void LoadPromoPackageBinary();                // loads nothing: only sets `promosCof`, which nothing reads
    void OnAutoChange(bool isOn);                 // the bot has been switched on or off
    void AutoStart();                             // the bot starts a mission, if it plays
    engine::Routine<> ClickFirstMission();

    void InitIconDefault();  // makes the features' icons
    void AddDefaultIconOnMap(const DefaultIconConfig& record);
    void InitIconMission();  // makes the missions' icons
    // Returns false if the tables lack something that the icon needs.
    bool AddMissionIconOnMap(int battleInfoID, int iconID, int positionID, MissionType type);
    int ChooseSlot(int battleInfoID, const engine::SceneObject& slotInTable) const;
    bool IsSlotFree(const engine::SceneObject& slot) const;
    void UpdateSupplyBox();
    void UpdateTutorialHand();
    void UpdateWeather();  // switches the effects on the map on and off

    engine::Routine<> Enter();  // what happens each time when the player comes to the map
    void CheckLoadingFailed();

    void DriftZoom();

    // The slots on the island. Saved games contain the place of a slot in this list, so its order must not
    // change.
    engine::Ref<engine::SceneObject> obListPos;
    engine::Ref<engine::SceneObject> docks;  // slots for features at the screen's edges, which don't move
    // The template no longer contains these three, nor `firstPurchaseBtn` and `Enviroments_Flame`.
    engine::Ref<engine::SceneObject> uScanner, goUnderconstruction, cover;
    engine::Ref<engine::SceneObject> Enviroments_Flame, Enviroments_Snow, Enviroments_Cloud;
    engine::Ref<engine::SceneObject> _tutorialHand;
    // Hints on the shop's icon. Nothing starts them any more (see docs/hints.md).
    engine::Ref<TutorialNode> tutorialNode12, tutorialNode40;
    engine::Ref<engine::Button> firstPurchaseBtn;
    engine::Ref<ControlMapDragCtrl> dragCtrl;
    engine::Ref<engine::ModelView> island;
    // The player can choose between two missions when he has won the mission `unlock2MissionAt`, and between
    // three when he has won `unlock3MissionAt`.
    int unlock2MissionAt = 0, unlock3MissionAt = 0;
    // How far inside the ends of its range the zoom comes to rest after a pinch (see DriftZoom). With 0 it
    // stays where the player has left it.
    float mapScaleOffset = 0;

    std::vector<Point> listGoIconMission;  // the icons of missions, beside those of features
    engine::RoutineHandle wait;            // the bot's next click on a mission
    // These are set, but nothing reads them.
    const RecommendRecord* promosCof = nullptr;
    bool isOpenningPromoPack = false, isOpenningRecommendPack = false, isOpenningSpecialOffers = false;
    bool isReqCancelSpecialOfferBacgroundRunning = false;

    bool isAfterLoading = false;          // the map has been loaded at least once; never false again
    bool doneShowPopUp = false;           // offers have been shown since the player came to the map
    bool count_SupplyBox_PerDay = false;  // the supplies are available, and this has been counted
    // When the tutorial hand may appear, and when the map next does its slower work. Both are seconds of
    // Time::UnscaledNow.
    float timeTargetMission = std::numeric_limits<float>::max(), timerupdate = 0;
    engine::Vec2 dragLimit;  // how far the map can be moved from the middle
    engine::Vec2 viewSize;   // how large the screen was when the map was last fitted into it
    // The zoom: how much of the map is seen. A smaller number shows less of the map, and therefore shows it
    // larger.
    float currentMapScale = 0.8f, mapScaleMin = 0.6f, mapScaleMax = 0.8f;
};

}  // namespace Orvale
