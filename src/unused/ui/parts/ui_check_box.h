#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// A tick that a click sets and takes away.
class UICheckBox : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool IsCheck() const { return isChecked; }
    void Check(bool checked);
    void OnClick() { Check(!isChecked); }

private:
    void OnSceneStart() override { Check(isChecked); }

    bool isChecked = false;
    engine::Ref<engine::SceneObject> CheckSprite;
};

}  // namespace Orvale
