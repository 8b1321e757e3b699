/*
 * Uses a tween as its clock. PlayEffText empties the label and counts the signs, each update may
 * reveal one through Step, and Step completes the tween when none is left. The tween's end then
 * puts in the full text and calls OnComplete.
 */
#include "unused/ui/parts/texts/tween_text_matrix.h"

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "ui/parts/texts/next_sign.h"

namespace Orvale {

DESCRIBE(TweenTextMatrix, speed, numTextEff, srtRand, label, CompleteEff)

bool TweenTextMatrix::FindLabel() {
    if (!label) label = Get<engine::Label>();
    return static_cast<bool>(label);
}

void TweenTextMatrix::PlayEffText(bool isForTutorial) {
    // The other overload takes this and resets it, so it holds for one play only.
    _forTutorial = isForTutorial;
    if (FindLabel()) PlayEffText(label->Text());
}

void TweenTextMatrix::PlayEffText(const std::string& text) {
    tweenNum.Kill();
    saveText = text;
    if (!FindLabel()) return;
    randTail.clear();
    revealed = hiddenSigns = 0;
    // Counted in the same strides that Step takes, so the count reaches 0 just as revealed reaches
    // the end.
    for (std::size_t at = 0; at < saveText.size(); at = NextSign(saveText, at)) ++hiddenSigns;
    label->SetText("");
    // The steps end it long before its time is up.
    tweenNum = engine::Tween::Wait(*this, static_cast<float>(speed * hiddenSigns))
                   .Unscaled(std::exchange(_forTutorial, false))
                   .OnUpdate([this] { Step(); })
                   .OnEnd([this] {
                       label->SetText(saveText);
                       if (OnComplete) OnComplete();
                   });
}

void TweenTextMatrix::Step() {
    if (hiddenSigns == 0 || engine::Time::UnscaledNow() < nextStepAt) return;
    nextStepAt = engine::Time::UnscaledNow() + static_cast<float>(speed) / 1000;
    revealed = NextSign(saveText, revealed);
    if (--hiddenSigns == 0) return CompleteEff();
    // The tail loses its first sign and gains a new last one, but never outgrows the hidden signs:
    // with 4 hidden, a tail of 5 loses one and gains none.
    if (std::ssize(randTail) >= std::min(numTextEff, hiddenSigns)) randTail.erase(0, 1);
    if (std::ssize(randTail) < hiddenSigns)
        randTail += numTextEff == 0 ? '_' : srtRand[engine::Random::Range(0, 1000) % srtRand.size()];
    label->SetText(saveText.substr(0, revealed) + randTail);
}

}  // namespace Orvale
