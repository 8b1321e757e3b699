#pragma once

#include <functional>
#include <string>

#include "engine/ui/text_widget.h"

namespace Orvale {

// Reveals a label's text sign by sign, behind a short tail of signs that come by chance.
class TweenTextMatrix : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void PlayEffText(bool isForTutorial);  // the text that the label has; a lesson's goes on in a pause
    void PlayEffText(const std::string& text);
    void PlayEffText(const char* text) { PlayEffText(std::string(text)); }
    void CompleteEff() { tweenNum.Complete(); }

    std::function<void()> OnComplete;

private:
    bool FindLabel();
    void Step();

    int speed = 10;      // milliseconds between two signs
    int numTextEff = 5;  // the tail's length; with 0 it is one underscore
    std::string srtRand =
        "abcdefghijklmnopqrstuvwxyz/?!@#$%^&*()1234567890-=+`~<>,.ABCDEFGHIJKLMNOPQRSTUVWXYZ";
    engine::Ref<engine::Label> label;

    bool _forTutorial = false;
    std::string saveText, randTail;
    std::size_t revealed = 0;  // bytes of the text
    int hiddenSigns = 0;
    float nextStepAt = 0;
    engine::Tween tweenNum;
};

}  // namespace Orvale
