#pragma once

#include "engine/core/event.h"
#include "engine/scene/component.h"
#include "terms/highlight.h"
#include "ui/guide/qz2_tutorial_controller.h"

namespace engine {
class Button;
}

namespace Orvale {

// A component for a control that a tutorial can show to the player.
class QZ2TutorialNode : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Returns the node of this object. If the object has no node, a new one is added. `highlight` adjusts the
    // spotlight.
    static engine::Ref<QZ2TutorialNode> On(engine::SceneObject& control, const Highlight& highlight = {});

    void Init();   // registers a node with a `nodeType` at the main tutorial
    void Click();  // reports a click to the main tutorial, and then to `onClick`

    // Tells when the player can't click a node any more. A tutorial that waits for the click asks once a
    // frame.
    class Watch {
    public:
        explicit Watch(engine::Ref<QZ2TutorialNode> node) : node(node) {}
        // Whether the node is destroyed or hidden, or its button has taken no clicks for 2 seconds.
        bool IsLost();

    private:
        engine::Ref<QZ2TutorialNode> node;
        float deadFor = 0;  // real seconds since the button last took clicks
    };

    // Which control of the main tutorial this is. Undefined if only the guide (QuickTutorial) shows the
    // control.
    TutorialNodeType nodeType = TutorialNodeType::Undefined;
    engine::Event<> onClick;
    // These fields adjust the spotlight. `offsetRectHandPosition` moves its hand, and `offsetMaskPosition`
    // the whole spotlight. `offsetBorder` makes the frame larger. `offsetMaskSize` has no visible effect.
    engine::Vec3 offsetRectHandPosition, offsetMaskPosition;
    engine::Vec2 offsetMaskSize, offsetBorder;

private:
    void OnSceneStart() override;

    // The button whose clicks the node reports by itself. Absent if the code behind the button calls Click.
    engine::Ref<engine::Button> reportsClicksOf;
};

}  // namespace Orvale
