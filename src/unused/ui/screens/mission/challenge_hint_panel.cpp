/*
 * Hides the page first, then calls OnClose if one is set.
 */
#include "unused/ui/screens/mission/challenge_hint_panel.h"

namespace Orvale {

DESCRIBE(ChallengeHintPanel, Close)

void ChallengeHintPanel::Close() {
    Object().SetActive(false);
    if (OnClose) OnClose();
}

}  // namespace Orvale
