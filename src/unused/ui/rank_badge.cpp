/*
 * Finds a level's row and puts its pictures on two fixed backs and five icons. The icons are moved
 * into the holder that the row picks, each under the child with the icon's own name, so one set of
 * icons serves every arrangement.
 */
#include "unused/ui/rank_badge.h"

#include "config/config_manager.h"
#include "config/tables/progress/config_rank_icon.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(RankBadge, back1, back2, icon1, icon2, icon3, icon4, icon5, arrGoNeo, goCent, goRank6Vir)

bool RankBadge::Compose(int level) {
    const RankIconConfig* badge = ConfigManager::instance()->configRankIcon()->GetConfigByLevel(level);
    if (!badge) return false;
    back1->SetPicture(GUIManager::instance()->GetSpriteBase(badge->back1));
    back2->SetPicture(GUIManager::instance()->GetSpriteBase(badge->back2));
    // An index beyond arrGoNeo throws here, after the backs have already changed.
    engine::SceneObject& holder = *arrGoNeo.at(badge->obIndexNeo);
    holder.SetLocalPosition({0, badge->adjustY, 0});
    // Each NeoIcon call adds its sprite's name, so this is emptied first, and the order of the
    // calls is the order of the names.
    nameIcon.clear();
    NeoIcon(*icon1, badge->icon1, holder);
    NeoIcon(*icon2, badge->icon2, holder);
    NeoIcon(*icon3, badge->icon3, holder);
    NeoIcon(*icon4, badge->icon4, holder);
    NeoIcon(*icon5, badge->icon5, holder);
    return true;
}

void RankBadge::NeoIcon(engine::Image& icon, const std::string& sprite, engine::SceneObject& holder) {
    icon.SetPicture(GUIManager::instance()->GetSpriteBase(sprite));
    icon.Object().SetParent(&*holder.Find(icon.Name()), engine::SceneObject::Keep::Local);
    icon.Box().SetOffset({});
    icon.Box().SetSize(icon.ContentSize(engine::kInfinity) * iconScale);
    // The sprite named E is left all but invisible, yet its name still joins nameIcon.
    icon.SetAlpha(sprite == "E" ? 0.01f : 1);
    nameIcon += sprite;
}

}  // namespace Orvale
