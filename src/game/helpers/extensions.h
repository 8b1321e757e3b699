#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/math/rect.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/box.h"
#include "loading/bundle_util.h"

namespace Orvale::Extensions {

// Returns `bundle`. The first bundle from each address also stays loaded until UnloadBundle.
BundleUtil::Bundle assetBundle(const std::string& url, BundleUtil::Bundle bundle);
void UnloadBundle();  // releases all bundles that assetBundle keeps

// Switches off `objects`: parts of a screen that the game never shows. `screen` is ignored.
void SetupCutoffUI(const engine::SceneObject& screen,
                   const std::vector<engine::Ref<engine::SceneObject>>& objects);

// The area that a box covers, with its position in the middle. With a second argument, the area that the box
// would cover at that position.
engine::Rect LocalRect(const engine::Box& box, std::optional<engine::Vec3> localPosition = {});
engine::Rect WorldRect(const engine::Box& box, std::optional<engine::Vec3> worldPosition = {});

// Boxes that only touch don't overlap. A box with a negative width or height, which a negative scale causes,
// overlaps others only with `allowInverse`.
bool Overlaps(const engine::Box& a, const engine::Box& b, bool allowInverse = false);
// Whether the box would still cover a part of its present area if it moved to `localPosition`.
bool OverlapsLocal(const engine::Box& a, engine::Vec3 localPosition);
// Despite its name, this compares areas in the world, as Overlaps does.
inline bool OverlapsLocal(const engine::Box& a, const engine::Box& b, bool allowInverse) {
    return Overlaps(a, b, allowInverse);
}

inline std::string GetTransformPath(const engine::SceneObject& object) { return "/" + object.Path(); }

}  // namespace Orvale::Extensions
