/*
 * Flips in two halves. SetText only marks the change; the next frame starts the turn to 90
 * degrees, at whose end the text is swapped and the turn goes on from -90 to none. Several changes
 * within one frame make one flip.
 */
#include "unused/ui/parts/texts/text_change_effect.h"

namespace Orvale {

DESCRIBE(TextChangeEffect, myType, timeChange, targetOB, SetText)

void TextChangeEffect::SetText(std::string next) {
    _text = std::move(next);
    if (myType == TextChangeEffectType::NONE)
        Get<engine::Label>()->SetText(_text);
    else
        hasChanged = true;
}

void TextChangeEffect::OnFrame() {
    if (!std::exchange(hasChanged, false)) return;
    // A second half under way is brought to its end, while a first half is dropped where it
    // stands, so that it can't start a second one later.
    tween2.Complete();
    tween1.Kill();
    AnimationEffect1();
}

engine::Rotation TextChangeEffect::Turned(float degrees) const {
    constexpr engine::Vec3 kAxes[] = {engine::Vec3::Right(), engine::Vec3::Up(), engine::Vec3::Forward()};
    return engine::Rotation::AngleAxis(degrees, kAxes[static_cast<int>(myType)]);
}

void TextChangeEffect::AnimationEffect1() {
    // The label already shows this text, so all that is left is to undo the turn of a dropped
    // first half.
    if (Get<engine::Label>()->Text() == _text) return targetOB->SetLocalTurn({});
    tween1 = engine::Tween::TurnLocal(*targetOB, Turned(90), timeChange / 2)
                 .Ease(engine::Ease::Linear)
                 .OnEnd([self = engine::Ref(this)] { self->AnimationEffect2(); });
}

void TextChangeEffect::AnimationEffect2() {
    targetOB->SetLocalTurn(Turned(-90));
    Get<engine::Label>()->SetText(_text);
    tween2 = engine::Tween::TurnLocal(*targetOB, {}, timeChange / 2).Ease(engine::Ease::Linear);
}

}  // namespace Orvale
