#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Notices of special missions over the battle. No mission has any yet.
class IngameNotification : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowTheCursedBond() { Object().SetActive(true); }
};

}  // namespace Orvale
