#include "engine/input/screen.h"
#include "engine/core/per_run.h"
namespace engine { static PerRun<Vec2> stubScreen(Vec2{1280, 720}); Vec2 Screen::Size() { return *stubScreen; } void Screen::SetSize(Vec2 p) { *stubScreen = p; } }
