#include "tutorial/hints/tutorial_node2.h"

#include "config/config_manager.h"
#include "config/tables/screens/config_tutorial.h"
#include "game/game_hub.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(TutorialNode2, DisableColliderWhenDone)

ConfigTutorial& TutorialNode2::Table() const { return *ConfigManager::instance()->configTutorial2(); }
int& TutorialNode2::SavedStep() const { return GameHub::instance()->userData->tutorialStep2; }

void TutorialNode2::OnSceneStart() {
    InitIfDue();
    if (DisableColliderWhenDone && SavedStep() >= Table().GetEndTuto()) StopTakingTouches();
}

void TutorialNode2::EndShow() {
    if (DisableColliderWhenDone) StopTakingTouches();
    TutorialNode::EndShow();
}

void TutorialNode2::StopTakingTouches() {
    for (const auto& widget : Object().GetAll<engine::Widget>()) widget->SetInteractable(false);
}

}  // namespace Orvale
