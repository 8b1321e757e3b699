#pragma once

#include <deque>

#include "engine/render/line.h"

namespace engine {

// What a moving thing leaves behind it in the air for a while.
class Trail final : public Visual {
    DESCRIBED(Visual)
public:
    float Seconds() const { return seconds; }  // how long it stays
    void SetSeconds(float next) { seconds = next; }
    void SetWidth(const Curve& next) { width = next; }
    void SetColours(const Gradient& next) { colours = next; }
    bool IsGrowing() const { return grows; }
    void SetGrowing(bool next) { grows = next; }
    void Clear() { marks.clear(); }
    int MarkCount() const { return static_cast<int>(marks.size()); }

    void Draw(Shot& shot) override;

private:
    void OnLateFrame() override;
    void OnShow() override { lastMark = Position(); }
    void OnHide() override { Clear(); }

    struct Mark {
        Vec3 place;
        double madeAt;
    };

    float seconds = 0.5f;
    Curve width = Curve::Linear(0.1f, 0);  // in metres, from the thing (0) to the end (1)
    Gradient colours{Colour::White(), Colour::White().WithAlpha(0)};
    float step = 0.1f;  // between two marks
    bool grows = true;
    std::deque<Mark> marks;  // the latest first
    Vec3 lastMark;
};

}  // namespace engine
