#include "ui/guide/qz2_tutorial_node.h"

#include "engine/core/time.h"
#include "engine/ui/button.h"

namespace Orvale {

DESCRIBE(QZ2TutorialNode, nodeType, offsetRectHandPosition, offsetMaskPosition, offsetMaskSize, offsetBorder,
         reportsClicksOf, Click)

engine::Ref<QZ2TutorialNode> QZ2TutorialNode::On(engine::SceneObject& control, const Highlight& highlight) {
    const auto node = control.GetOrAdd<QZ2TutorialNode>();
    node->offsetMaskSize = highlight.maskSize;
    node->offsetBorder = highlight.border;
    node->offsetMaskPosition = engine::Vec3(highlight.maskPosition);
    node->offsetRectHandPosition = engine::Vec3(highlight.handPosition);
    return node;
}

void QZ2TutorialNode::OnSceneStart() {
    if (reportsClicksOf) reportsClicksOf->clicked.Add(this, &QZ2TutorialNode::Click);
    Init();
}

void QZ2TutorialNode::Init() {
    if (nodeType != TutorialNodeType::Undefined) QZ2TutorialController::AddNode(*this);
}

void QZ2TutorialNode::Click() {
    QZ2TutorialController::TutorialNodeClick(*this);
    onClick();
}

bool QZ2TutorialNode::Watch::IsLost() {
    // A button may be off for a moment, for example during an animation.
    constexpr float kLongestDeadButton = 2;  // real seconds
    if (!node || !node->Object().IsActive()) return true;
    const auto button =
        node->reportsClicksOf ? node->reportsClicksOf : node->Object().GetAbove<engine::Button>();
    const bool isDead = button && !(button->IsActive() && button->IsInteractable());
    deadFor = isDead ? deadFor + engine::Time::UnscaledDelta() : 0;
    return deadFor > kLongestDeadButton;
}

}  // namespace Orvale
