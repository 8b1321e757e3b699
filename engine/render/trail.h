#pragma once

#include <deque>

#include "engine/render/line.h"

namespace engine {

// What a moving thing leaves behind it in the air for a while. The band runs from the thing (0) to its end
// (1).
class Trail final : public Band {
    DESCRIBED(Band)
public:
    Trail();

    float Seconds() const { return seconds; }  // how long it stays
    void SetSeconds(float next) { seconds = next; }
    bool IsGrowing() const { return grows; }
    void SetGrowing(bool next) { grows = next; }
    void Clear() { marks.clear(); }
    int MarkCount() const { return static_cast<int>(marks.size()); }

    void Draw(CameraShot& shot) override;

private:
    void OnLateFrame() override;
    void OnShow() override { lastMark = Position(); }
    void OnHide() override { Clear(); }

    struct Mark {
        Vec3 place;
        double madeAt;
    };

    float seconds = 0.5f;
    float step = 0.1f;  // between two marks
    bool grows = true;
    std::deque<Mark> marks;  // the latest first
    Vec3 lastMark;
};

}  // namespace engine
