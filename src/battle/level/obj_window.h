#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// A pane that shots and enemies break. No place has one yet.
class ObjWindow : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void BrokenFrom(const engine::SceneObject&) { Object().SetActive(false); }
};

}  // namespace Orvale
