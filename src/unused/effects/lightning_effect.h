#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Makes the line on its object a flickering bolt that bends towards a middle point.
class LightningEffect : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override { Redraw(); }
    void OnFrame() override;
    void Redraw();

    engine::Ref<engine::SceneObject> startPoint, midPoint, endPoint;
    int numPoints = 20;
    float displacement = 0.2f;
    float speed = 15, t = 0;  // about so many bolts a second
};

}  // namespace Orvale
