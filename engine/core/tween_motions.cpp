#include <algorithm>
#include <cmath>

#include "engine/core/random.h"
#include "engine/core/tween.h"
#include "engine/scene/scene_object.h"

// Jumps, punches and shakes.
namespace engine {

namespace {

// How to read and set a vector of a scene object.
struct Property {
    Vec3 (SceneObject::*get)() const;
    void (SceneObject::*set)(Vec3);
};
constexpr Property kWorldPosition{&SceneObject::Position, &SceneObject::SetPosition};
// The properties that Tween::Of names, in its order.
constexpr Property kLocalProperties[] = {{&SceneObject::LocalPosition, &SceneObject::SetLocalPosition},
                                         {&SceneObject::LocalAngles, &SceneObject::SetLocalAngles},
                                         {&SceneObject::LocalScale, &SceneObject::SetLocalScale}};

// Sets the property to `valueAt(start, t)`. `start` is its value when the tween begins, and `t` the share of
// the time, from 0 to 1.
template <class ValueAt>
Tween Along(SceneObject& object, Property property, float seconds, ValueAt valueAt) {
    const auto start = std::make_shared<Vec3>();
    return Tween::Run(object, seconds, [=, &object](float t) { (object.*property.set)(valueAt(*start, t)); })
        .OnBegin([=, &object] { *start = (object.*property.get)(); })
        .Ease(Ease::Linear);
}

Tween InArcs(SceneObject& object, Property property, Vec3 end, float height, int jumps, float seconds) {
    return Along(object, property, seconds, [=](Vec3 start, float t) {
        const float inJump = std::fmod(t * static_cast<float>(std::max(jumps, 1)), 1.0f);  // from 0 to 1
        const float rise = 4 * height * inJump * (1 - inJump);  // a parabola with its top in the middle
        return LerpUnclamped(start, end, t) + Vec3::Up() * rise;
    });
}

// Swings from the start through several turning points, and back to the start. `offsetOf(i, strength)` gives
// the turning point number `i`, counted from 1. The strength falls from 1 towards 0.
template <class OffsetOf>
Tween Swinging(SceneObject& object, Tween::Of what, float seconds, int vibrato, OffsetOf offsetOf) {
    constexpr int kFewest = 2, kMost = 1000;  // swings
    const int swings = std::clamp(ToInt(static_cast<float>(vibrato) * seconds), kFewest, kMost);
    std::vector<Vec3> offsets(swings + 1);  // the first and the last stay 0
    for (int i = 1; i < swings; ++i)
        offsets[i] = offsetOf(i, 1 - static_cast<float>(i - 1) / static_cast<float>(swings));
    return Along(object, kLocalProperties[Index(what)], seconds, [offsets, swings](Vec3 start, float t) {
        const float swingsDone = Clamp01(t) * static_cast<float>(swings);
        const int swing = std::min(static_cast<int>(swingsDone), swings - 1);
        const float share = Eased(Ease::OutQuad, swingsDone - static_cast<float>(swing));
        return start + LerpUnclamped(offsets[swing], offsets[swing + 1], share);
    });
}

}  // namespace

Tween Tween::Jump(SceneObject& object, Vec3 position, float height, int jumps, float seconds) {
    return InArcs(object, kWorldPosition, position, height, jumps, seconds);
}

Tween Tween::Punch(SceneObject& object, Of what, Vec3 by, float seconds, int vibrato, float elasticity) {
    return Swinging(object, what, seconds, vibrato, [=](int swing, float strength) {
        const bool goesOut = swing % 2 == 1;
        return by * (goesOut ? strength : -strength * Clamp01(elasticity));
    });
}

Tween Tween::Shake(SceneObject& object, Of what, Vec3 by, float seconds, int vibrato, bool fadesOut) {
    RandomSource random(object.Id());  // with the shared source, a shake would change other random numbers
    return Swinging(object, what, seconds, vibrato, [&](int, float strength) {
        const Vec3 offset{by.x * random.Range(-1.0f, 1.0f), by.y * random.Range(-1.0f, 1.0f),
                          by.z * random.Range(-1.0f, 1.0f)};
        return offset * (fadesOut ? strength : 1);
    });
}

}  // namespace engine
