/*
 * Puts a bubble at a given object and fills its label when descString is empty; Show may be called
 * again to move it to another object.
 */
#include "unused/ui/screens/mission/challenge_introduce.h"

#include "unused/ui/screens/mission/challenge_hints.h"

namespace Orvale {

DESCRIBE(ChallengeIntroduce, Root, DescLabel, descString, Hide)

void ChallengeIntroduce::Show(engine::SceneObject& pointedAt) {
    target = pointedAt;
    Root->SetPosition(target->Position());
    using Mode = ChallengeHints;
    if (descString.empty())
        DescLabel->SetTextId(5851, Mode::Highlighted(5853), Mode::Highlighted(Mode::kChallengeName));
    Object().SetActive(true);
}

}  // namespace Orvale
