#include "tutorial/qz2_tutorial_node.h"

namespace Orvale {

DESCRIBE(QZ2TutorialNode, nodeType, offsetRectHandPosition, offsetMaskPosition, offsetMaskSize, offsetBorder)

}  // namespace Orvale
