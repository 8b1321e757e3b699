/*
 * Starts two endless pulses when the scene starts, one on the number and one on videoOb, and sets
 * or clears the badge's texts.
 */
#include "unused/meta/spinner/world_timing_gift.h"

namespace Orvale {

DESCRIBE(WorldTimingGift, videoOb, numberTxt, timeTxt)

using namespace engine;

void WorldTimingGift::OnSceneStart() {
    const auto pulse = [](SceneObject& object, float scale, float seconds) {
        return Tween::Scale(object, Vec3::One() * scale, seconds)
            .Ease(Ease::Linear)
            .Loops(-1, Tween::Loop::BackAndForth);
    };
    Object().SetLocalScale(Vec3::One());
    Object().SetLocalPosition({});
    // Only this tween is kept, so Clean pauses the number's pulse while videoOb goes on.
    tweenTxt = pulse(numberTxt->Object(), 1.4f, 0.4f);
    pulse(*videoOb, 1.2f, 0.5f);
}

void WorldTimingGift::SetText(const std::string& text, const Colour& colour) {
    timeTxt->SetText(text);
    timeTxt->SetColour(colour);
}

void WorldTimingGift::Clean() {
    SetText("", Colour::Clear());
    numberTxt->SetText("");
    StopTextTween();
}

}  // namespace Orvale
