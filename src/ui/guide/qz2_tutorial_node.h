#pragma once

#include "engine/core/event.h"
#include "engine/scene/component.h"
#include "terms/highlight.h"
#include "ui/guide/qz2_tutorial_controller.h"

namespace engine {
class Button;
}

namespace Orvale {

// A control that a tutorial can point at.
class QZ2TutorialNode : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The node of this object, added when there is none.
    static engine::Ref<QZ2TutorialNode> On(engine::SceneObject& control, const Highlight& highlight = {});

    void Init();   // makes it known to the main tutorial
    void Click();  // tells the main tutorial, and then `onClick`

    // Asked once a frame while a node is waited for.
    class Watch {
    public:
        explicit Watch(engine::Ref<QZ2TutorialNode> node) : node(node) {}
        bool IsLost();  // it is gone or hidden, or its button has been dead for a while

    private:
        engine::Ref<QZ2TutorialNode> node;
        float deadFor = 0;
    };

    TutorialNodeType nodeType = TutorialNodeType::Undefined;
    engine::Event<> onClick;
    engine::Vec3 offsetRectHandPosition, offsetMaskPosition;
    engine::Vec2 offsetMaskSize, offsetBorder;

private:
    void OnSceneStart() override;

    engine::Ref<engine::Button> reportsClicksOf;  // where no code calls Click
};

}  // namespace Orvale
