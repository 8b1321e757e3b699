#pragma once

#include "engine/ui/widgets.h"
#include "terms/performance_type.h"

namespace Orvale {

// The choice of a PerformanceType on the settings screen. It counts when the player accepts the settings.
class GraphicsController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowStored();  // drops what he has chosen
    void OnToggleClick(int index);

    int indexSave = 0;

private:
    void OnCreate() override;
    void ShowToggles(int index);

    std::vector<engine::Ref<engine::Toggle>> toggles{3};  // one for each
};

}  // namespace Orvale
