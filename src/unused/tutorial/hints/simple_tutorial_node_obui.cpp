/*
 * Points the arrow at a control of the interface and puts the page at the opposite edge of the
 * screen, to keep it off the control.
 */
#include "unused/tutorial/hints/simple_tutorial_node_obui.h"

#include "engine/input/screen.h"

namespace Orvale {

DESCRIBE(SimpleTutorialNodeOBUI, Page)

namespace {
constexpr float kPageMargin = 48;
}

void SimpleTutorialNodeOBUI::Init(const engine::Box& control, const std::vector<SimpleTutorial>& tutorial) {
    if (!Begin(tutorial)) return;
    TweenDone();
    engine::Canvas::LayoutNow();
    const engine::Vec2 at = control.AreaOnScreen().Centre();
    const bool isLow = at.y < engine::Screen::Size().y / 2;  // then arrow and page stand above it
    arrow->SetPosition(engine::Vec3(at));
    arrow->Object().SetLocalAngles({0, 0, isLow ? 180.0f : 0});
    // On a screen 1080 high, a control at y 200 puts the page 48 below the top centre; one at 800,
    // 48 above the bottom.
    const engine::Vec2 edge{0.5f, isLow ? 1.0f : 0};
    Page->SetAnchor({edge, edge});
    Page->SetPivot(edge);
    Page->SetOffset({0, isLow ? -kPageMargin : kPageMargin});
}

}  // namespace Orvale
