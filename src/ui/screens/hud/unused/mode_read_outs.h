#pragma once

#include <string>
#include <vector>

#include "engine/core/per_run.h"
#include "engine/render/visual.h"
#include "engine/ui/widgets.h"
#include "ui/parts/my_tween.h"

namespace Orvale {

// A square in the world that empties as a clock's hand goes round, from its top left corner.
class QuadRadianAnim : public engine::Visual {
    DESCRIBED(engine::Visual)
public:
    void setCircleAngle(float value01);         // 1 is whole; what lies outside 0 to 1 is ignored
    std::vector<engine::Vec2> Outline() const;  // of the fan around its middle
    void Draw(engine::Shot& shot) override;

    float currentValue01 = 0;

private:
    float length = 1, height = 1;  // halves
    int step = 360;                // degrees that are gone
};

// A score that rolls up, with its multiplier.
class ARScoreUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::PerRun<engine::Ref<ARScoreUI>> Instance;

    void SetMulti(int multiplier);
    void SetAppendScore(float points);
    void StartAppendScore();
    void StopAppendScore() { TS_Score->Play(false); }
    float GetCurrentScore() const { return score_current; }

private:
    void OnSceneStart() override;
    void OnFrame() override;

    engine::Ref<engine::Label> Multi, Score;
    engine::Ref<MyTweenScale> TS_Score;
    int multi_current = 1, append_frame = 1;  // frames between two steps
    std::int64_t append_frameCount = 0;
    float score_current = 0, score_append = 0, append_score_per_frame = 10;
};

// The zoom of a sniper's scope.
class ZoomSlider : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Zoom(bool isZoomed);  // then the progress lies in front
    void SetZoomSide(const std::string& text) { zoomSide->SetText(text); }

private:
    engine::Ref<engine::Canvas> backProgress, back;
    engine::Ref<engine::Label> zoomSide;
};

// The panel of the endless mode, which is gone. It shows what its template holds.
class EndlessProcessUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void UpdateWave(int) {}

private:
    engine::Ref<engine::Label> lbWave, lbNumOfGold, lbNumOfCash;
    engine::Ref<engine::SceneObject> goRewardGold, goRewardCash, goRewardBox;
};

// A gun's heat, and the damage that it costs. Nothing heats a gun.
class OverHeatUIControl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void RefreshInGame(int gunId);
    float GetPercentDamageIngame(int gunId);  // of 1, as it was when first asked

    std::map<int, float> dicPercentProgress;  // the heat of guns, 0 to 1
    engine::Ref<class MyProgressBar> myProgress;
    engine::Ref<engine::Label> lbPercentDecr;

private:
    void OnSceneStart() override { lbPercentDecr->SetText(""); }
    float HeatOf(int gunId) const;

    engine::Ref<engine::Image> fill;
    std::map<int, float> dicPercentDamage;
};

}  // namespace Orvale
