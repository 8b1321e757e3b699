#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets.h"

namespace Orvale {

// A rank's badge: two backs and up to five icons, in the arrangement that its row of ConfigRankIcon names.
class RankBadge : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::string nameIcon;  // the names of its five icons in a row

protected:
    explicit RankBadge(float iconScale) : iconScale(iconScale) {}
    bool Compose(int level);  // false when the table has no badge

    engine::Ref<engine::SceneObject> goCent, goRank6Vir;

private:
    void NeoIcon(engine::Image& icon, const std::string& sprite, engine::SceneObject& holder);

    engine::Ref<engine::Image> back1, back2, icon1, icon2, icon3, icon4, icon5;
    std::vector<engine::Ref<engine::SceneObject>> arrGoNeo;  // each with a place for each icon
    float iconScale;
};

}  // namespace Orvale
