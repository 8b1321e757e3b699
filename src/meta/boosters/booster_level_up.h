#pragma once

#include <functional>
#include <vector>

#include "engine/ui/widgets.h"
#include "terms/booster_type.h"

namespace Orvale {

// Tells of a booster's new level.
class BoosterLevelUp : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(BoosterType type, int level, const std::function<void()>& onShow = {},
              std::function<void()> onHide = {});

private:
    void OnDisable() override;

    engine::Ref<engine::Label> txtHeader;
    std::vector<engine::Ref<engine::Image>> imgBooster;  // before and after, as the next two
    std::vector<engine::Ref<engine::Label>> txtLv, txtBoosterValue;
    std::function<void()> _onHide;
};

}  // namespace Orvale
