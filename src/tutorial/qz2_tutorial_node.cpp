#include "tutorial/qz2_tutorial_node.h"

namespace Orvale {

DESCRIBE(QZ2TutorialNode, nodeType, offsetRectHandPosition, offsetMaskPosition, offsetMaskSize, offsetBorder, Click)

engine::Ref<QZ2TutorialNode> QZ2TutorialNode::On(engine::SceneObject& control, const Highlight& highlight) {
    const auto node = control.GetOrAdd<QZ2TutorialNode>();
    node->offsetMaskSize = highlight.maskSize;
    node->offsetBorder = highlight.border;
    node->offsetMaskPosition = engine::Vec3(highlight.maskPosition);
    node->offsetRectHandPosition = engine::Vec3(highlight.handPosition);
    return node;
}

void QZ2TutorialNode::Init() {
    if (nodeType != TutorialNodeType::Undefined) QZ2TutorialController::AddNode(*this);
}

void QZ2TutorialNode::Click() {
    QZ2TutorialController::TutorialNodeClick(*this);
    onClick();
}

}  // namespace Orvale
