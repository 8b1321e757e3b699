/*
 * Composes the badge for a level and moves its icons by restarting numbered groups of tweens.
 */
#include "unused/ui/screens/result/rank_icon_control.h"

#include "ui/parts/my_tween.h"

namespace Orvale {

DESCRIBE(RankIconControl, InitIcon, InitPos, MoveAllOut, MoveAllIn)

void RankIconControl::InitIcon(int level) {
    if (Compose(level)) PlayGroups({3});
}

void RankIconControl::InitPos() {
    if (!goCent) return;
    // MoveAllOut plays group 4, so this must run before it for the icons to end at goCent.
    for (const auto& move : MyTween::OfGroup<MyTweenAnchoredPosition>(Object(), 4))
        move->To = goCent->LocalPosition().XY();
}

void RankIconControl::PlayGroups(std::initializer_list<int> groups) {
    for (const int group : groups) MyTween::RestartGroup(Object(), group);
}

}  // namespace Orvale
