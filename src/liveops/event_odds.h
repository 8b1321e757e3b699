#pragma once

#include <array>
#include <vector>

#include "engine/ui/widgets.h"
#include "terms/rarity.h"

namespace Orvale {

// How likely each rarity is on a wheel. New odds are counted up to, once nothing covers the screen.
class EventOdds : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Percent = std::array<float, 5>;  // by rarity

    void Show(const Percent& next) { wanted = next; }

private:
    void OnEnable() override { isNew = true; }
    void OnFrame() override;

    std::vector<Rarity> rarities;  // of the labels
    std::vector<engine::Ref<engine::Label>> rates;
    Percent wanted = {}, shown = {};
    bool isNew = true;  // the first are simply there
};

}  // namespace Orvale
