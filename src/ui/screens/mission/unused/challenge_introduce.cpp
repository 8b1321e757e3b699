#include "ui/screens/mission/unused/challenge_introduce.h"

#include "ui/screens/mission/unused/challenge_hints.h"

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
