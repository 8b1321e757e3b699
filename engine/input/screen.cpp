#include "engine/input/screen.h"

#include "engine/core/per_run.h"

namespace engine {

namespace {

PerRun<Vec2> screenSize(Vec2{1280, 720});
PerRun<Vec4> unsafeEdges;

}  // namespace

Vec2 Screen::Size() { return *screenSize; }
void Screen::SetSize(Vec2 pixels) { *screenSize = pixels; }

Vec4 Screen::UnsafeEdges() { return *unsafeEdges; }
void Screen::SetUnsafeEdges(const Vec4& pixels) { *unsafeEdges = pixels; }

}  // namespace engine
