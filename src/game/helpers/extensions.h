#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/math/rect.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/box.h"
#include "loading/bundle_util.h"

namespace Orvale::Extensions {

// Gives back the bundle, and remembers it when it is the first that came from its address.
BundleUtil::Bundle assetBundle(const std::string& url, BundleUtil::Bundle bundle);
void UnloadBundle();  // all that are remembered

// Switches off what a build has no use for.
void SetupCutoffUI(const engine::SceneObject& screen,
                   const std::vector<engine::Ref<engine::SceneObject>>& objects);

// The area of a box at its own position, or at the one given: x is its middle there, and y its lower edge.
engine::Rect LocalRect(const engine::Box& box, std::optional<engine::Vec3> localPosition = {});
engine::Rect WorldRect(const engine::Box& box, std::optional<engine::Vec3> worldPosition = {});

// Boxes that only touch don't overlap. One of negative size does so only with `allowInverse`.
bool Overlaps(const engine::Box& a, const engine::Box& b, bool allowInverse = false);
bool OverlapsLocal(const engine::Box& a, engine::Vec3 localPosition);  // with itself, if it were there
inline bool OverlapsLocal(const engine::Box& a, const engine::Box& b, bool allowInverse) {
    return Overlaps(a, b, allowInverse);
}

inline std::string GetTransformPath(const engine::SceneObject& object) { return "/" + object.Path(); }

}  // namespace Orvale::Extensions
