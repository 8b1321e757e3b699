/*
 * Gathers points in score_append and pays them into the shown score in steps. New points restart
 * the scale tween, and the step that pays the last of them toggles it.
 */
#include "unused/ui/screens/hud/ar_score_ui.h"

#include <algorithm>

#include "engine/core/time.h"

namespace Orvale {

DESCRIBE(ARScoreUI, Multi, Score, TS_Score, append_frame, SetMulti, SetAppendScore)

void ARScoreUI::OnSceneStart() {
    *Instance = this;
    Multi->SetText("x1");
    Score->SetText("0");
}

void ARScoreUI::SetMulti(int multiplier) {
    multi_current = std::max(multiplier, 1);
    Multi->SetText("x{0}", multi_current);
}

void ARScoreUI::SetAppendScore(float points) {
    score_append += points * static_cast<float>(multi_current);
    // With 500 waiting a step is 50; with 4 waiting it is 1, so that small sums don't crawl.
    append_score_per_frame = std::max(score_append / 10, 1.0f);
    StartAppendScore();
}

void ARScoreUI::StartAppendScore() {
    TS_Score->SetEnabled(true);
    TS_Score->ResetToBeginning();
    TS_Score->Play(true);
}

void ARScoreUI::OnFrame() {
    const auto frame = static_cast<std::int64_t>(engine::Time::Frame());
    // With append_frame at 1 a step comes every second frame.
    if (score_append <= 0 || frame - append_frameCount <= append_frame) return;
    append_frameCount = frame;
    // The last step takes just what is left, so no more is paid than was added.
    const float gain = std::min(append_score_per_frame, score_append);
    Score->SetText(score_current += gain);
    if ((score_append -= gain) <= 0) StopAppendScore();
}

}  // namespace Orvale
