#pragma once

#include <deque>

#include "engine/render/line.h"

namespace engine {

// The band that a moving object, such as a bullet, leaves behind in the air for a while. In the curve of its
// width and in its colours, 0 stands for the place of the object and 1 for the oldest part of the trail.
class Trail final : public Band {
    DESCRIBED(Band)
public:
    Trail();

    float Seconds() const { return seconds; }  // how long each part of the trail stays
    void SetSeconds(float next) { seconds = next; }
    bool IsGrowing() const { return grows; }
    // A trail that doesn't grow no longer follows its object. Its parts vanish after `seconds`, as always.
    void SetGrowing(bool next) { grows = next; }
    void Clear() { marks.clear(); }
    // The number of remembered places, through which the trail runs.
    int MarkCount() const { return static_cast<int>(marks.size()); }

    void Draw(CameraShot& shot) override;

private:
    void OnLateFrame() override;
    void OnShow() override { lastMark = Position(); }
    void OnHide() override { Clear(); }

    struct Mark {  // a place through which the object has come
        Vec3 place;
        double madeAt;  // as Time::ExactNow tells it
    };

    float seconds = 0.5f;
    float step = 0.1f;  // metres between two marks
    bool grows = true;
    std::deque<Mark> marks;  // the latest first
    Vec3 lastMark;           // the place of the latest mark; before there is one, the trail's start
};

}  // namespace engine
