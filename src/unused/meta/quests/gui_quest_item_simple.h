#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// A main quest in one line.
class GuiQuestItemSimple : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetInfo(int questId);

private:
    engine::Ref<engine::Label> lbDes, lbprogress;
    engine::Ref<engine::SceneObject> goFinished;
    engine::Ref<engine::Slider> Progress;
};

}  // namespace Orvale
