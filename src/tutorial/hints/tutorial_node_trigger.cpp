#include "tutorial/hints/tutorial_node_trigger.h"

#include "config/config_manager.h"
#include "config/tables/screens/config_tutorial.h"
#include "core/is_one_of.h"
#include "game/game_hub.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(TutorialNodeTrigger)

bool TutorialNodeTrigger::WasEverShown() const {
    return IsOneOf(idControl, GameHub::instance()->userData->TutorialNodeTriggered);
}

void TutorialNodeTrigger::OnSceneStart() {
    if (!isShowing && WasEverShown()) return Destroy();
    if (!(*nodes)[idControl]) (*nodes)[idControl] = this;
}

void TutorialNodeTrigger::ShowMe() {
    FindRowIn(*ConfigManager::instance()->configTutorial());
    if (!HasRow()) return;
    if (!WasEverShown()) GameHub::instance()->userData->TutorialNodeTriggered.push_back(idControl);
    ShowOverlay(DecoratedStyle());
    ShowDone();
}

void TutorialNodeTrigger::SetIsTutorialPlay(bool plays) {
    HintNode::SetIsTutorialPlay(plays);
    isShow = plays;
}

// All hints of this kind share `isShow`, so the end of one hint clears it although a second hint still shows.
// Thanks to `isShowing`, a touch can still end the second hint.
void TutorialNodeTrigger::OnClick() {
    if (*isShow || isShowing) EndShow();
}

void TutorialNodeTrigger::EndShow() {
    SetIsTutorialPlay(false);
    GiveAllBack();
    Destroy();
}

}  // namespace Orvale
