#include "ui/screens/hud/widgets/skill_button_ui.h"

#include "game/helpers/durations.h"

namespace Orvale {

DESCRIBE(SkillButtonUI, outerRing, innerRing, timeLb, effect, Reset)

void SkillButtonUI::SetTime(int seconds) { timeLb->SetText(DUtil::SecondToShortString(seconds)); }

void SkillButtonUI::Reset() {
    SetOutterRing(1);
    SetInnerRing(1);
    SetEffectActive(true);
    timeLb->SetText("");
}

}  // namespace Orvale
