#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Passes the text in the world on its object through the table of fixed texts, whenever it is switched on.
class DTextMesh : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnEnable() override;
};

}  // namespace Orvale
