#include "ui/guide/qz2_tutorial_controller.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/host/script_target.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "loading/kinds/map_loading.h"
#include "loading/loading_manager.h"
#include "meta/guns/gun_deals.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "terms/gun_id.h"
#include "ui/guide/qz2_tutorial_view_new.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/block_ray_cast.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/screens/result/control_result.h"

namespace Orvale {

using engine::Routine, engine::Until;

DESCRIBE(QZ2TutorialController, currentStep, requiredClick)

namespace {

constexpr int kFirstGuidedVersion = 60;  // players who began with an older version get no main tutorial
constexpr int kSecondGun = static_cast<int>(GUNID::AK47);
constexpr int kLevelToReach = 10;        // the gun level after the upgrades
constexpr int kGuidedMissionPlace = 36;  // the place on the map that the battles of the tutorial use
// "Upgrade to hit harder", "Each level counts for all your guns", "Almost there", "There is enough cash left
// for a new gun"
constexpr int kUpgradeTip = 101801, kGoOnTip = 101802, kAlmostThereTip = 101803, kNewGunTip = 101804;
constexpr int kUpgradeStep = 1;  // the index of the upgrades in InitConfigs
constexpr float kBlockBetweenSteps = 0.25f, kLongestWaitForScreen = 10;  // real seconds

engine::PerRun<QZ2TutorialController> mainTutorial;
// Lets the scripts in tours/ read the fields of the main tutorial.
const engine::ScriptTarget mainTutorialInScripts([] { return QZ2TutorialController::instance(); });

bool CanBuyLevel() {
    const auto& shop = WeaponShopView::Instance;
    return shop && GunSystem::instance()->CanUpgradeGun() && GunDeals::CanAffordLevel(shop->CurWeapon());
}

bool CanBuySecondGun() {
    const ItemConfig* gun = ConfigManager::instance()->configItem()->GetConfigByID(kSecondGun);
    return gun && !DSystem::instance()->CheckHaveGun(kSecondGun) && GunDeals::BuyPrice(*gun).IsAffordable();
}

// The shop reports no tap on a gun that is selected already. So if the second gun is selected before its
// step, the step would never end.
bool CanSelectSecondGun() {
    const bool isSelected = QZ2TutorialController::IsTrigger(TutorialTriggerType::GunShop, kSecondGun);
    return CanBuySecondGun() && !isSelected;
}

// The steps from the map through the gun shop: the player opens the shop, buys nine upgrades, selects and
// buys his second gun, confirms the price and equips the gun. The numbers of `hand` and `mask` are tuned by
// eye.
std::vector<QZ2TutorialConfig> InitConfigs() {
    using Node = TutorialNodeType;
    using Trigger = TutorialTriggerType;
    using enum RectTransformExtensions::AnchorPresets;
    return {{.nodeType = Node::GunShop, .triggerType = Trigger::WorldMap, .hand = {75, 100}},
            {.nodeType = Node::Upgrade,
             .triggerType = Trigger::GunShop,
             .requiredAmount = kLevelToReach - 1,
             .desc = kUpgradeTip,
             .handAnchor = MiddleRight,
             .mask = {0, 100},
             .delayToTrigger = 0.3f,
             .canBeDone = CanBuyLevel},
            {.nodeType = Node::TabGun2,
             .triggerType = Trigger::GunShop,
             .desc = kNewGunTip,
             .handAnchor = MiddleRight,
             .canBeDone = CanSelectSecondGun},
            {.nodeType = Node::BuyGun,
             .triggerType = Trigger::GunShop,
             .customId = kSecondGun,
             .desc = kNewGunTip,
             .handAnchor = MiddleLeft,
             .canBeDone = CanBuySecondGun},
            {.nodeType = Node::YesBuy, .triggerType = Trigger::ClickBuyGun, .hand = {75, 140}},
            {.nodeType = Node::EquipGun,
             .triggerType = Trigger::PopupReceiveWeapon,
             .hand = {75, 140},
             .delayToTrigger = 1.5f}};
}

std::string TipWithLevel(int tip, int level) {
    return engine::Format(DUtil::GetString(tip), level, kLevelToReach);
}

// After the second and the sixth upgrade, another tip encourages the player. The text of the usual tip
// contains the level. The other two get the level in brackets.
std::string TipAfterUpgrades(int upgrades) {
    const int level = upgrades + 1;  // the guns begin at level 1
    if (upgrades != 2 && upgrades != 6) return TipWithLevel(kUpgradeTip, level);
    const int cheer = upgrades == 2 ? kGoOnTip : kAlmostThereTip;
    return DUtil::GetString(cheer) + engine::Format(" ({0}/{1})", level, kLevelToReach);
}

// Between two steps there is no spotlight that blocks touches. Without this block, a quick tap could open
// something that the tutorial doesn't expect.
void BlockTouchesFor(float seconds) {
    GuiManager::instance()->BlockRaycast->Block(std::max(seconds, kBlockBetweenSteps));
}

}  // namespace

QZ2TutorialController::QZ2TutorialController() : tutorialConfigs(InitConfigs()) {}
QZ2TutorialController* QZ2TutorialController::instance() { return &*mainTutorial; }

bool QZ2TutorialController::IsRunning() { return instance()->_runCo.IsRunning(); }

void QZ2TutorialController::StartTutorial() {
    DSystem& game = *DSystem::instance();
    const bool isPlayedByBot = CheatManager::instance()->Auto();
    if (isPlayedByBot || game.userData->newUserVersion < kFirstGuidedVersion || IsRunning()) return;
    QZ2TutorialController& self = *instance();
    if (!self.tutorialView) self.tutorialView = QZ2TutorialViewNew::Make("MainTutorial");
    self._runCo = game.StartRoutine(self.RunTutorial());
}

void QZ2TutorialController::StopTutorial() {
    QZ2TutorialController& self = *instance();
    self.tutorialConfigs.clear();
    self._runCo.Stop();
    if (self.tutorialView && self.tutorialView->IsShowing()) self.tutorialView->HideNode();
}

// ---- Reports from screens

void QZ2TutorialController::AddNode(QZ2TutorialNode& node) {
    instance()->tutorialNodeDic[node.nodeType] = &node;
}

void QZ2TutorialController::SetTrigger(TutorialTriggerType type, int customId, bool isOn) {
    instance()->tutorialTriggerDic[type] = {isOn, customId};
}

bool QZ2TutorialController::IsTrigger(TutorialTriggerType type, int customId) {
    const TriggerValue& trigger = instance()->tutorialTriggerDic[type];
    return trigger.isTrigger && (customId == -1 || customId == trigger.customValue);
}

void QZ2TutorialController::TutorialNodeTypeClick(TutorialNodeType type) {
    if (const auto node = instance()->tutorialNodeDic[type]) node->Click();
}

// Counts a click for the current step. Each upgrade also changes the tip, and shows more of the screen while
// its effect plays.
void QZ2TutorialController::TutorialNodeClick(QZ2TutorialNode& node) {
    QZ2TutorialController& self = *instance();
    if (self.currentNode.Get() != &node) return;
    ++self.requiredClick;
    const bool isUpgrade = node.nodeType == TutorialNodeType::Upgrade;
    if (!isUpgrade || !self.tutorialView->IsShowing()) return;
    if (self.currentStep == kUpgradeStep)
        self.tutorialView->tutorialNodeUI->Tip->SetText(TipAfterUpgrades(self.requiredClick));
    self.tutorialView->FadeMaskColor();
}

// ---- The course of the tutorial

// After the last step, the screen that shows the new gun starts battle 2. From the result of battle 2, this
// routine leads the player on to battle 3.
Routine<> QZ2TutorialController::RunTutorial() {
    ResetNodeValue();
    while (currentStep < std::ssize(tutorialConfigs)) {
        const QZ2TutorialConfig step = tutorialConfigs[currentStep];
        bool goesOn = co_await WaitForTrigger(step);
        if (goesOn) goesOn = co_await RunStep(step);
        if (!goesOn) {
            engine::log::Info(
                engine::Format("--> tutorial: {0} can't be done, so the main tutorial ends", step.nodeType));
            StopTutorial();
            co_return;
        }
        ResetNodeValue();
        ++currentStep;
    }

    co_await WaitEndBattle(tutorial_Mission2);
    co_await WaitLoadingMap();
    LoadingManager::instance()->OnTouchToPlay();  // as if the player had touched the loading screen
    co_await WaitWorldMap();
    DSystem& game = *DSystem::instance();
    game.SetMissiontype(MissionType::Normal);
    game.curMissionSelect = kGuidedMissionPlace;
    game.curBattleIDSelect = tutorial_Mission3;
    ControlMapHelper::ShowBattleNotification();  // starts to load the battle
}

// Waits until the step's screen is open. The first step waits for the map, and the player may take his time
// on the way there. The screens of all other steps open by the tap that ended the step before. If such a
// screen isn't there after 10 seconds, it won't come. The result is then false, as it is when a battle
// begins.
Routine<bool> QZ2TutorialController::WaitForTrigger(QZ2TutorialConfig step) {
    const bool isFirstStep = currentStep <= 0;
    const float began = engine::Time::UnscaledNow();
    while (!IsTrigger(step.triggerType, step.customId)) {
        if (DSystem::instance()->gameCurState == GameState::GAME_STATE_LOADING_SENCE) co_return false;
        const bool isTooLate = engine::Time::UnscaledNow() - began > kLongestWaitForScreen;
        if (!isFirstStep && isTooLate) co_return false;
        if (!isFirstStep) BlockTouchesFor(0);  // for the shortest time; the next frame blocks again
        co_await engine::NextFrame();
    }
    co_return true;
}

// The result is false if the player can't do the step. A step without its control is skipped.
Routine<bool> QZ2TutorialController::RunStep(QZ2TutorialConfig step) {
    BlockTouchesFor(step.delayToTrigger + kBlockBetweenSteps);
    co_await engine::Seconds(step.delayToTrigger);
    currentNode = tutorialNodeDic[step.nodeType];
    if (!currentNode) {
        engine::log::Warning(engine::Format("Null at node type: {0}", step.nodeType));
        co_return true;
    }
    requiredClick = 0;
    const std::string tip =
        step.desc ? TipWithLevel(step.desc, DSystem::instance()->userData->GunLevel()) : "";
    tutorialView->ShowNode(currentNode,
                           {.tip = tip, .anchor = step.handAnchor, .mask = step.mask, .hand = step.hand});
    QZ2TutorialNode::Watch watch(currentNode);
    while (!IsDoneStep(step.requiredAmount)) {
        if (watch.IsLost()) co_return false;
        if (step.canBeDone && !step.canBeDone()) co_return false;
        co_await engine::NextFrame();
    }
    AppsflyerEventTracking::TrackEventFinishMainTutorial(step);
    tutorialView->HideNode();
    co_return true;
}

void QZ2TutorialController::ResetNodeValue() {
    isForceNext = false;
    requiredClick = 0;
}

Routine<> QZ2TutorialController::WaitEndBattle(int mission) {
    co_await Until([mission] {
        return ControlResult::Instance && ControlResult::Instance->Object().IsActive() &&
               DSystem::instance()->userData->BattleCompletedVal().Max() >= mission;
    });
}

Routine<> QZ2TutorialController::WaitLoadingMap() {
    co_await Until([] {
        const LoadingManager& loading = *LoadingManager::instance();
        return dynamic_cast<MapLoading*>(loading.CurrentLoading()) && loading.step >= Loading::kTouchStep;
    });
}

Routine<> QZ2TutorialController::WaitWorldMap() {
    co_await Until([] { return GuiManager::instance()->CheckOnWorldMap(); });
}

Routine<> QZ2TutorialController::WaitUntilStep(int step) {
    co_await Until([step] { return *TutorialTotalStep == step; });
}

}  // namespace Orvale
