#pragma once

#include "engine/core/event.h"
#include "engine/scene/component.h"
#include "tutorial/qz2_tutorial_controller.h"

namespace Orvale {

// A widget that a tutorial can point at. No tutorial looks for one yet.
class QZ2TutorialNode : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init() {}  // makes it known to the main tutorial

    TutorialNodeType nodeType = TutorialNodeType::Undefined;
    engine::Event<> onClick;
    engine::Vec3 offsetRectHandPosition, offsetMaskPosition;
    engine::Vec2 offsetMaskSize, offsetBorder;
};

class QZ2TutorialViewNew {
public:
    static inline engine::PerRun<bool> nodeShowing;  // a node is being pointed at
};

}  // namespace Orvale
