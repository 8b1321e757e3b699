#include "unused/meta/level_up/rank_item_ctrl.h"

#include <array>

#include "config/config_manager.h"
#include "config/tables/progress/config_rank_icon.h"
#include "ui/gui_manager.h"
#include "ui/view.h"

namespace Orvale {

DESCRIBE(RankItemCtrl, _rankBG, _iconGroups, _rankHolder)

void RankItemCtrl::ShowRank(int level) {
    rankIconConfig = ConfigManager::instance()->configRankIcon()->GetConfigByLevel(level);
    RenderRank();
}

void RankItemCtrl::RenderRank() {
    constexpr float kFadeSeconds = 0.25f;
    if (!rankIconConfig) return;
    const RankIconConfig& badge = *rankIconConfig;
    SetRankIcon(*_rankBG, badge.back1);
    if (badge.obIndexNeo >= _iconGroups.size()) return;
    for (const auto& group : _iconGroups) {
        engine::Tween::KillAllOf(*group);
        View::HideGroup(*group);
    }
    View::ShowGroup(*_iconGroups[badge.obIndexNeo], kFadeSeconds);
    const std::array pieces{badge.icon1, badge.icon2, badge.icon3, badge.icon4, badge.icon5};
    const auto images = _rankHolder->Child(badge.obIndexNeo).GetAllBelow<engine::Image>(true);
    for (std::size_t i = 0; i < pieces.size() && i < images.size(); ++i) SetRankIcon(*images[i], pieces[i]);
}

void RankItemCtrl::SetRankIcon(engine::Image& image, const std::string& sprite) {
    const auto picture = GUIManager::GetSpriteFromDataAtlas("AllUI1", sprite);
    image.SetPicture(picture);
    image.SetEnabled(static_cast<bool>(picture));
}

}  // namespace Orvale
