#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// A trigger that lifts the enemies within it to a height.
class MapHieghtController : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerStay(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

    float heightPlus = 0;
};

}  // namespace Orvale
