#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// A toggle button with a grey and a bright face, such as the stars with which the player rates the game. Only
// one face is visible.
class TongleButton : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ForceSingleMode(bool gray);  // chooses the face
    void ResetToDefaultStage() { ForceSingleMode(/*gray=*/true); }
    void Tongle() { ForceSingleMode(!IsNormalGrayMode); }
    bool IsHilightMode() const { return !IsNormalGrayMode; }
    void OnUpdateHighligh(bool highlight);  // changes the look, but not IsNormalGrayMode
    void ButtonOnClick();                   // notes that the player has chosen a rating

    int btnTongleId = 0;           // not used
    bool IsNormalGrayMode = true;  // whether the grey face is chosen

private:
    engine::Ref<engine::SceneObject> normalMode, hilightMode;
};

}  // namespace Orvale
