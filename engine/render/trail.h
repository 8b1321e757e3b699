#pragma once

#include <deque>

#include "engine/render/line.h"

namespace engine {

// The band that a moving object leaves behind it in the air for a while, such as a bullet's. Width and
// colours run from the object (0) to the oldest part of the trail (1).
class Trail final : public Band {
    DESCRIBED(Band)
public:
    Trail();

    float Seconds() const { return seconds; }  // how long each part of the trail stays
    void SetSeconds(float next) { seconds = next; }
    bool IsGrowing() const { return grows; }
    // A trail that no longer grows stays where the object has left it, and vanishes.
    void SetGrowing(bool next) { grows = next; }
    void Clear() { marks.clear(); }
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
    Vec3 lastMark;
};

}  // namespace engine
