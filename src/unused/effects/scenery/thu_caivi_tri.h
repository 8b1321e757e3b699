#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Puts an object back just above the ground ten times a second; with `isOneTime`, in its first frame at most.
class ThuCaiviTri : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnFrame() override;

    engine::Ref<engine::SceneObject> cucBox;
    bool isOneTime = false, oneTime = true;  // the second: it still acts
    float limitTime = 0;
};

}  // namespace Orvale
