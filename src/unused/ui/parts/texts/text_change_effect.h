#pragma once

#include <string>

#include "engine/ui/text_widget.h"

namespace Orvale {

// Flips a label over when its text changes; the new text is on its back.
class TextChangeEffect : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(TextChangeEffectType, int, DirX = 0, DirY = 1, DirZ = 2, NONE = 3)

    const std::string& text() const { return _text; }
    void SetText(std::string next);

private:
    void OnFrame() override;
    void AnimationEffect1();  // until it stands edge-on
    void AnimationEffect2();  // and on from the other side
    engine::Rotation Turned(float degrees) const;

    TextChangeEffectType myType = TextChangeEffectType::DirX;
    float timeChange = 0.2f;
    engine::Ref<engine::SceneObject> targetOB;
    std::string _text;
    bool hasChanged = false;
    engine::Tween tween1, tween2;
};

}  // namespace Orvale
