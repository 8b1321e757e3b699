/*
 * Declares a map badge with two labels, whose number pulses and can be paused and resumed from
 * outside.
 */
#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

// The slot machine's pulsing badge for the map.
class WorldTimingGift : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetText(const std::string& text, const engine::Colour& colour);
    void Clean();
    void PlayTextTween() { tweenTxt.Pause(false); }
    void StopTextTween() { tweenTxt.Pause(); }

private:
    void OnSceneStart() override;

    engine::Ref<engine::SceneObject> videoOb;
    engine::Ref<engine::Label> numberTxt, timeTxt;
    // Assigned in OnSceneStart; PlayTextTween and StopTextTween act on this one tween.
    engine::Tween tweenTxt;
};

}  // namespace Orvale
