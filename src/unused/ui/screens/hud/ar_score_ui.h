/*
 * Keeps a score in two parts, what the label shows and what is earned but not yet paid in, and the
 * second drains into the first over the frames.
 */
#pragma once

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "ui/parts/my_tween.h"

namespace Orvale {

// A score that rolls up, with its multiplier.
class ARScoreUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::PerRun<engine::Ref<ARScoreUI>> Instance;

    void SetMulti(int multiplier);
    // Multiplied as they come in, so a later SetMulti doesn't alter the points already waiting.
    void SetAppendScore(float points);
    void StartAppendScore();
    void StopAppendScore() { TS_Score->Toggle(); }
    // Leaves out the points that are still waiting.
    float GetCurrentScore() const { return score_current; }

    engine::Ref<engine::Label> Multi, Score;

private:
    void OnSceneStart() override;
    void OnFrame() override;

    engine::Ref<MyTweenScale> TS_Score;
    int multi_current = 1, append_frame = 1;  // frames between two steps
    std::int64_t append_frameCount = 0;
    float score_current = 0, score_append = 0, append_score_per_frame = 10;
};

}  // namespace Orvale
