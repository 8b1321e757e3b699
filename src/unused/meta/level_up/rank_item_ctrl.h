#pragma once

#include <string>
#include <vector>

#include "engine/ui/canvas_group.h"
#include "engine/ui/widgets.h"

namespace Orvale {

struct RankIconConfig;

// The badge of a player's level: a background, and up to five pieces in one of six arrangements.
class RankItemCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowRank(int level);  // beyond the table, its last badge
    void RenderRank();

private:
    static void SetRankIcon(engine::Image& image, const std::string& sprite);

    engine::Ref<engine::Image> _rankBG;
    std::vector<engine::Ref<engine::CanvasGroup>> _iconGroups;  // by arrangement
    engine::Ref<engine::SceneObject> _rankHolder;               // a child for each, with its images
    const RankIconConfig* rankIconConfig = nullptr;
};

}  // namespace Orvale
