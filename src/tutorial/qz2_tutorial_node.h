#pragma once

#include "engine/core/event.h"
#include "engine/scene/component.h"
#include "tutorial/qz2_tutorial_controller.h"
#include "terms/highlight.h"

namespace Orvale {

// A control that a tutorial can point at.
class QZ2TutorialNode : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The node of this object, added when there is none.
    static engine::Ref<QZ2TutorialNode> On(engine::SceneObject& control, const Highlight& highlight = {});

    void Init();   // makes it known to the main tutorial
    void Click();  // tells the main tutorial, and then `onClick`

    TutorialNodeType nodeType = TutorialNodeType::Undefined;
    engine::Event<> onClick;
    engine::Vec3 offsetRectHandPosition, offsetMaskPosition;
    engine::Vec2 offsetMaskSize, offsetBorder;

private:
    void OnSceneStart() override { Init(); }
};

}  // namespace Orvale
