#include "meta/boosters/booster_group.h"

namespace Orvale {

DESCRIBE(BoosterGroup, displayedBoosters)

void BoosterGroup::OnLateFrame() {
    for (const auto& badge : displayedBoosters) badge->Get<engine::Box>()->SetInLayout(badge->IsActive());
}

}  // namespace Orvale
