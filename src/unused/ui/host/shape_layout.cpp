/*
 * Puts the objects of an older screen where the current screen shape wants them. Apply reads the
 * shape flags from the GUI manager and hands the map of each flag that is set to Place, or `usual`
 * when none is. Place then looks up each named object and changes only what its record gives.
 */
#include "unused/ui/host/shape_layout.h"

#include "engine/scene/tree_tools.h"
#include "engine/ui/box.h"
#include "ui/host/older_gui_manager.h"
#include "unused/ui/host/manual_scale.h"

namespace Orvale {

DESCRIBE(ShapeLayout::Part, x, y, width, height, scale, by)
DESCRIBE(ShapeLayout, isScale, is8x5, isIphoneX, usual, atStart)

void ShapeLayout::OnSceneStart() {
    if (atStart) Apply();
}

void ShapeLayout::Apply() const {
    const ManualScale& shape = GuiManager::instance()->manualScale();
    // Several flags may be set at once; their maps then run in this order, and a later one works
    // on what an earlier one left.
    if (shape.isScale) Place(isScale);
    if (shape.is8x5) Place(is8x5);
    if (shape.isIphoneX) Place(isIphoneX);
    if (!shape.isScale && !shape.is8x5 && !shape.isIphoneX) Place(usual);
}

void ShapeLayout::Place(const std::map<std::string, Part>& parts) const {
    for (const auto& [name, part] : parts) {
        engine::SceneObject* const object =
            name == "." ? &Object() : engine::FindNearestBelow(Object(), name);
        // Parts that come earlier in the map's name order have already been changed when this
        // stops the layout.
        if (!object) throw engine::Error("there is no part \"" + name + "\" to lay out");
        const engine::Vec3 now = object->LocalPosition();
        // An object at x 10 with by.x 5 and no x goes to 15, and to 20 on a second Apply; with x
        // 422 it goes to 427 each time.
        object->SetLocalPosition(
            {part.x.value_or(now.x) + part.by.x, part.y.value_or(now.y) + part.by.y, now.z});
        if (part.scale) object->SetLocalScale({part.scale->x, part.scale->y, 1});
        const auto box = object->Get<engine::Box>();
        if (part.width) box->SetWidth(*part.width);
        if (part.height) box->SetHeight(*part.height);
    }
}

}  // namespace Orvale
