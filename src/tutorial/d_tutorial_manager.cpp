#include "tutorial/d_tutorial_manager.h"

#include "engine/scene/template.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "tutorial/hints/simple_tutorial_node.h"
#include "tutorial/hints/tutorial_node.h"
#include "tutorial/hints/tutorial_node_trigger.h"

namespace Orvale {

namespace {
// Overlays that were freed, and can show another hint.
engine::PerRun<std::vector<engine::Ref<TutorialNodeOB>>> idleHintOverlays;
}  // namespace

bool DTutorialManager::IsStopCameraInTutorial() {
    return *TutorialNodeTrigger::isShow || *SimpleTutorialNode::isShow;
}

bool DTutorialManager::IsShowTutorialNode() {
    const auto found = nodes->find(GameHub::instance()->userData->tutorialStep);
    return found != nodes->end() && found->second && found->second->isShowDone;
}

engine::Ref<TutorialNodeOB> DTutorialManager::CreateTutorialNodeOB() {
    std::erase(*idleHintOverlays, nullptr);  // some may have been destroyed since
    if (!idleHintOverlays->empty()) {
        const auto overlay = idleHintOverlays->back();
        idleHintOverlays->pop_back();
        return overlay;
    }
    const auto object = engine::Template::Named(TutorialNodeOB::kTemplate)->Clone();
    object->Persist();  // the next scene uses the overlay, too
    return object->Get<TutorialNodeOB>();
}

void DTutorialManager::FreeTutorialNodeOB(TutorialNodeOB& overlay) {
    overlay.Hide();
    idleHintOverlays->push_back(&overlay);
}

}  // namespace Orvale
