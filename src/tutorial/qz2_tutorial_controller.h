#pragma once

#include "engine/core/enum_info.h"
#include "engine/core/per_run.h"

namespace Orvale {

DESCRIBED_ENUM(TutorialNodeType, int, Mission2, Mission3, GunShop, TabGun2, Upgrade, BuyGun, YesBuy, Back,
               StartBattle, Undefined, SelectSkin, BuySkin, EquipGun)
DESCRIBED_ENUM(TutorialTriggerType, int, WorldMap, GunShop, UpgradeDone, ClickBuyGun, BattleInfo, SelectSkin,
               PopupReceiveWeapon, Count)

// The tutorial that leads through the map and the shop. It has no lessons yet, so it never runs.
class QZ2TutorialController {
public:
    static inline engine::PerRun<float> TimeStartGame, TimeStartLoading;  // real seconds

    static bool IsRunning() { return false; }
    static void StartTutorial() {}
    static void StopTutorial() {}
    static void AddNode(class QZ2TutorialNode&) {}
    static void TutorialNodeClick(QZ2TutorialNode&) {}
    static void SetTrigger(TutorialTriggerType, int, bool) {}
    static void TutorialNodeTypeClick(TutorialNodeType) {}
};

}  // namespace Orvale
