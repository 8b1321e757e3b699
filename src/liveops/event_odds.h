#pragma once

#include <array>
#include <vector>

#include "engine/ui/widgets.h"
#include "terms/rarity.h"

namespace Orvale {

// Labels that show how likely a wheel gives each rarity. When the odds change, the numbers run from the old
// values to the new ones. The numbers wait until no popup covers the screen.
class EventOdds : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Percent = std::array<float, 5>;  // the probability of each rarity

    void Show(const Percent& odds) { wanted = odds; }

private:
    void OnEnable() override { isNew = true; }
    void OnFrame() override;

    std::vector<Rarity> rarities;  // the rarity that each label in `rates` stands for
    std::vector<engine::Ref<engine::Label>> rates;
    Percent wanted = {}, shown = {};
    bool isNew = true;  // whether the screen has just opened; the first odds appear without running numbers
};

}  // namespace Orvale
