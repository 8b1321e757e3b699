#include "ui/screens/result/unused/rank_icon_control.h"

#include "ui/parts/my_tween.h"

namespace Orvale {

DESCRIBE(RankIconControl, tweenGroups, InitIcon, InitPos, MoveAllOut, MoveAllIn)

void RankIconControl::InitIcon(int level) {
    if (Compose(level)) PlayGroups({3});
}

void RankIconControl::InitPos() {
    if (!goCent || tweenGroups.size() <= 4) return;
    for (const auto& tween : tweenGroups[4])
        if (auto* move = dynamic_cast<MyTweenAnchoredPosition*>(&*tween))
            move->To = goCent->LocalPosition().XY();
}

void RankIconControl::PlayGroups(std::initializer_list<int> groups) {
    for (const int group : groups)
        if (group < std::ssize(tweenGroups))
            for (const auto& tween : tweenGroups[group]) tween->ResetToBeginning();
}

}  // namespace Orvale
