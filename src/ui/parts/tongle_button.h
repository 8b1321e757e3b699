#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// A button with a grey and a bright face, such as a star of a rating. The one that is not shown stands
// edge-on.
class TongleButton : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ForceSingleMode(bool gray);
    void ResetToDefaultStage() { ForceSingleMode(true); }
    void Tongle() { ForceSingleMode(!IsNormalGrayMode); }
    bool IsHilightMode() const { return !IsNormalGrayMode; }
    void OnUpdateHighligh(bool highlight);  // only its look
    void ButtonOnClick();

    int btnTongleId = 0;
    bool IsNormalGrayMode = true;

private:
    engine::Ref<engine::SceneObject> normalMode, hilightMode;
};

}  // namespace Orvale
