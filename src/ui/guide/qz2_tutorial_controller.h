#pragma once

#include <map>
#include <vector>

#include "engine/core/describe.h"
#include "engine/core/enum_info.h"
#include "engine/core/per_run.h"
#include "engine/core/routine.h"
#include "ui/rect_transform_extensions.h"

namespace Orvale {

class QZ2TutorialNode;
class QZ2TutorialViewNew;

// TutorialNodeType lists the controls that a step can show. TabGun2 is the second gun in the shop's list, and
// YesBuy confirms a purchase. TutorialTriggerType lists the screens whose opening can begin a step.
DESCRIBED_ENUM(TutorialNodeType, int, Mission2, Mission3, GunShop, TabGun2, Upgrade, BuyGun, YesBuy, Back,
               StartBattle, Undefined, SelectSkin, BuySkin, EquipGun)
DESCRIBED_ENUM(TutorialTriggerType, int, WorldMap, GunShop, UpgradeDone, ClickBuyGun, BattleInfo, SelectSkin,
               PopupReceiveWeapon, Count)

// A step of the main tutorial. It begins when the screen `triggerType` is open. Then the spotlight shows the
// control `nodeType` until the player has clicked it `requiredAmount` times.
struct QZ2TutorialConfig {
    TutorialNodeType nodeType = TutorialNodeType::Undefined;
    TutorialTriggerType triggerType = TutorialTriggerType::WorldMap;
    int customId = -1;       // the gun that has to be selected in the gun shop; -1 for any
    int requiredAmount = 1;  // below 0, the step lasts until ForceNextTutorial
    int desc = 0;            // the number of the tip's text; 0 for no tip
    // The side of the control on which the hand and the tip are. With StretchAll, both are above.
    RectTransformExtensions::AnchorPresets handAnchor = RectTransformExtensions::AnchorPresets::StretchAll;
    engine::Vec2 mask = {}, hand = {};  // sizes of the spotlight's hole and of the hand; 0 for the usual size
    float delayToTrigger = 0;           // seconds from the opening of the screen to the spotlight
    bool (*canBeDone)() = nullptr;      // whether the player can do the step, for example pay for it
};

// The main tutorial. After the first win it leads the player through the gun shop into battle 2, and after
// that battle into battle 3. docs/first_play.md describes it. Nothing is saved before the second win, so if a
// step can't be done, the tutorial may simply end. "QZ2" in names only marks a newer version.
class QZ2TutorialController {
    DESCRIBED_RECORD()
public:
    // The battles to which the tutorial leads the player.
    static constexpr int tutorial_Mission2 = 2, tutorial_Mission3 = 3;
    static inline engine::PerRun<float> TimeStartGame, TimeStartLoading;  // real seconds, for analytics
    static inline engine::PerRun<int> TutorialTotalStep;  // the last step that was reported to analytics

    QZ2TutorialController();
    static QZ2TutorialController* instance();

    static bool IsRunning();
    static void StartTutorial();
    static void StopTutorial();  // also drops the steps, so they can't come again in this run of the game

    // ---- Reports from screens. Screens report even if the tutorial doesn't run, because it may start later.
    static void AddNode(QZ2TutorialNode& node);  // replaces an earlier node of the same type
    // Tells that a screen has opened or closed. `customId` is the selected gun in the gun shop, else -1.
    static void SetTrigger(TutorialTriggerType type, int customId, bool isOn);
    // Whether the screen is open. A `customId` of -1 fits any id.
    static bool IsTrigger(TutorialTriggerType type, int customId);
    // Both report a click: the first finds the node by its type and calls QZ2TutorialNode::Click, which calls
    // the second.
    static void TutorialNodeTypeClick(TutorialNodeType type);
    static void TutorialNodeClick(QZ2TutorialNode& node);
    // Ends the current step if its `requiredAmount` is below 0.
    static void ForceNextTutorial() { instance()->isForceNext = true; }

    // ---- Each of these functions waits until something has happened
    static engine::Routine<> WaitEndBattle(int mission);  // the player has won, and sees the result
    static engine::Routine<> WaitLoadingMap();            // the map is loaded, and the game waits for a touch
    static engine::Routine<> WaitWorldMap();              // the map shows and nothing covers it
    static engine::Routine<> WaitUntilStep(int step);     // `step` was the last step reported to analytics

    int currentStep = 0;                       // the number of finished steps
    int requiredClick = 0;                     // despite its name, the clicks that the current step has had
    bool isForceNext = false;                  // ends a step whose `requiredAmount` is below 0
    engine::Ref<QZ2TutorialNode> currentNode;  // the control that the current step shows
    engine::Ref<QZ2TutorialViewNew> tutorialView;

private:
    struct TriggerValue {
        bool isTrigger = false;  // whether the screen is open
        int customValue = -1;    // the `customId` of SetTrigger
    };

    engine::Routine<> RunTutorial();
    // The results of these two are false if the tutorial can't go on.
    engine::Routine<bool> WaitForTrigger(QZ2TutorialConfig step);
    engine::Routine<bool> RunStep(QZ2TutorialConfig step);
    bool IsDoneStep(int requiredAmount) const {
        return requiredAmount < 0 ? isForceNext : requiredClick >= requiredAmount;
    }
    void ResetNodeValue();  // forgets the clicks of the last step

    std::map<TutorialNodeType, engine::Ref<QZ2TutorialNode>> tutorialNodeDic;
    std::map<TutorialTriggerType, TriggerValue> tutorialTriggerDic;
    std::vector<QZ2TutorialConfig> tutorialConfigs;
    engine::RoutineHandle _runCo;  // RunTutorial
};

}  // namespace Orvale
