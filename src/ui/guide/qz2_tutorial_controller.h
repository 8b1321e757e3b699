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

DESCRIBED_ENUM(TutorialNodeType, int, Mission2, Mission3, GunShop, TabGun2, Upgrade, BuyGun, YesBuy, Back,
               StartBattle, Undefined, SelectSkin, BuySkin, EquipGun)
DESCRIBED_ENUM(TutorialTriggerType, int, WorldMap, GunShop, UpgradeDone, ClickBuyGun, BattleInfo, SelectSkin,
               PopupReceiveWeapon, Count)

// A step of the main tutorial: when a screen has switched the trigger on, the node is pointed at until it has
// been clicked so often.
struct QZ2TutorialConfig {
    TutorialNodeType nodeType = TutorialNodeType::Undefined;
    TutorialTriggerType triggerType = TutorialTriggerType::WorldMap;
    int customId = -1;       // what the trigger must name; -1: anything
    int requiredAmount = 1;  // below 0: until ForceNextTutorial
    int desc = 0;            // the tip's text
    RectTransformExtensions::AnchorPresets handAnchor = RectTransformExtensions::AnchorPresets::StretchAll;
    engine::Vec2 mask = {}, hand = {};  // 0: the usual size
    float delayToTrigger = 0;
    bool (*canBeDone)() = nullptr;  // for a step that costs something
};

// The main tutorial. After the first win it leads through the gun shop into the second battle, and from its
// result on into the third. Nothing is saved while it runs, so a step that can't be done ends it.
class QZ2TutorialController {
    DESCRIBED_RECORD()
public:
    static constexpr int tutorial_Mission2 = 2, tutorial_Mission3 = 3;
    static inline engine::PerRun<float> TimeStartGame, TimeStartLoading;  // real seconds
    static inline engine::PerRun<int> TutorialTotalStep;  // the last one reported to analytics

    QZ2TutorialController();
    static QZ2TutorialController* instance();

    static bool IsRunning();
    static void StartTutorial();
    static void StopTutorial();  // its steps never come again

    // ---- What screens tell, whether it runs or not
    static void AddNode(QZ2TutorialNode& node);  // in place of an earlier one of its type
    static void SetTrigger(TutorialTriggerType type, int customId, bool isOn);
    static bool IsTrigger(TutorialTriggerType type, int customId);
    static void TutorialNodeTypeClick(TutorialNodeType type);
    static void TutorialNodeClick(QZ2TutorialNode& node);
    static void ForceNextTutorial() { instance()->isForceNext = true; }

    static engine::Routine<> WaitEndBattle(int mission);
    static engine::Routine<> WaitLoadingMap();
    static engine::Routine<> WaitWorldMap();
    static engine::Routine<> WaitUntilStep(int step);

    int currentStep = 0;  // how many are finished
    int requiredClick = 0;
    bool isForceNext = false;
    engine::Ref<QZ2TutorialNode> currentNode;
    engine::Ref<QZ2TutorialViewNew> tutorialView;

private:
    struct TriggerValue {
        bool isTrigger = false;
        int customValue = -1;
    };

    engine::Routine<> RunTutorial();
    engine::Routine<bool> WaitForTrigger(QZ2TutorialConfig step);
    engine::Routine<bool> RunStep(QZ2TutorialConfig step);
    bool IsDoneStep(int requiredAmount) const {
        return requiredAmount < 0 ? isForceNext : requiredClick >= requiredAmount;
    }
    void ResetNodeValue();

    std::map<TutorialNodeType, engine::Ref<QZ2TutorialNode>> tutorialNodeDic;
    std::map<TutorialTriggerType, TriggerValue> tutorialTriggerDic;
    std::vector<QZ2TutorialConfig> tutorialConfigs;
    engine::RoutineHandle _runCo;
};

}  // namespace Orvale
