#pragma once

#include "engine/ui/widgets.h"
#include "terms/performance_type.h"

namespace Orvale {

// On the settings screen the player chooses a PerformanceType here. The screen applies `indexSave` when he
// accepts the settings.
class GraphicsController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowStored();  // forgets a choice that the player has not accepted
    void OnToggleClick(int index);

    int indexSave = 0;  // the chosen PerformanceType

private:
    void OnCreate() override;
    void ShowToggles(int index);

    std::vector<engine::Ref<engine::Toggle>> toggles{3};  // three, by PerformanceType
};

}  // namespace Orvale
