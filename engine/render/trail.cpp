#include "engine/render/trail.h"

#include "engine/core/time.h"

namespace engine {

DESCRIBE(Trail, seconds, step, grows)

Trail::Trail() {
    width = Curve::Linear(0.1f, 0);
    colours = {Colour::White(), Colour::White().WithAlpha(0)};
}

void Trail::OnLateFrame() {
    while (!marks.empty() && Time::ExactNow() - marks.back().madeAt > seconds) marks.pop_back();
    const bool isNearLastMark = Distance(lastMark, Position()) < step;
    if (!grows || isNearLastMark) return;
    lastMark = Position();
    marks.push_front({lastMark, Time::ExactNow()});
}

void Trail::Draw(CameraShot& shot) {
    std::vector<Vec3> points;
    if (grows) points.push_back(Position());
    for (const Mark& mark : marks) points.push_back(mark.place);
    DrawThrough(shot, points);
}

}  // namespace engine
