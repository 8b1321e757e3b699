#include "tutorial/hints/tutorial_node.h"

namespace Orvale {

// A hint that never shows.
class TutorialNodeSniper : public TutorialNode {
    DESCRIBED(TutorialNode)
public:
    void InitNode() override {}
    void ShowMe() override {}
    void EndShow() override {}
};
DESCRIBE(TutorialNodeSniper)

}  // namespace Orvale
