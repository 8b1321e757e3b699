#include "engine/render/detail_group.h"

#include <algorithm>

#include "engine/input/screen.h"
#include "engine/render/camera.h"
#include "engine/scene/scene_object.h"

namespace engine {

DESCRIBE(DetailGroup)

void DetailGroup::SetLevels(std::vector<Level> nearestFirst, float height) {
    for (const Level& level : std::exchange(levels, std::move(nearestFirst)))
        if (level.form) level.form->SetEnabled(true);  // absent if it was destroyed before this group
    heightOfThing = height;
}

void DetailGroup::OnLateFrame() {
    const auto camera = Camera::Main();
    if (!camera) return;
    const Vec3 top = Position() + camera->Object().Up() * heightOfThing;
    const float pixels = std::abs(camera->ToScreen(top).y - camera->ToScreen(Position()).y);
    const float height = pixels / Screen::Size().y;
    const auto shown =
        std::ranges::find_if(levels, [height](const Level& level) { return height >= level.leastHeight; });
    for (auto level = levels.begin(); level != levels.end(); ++level) level->form->SetEnabled(level == shown);
}

}  // namespace engine
