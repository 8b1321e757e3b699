#pragma once

#include <initializer_list>

#include "unused/ui/rank_badge.h"

namespace Orvale {

// A rank's badge, put together of up to five icons that fly in and out. No template has it.
class RankIconControl : public RankBadge {
    DESCRIBED(RankBadge)
public:
    RankIconControl() : RankBadge(2) {}

    void InitIcon(int level);
    void InitPos();
    void MoveAllOut() { PlayGroups({2, 4}); }
    void MoveAllIn() { PlayGroups({0, 1}); }

private:
    void PlayGroups(std::initializer_list<int> groups);
};

}  // namespace Orvale
