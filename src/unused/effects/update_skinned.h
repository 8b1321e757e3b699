#pragma once

#include "engine/render/solids.h"

namespace Orvale {

// Names a body and the one that takes its place.
class UpdateSkinned : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<engine::Solids> sourceObject, targetObject;
};

}  // namespace Orvale
