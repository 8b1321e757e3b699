#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// A word or a number on a button of the older, flat map. Its parent's name says which.
class ControlMap2DNotice : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void RegisterListener();
    void DetectNotificationShow();

private:
    void OnSceneStart() override { RegisterListener(); }
};

}  // namespace Orvale
