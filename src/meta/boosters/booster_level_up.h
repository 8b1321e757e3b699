#pragma once

#include <functional>
#include <vector>

#include "engine/ui/widgets.h"
#include "terms/booster_type.h"

namespace Orvale {

// The panel that celebrates a booster's new level. It shows the old level beside the new one.
class BoosterLevelUp : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `level` is the new one. `onShow` is called at once, and `onHide` when the panel disappears.
    void Show(BoosterType type, int level, const std::function<void()>& onShow = {},
              std::function<void()> onHide = {});

private:
    void OnDisable() override;

    engine::Ref<engine::Label> txtHeader;
    // Each of these lists has two entries: for the old level, and for the new one.
    std::vector<engine::Ref<engine::Image>> imgBooster;
    std::vector<engine::Ref<engine::Label>> txtLv, txtBoosterValue;
    std::function<void()> _onHide;
};

}  // namespace Orvale
