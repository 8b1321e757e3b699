#pragma once

#include "engine/scene/component.h"
#include "terms/boost_items.h"

namespace Orvale {

// Tells which boost a widget stands for.
class BoostItemID : public engine::Component {
    DESCRIBED(engine::Component)
public:
    BoostItems ItemID = BoostItems::None;
};

}  // namespace Orvale
