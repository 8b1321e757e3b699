/*
 * Keeps asset bundles in a map that assetBundle fills and UnloadBundle empties of its references,
 * and tests whether boxes overlap. For the tests, LocalRect or WorldRect turns a box into a
 * rectangle through RectAround, and DoOverlap compares two of them.
 */
#include "game/helpers/extensions.h"

#include <cmath>
#include <map>

#include "engine/core/per_run.h"

namespace Orvale {

namespace {

engine::PerRun<std::map<std::string, BundleUtil::Bundle>> loadedBundle;  // by address

// A negative scale gives a negative size and puts x at the right edge: at position 10, a width of
// 4 scaled by -1 gives x 12 and width -4. Upright turns this into x 8 and width 4.
engine::Rect RectAround(engine::Vec3 position, engine::Vec2 size, engine::Vec3 scale) {
    const engine::Vec2 scaled = size * scale.XY();
    return {position.x - scaled.x / 2, position.y - scaled.y / 2, scaled.x, scaled.y};
}

// The same area, described with a positive width and height.
engine::Rect Upright(const engine::Rect& rect) {
    return {std::min(rect.x, rect.Right()), std::min(rect.y, rect.Top()), std::abs(rect.width),
            std::abs(rect.height)};
}

bool DoOverlap(const engine::Rect& a, const engine::Rect& b) {
    // The comparisons below can't be relied on for negative sizes: an inverted area from 12 back
    // to 8 would still match one from 0 to 20.
    if (a.width < 0 || a.height < 0 || b.width < 0 || b.height < 0) return false;
    return a.x < b.Right() && b.x < a.Right() && a.y < b.Top() && b.y < a.Top();
}

}  // namespace

BundleUtil::Bundle Extensions::assetBundle(const std::string& url, BundleUtil::Bundle bundle) {
    loadedBundle->try_emplace(url, bundle);
    return bundle;
}

// After this, assetBundle still returns bundles from these addresses, but no longer keeps them loaded: the
// addresses stay in the map, and try_emplace only adds new ones.
void Extensions::UnloadBundle() {
    for (auto& entry : *loadedBundle) entry.second.reset();
}

void Extensions::SetupCutoffUI(const engine::SceneObject&,
                               const std::vector<engine::Ref<engine::SceneObject>>& objects) {
    for (const auto& object : objects)
        if (object) object->SetActive(false);
}

engine::Rect Extensions::LocalRect(const engine::Box& box, std::optional<engine::Vec3> localPosition) {
    const engine::SceneObject& object = box.Object();
    return RectAround(localPosition.value_or(object.LocalPosition()), box.Size(), object.LocalScale());
}

engine::Rect Extensions::WorldRect(const engine::Box& box, std::optional<engine::Vec3> worldPosition) {
    const engine::SceneObject& object = box.Object();
    return RectAround(worldPosition.value_or(object.Position()), box.Size(), object.Scale());
}

bool Extensions::Overlaps(const engine::Box& a, const engine::Box& b, bool allowInverse) {
    const engine::Rect first = WorldRect(a), second = WorldRect(b);
    return allowInverse ? DoOverlap(Upright(first), Upright(second)) : DoOverlap(first, second);
}

bool Extensions::OverlapsLocal(const engine::Box& a, engine::Vec3 localPosition) {
    // Both areas have the same size and scale, so only the distance counts. An unscaled box of
    // width 4 at x 10 still overlaps itself at 13, but not at 14.
    return DoOverlap(LocalRect(a), LocalRect(a, localPosition));
}

}  // namespace Orvale
