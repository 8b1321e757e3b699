#pragma once

#include "unused/ui/rank_badge.h"

namespace Orvale {

// A small badge for the map, which can grow into the middle and fade there. No screen has it.
class RankIconCtrl : public RankBadge {
    DESCRIBED(RankBadge)
public:
    RankIconCtrl() : RankBadge(1) {}

    void InitIcon(int level);
    void MoveAllOut();
    void MoveAllIn();

    engine::Ref<engine::Box> goScale;
    engine::Ref<engine::CanvasGroup> canvasGroup;

private:
    void OnCreate() override { originalPos = goScale->Offset(); }

    engine::Vec2 originalPos;
    engine::Tween wayOut;
};

}  // namespace Orvale
