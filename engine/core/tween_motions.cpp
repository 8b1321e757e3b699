#include <algorithm>
#include <cmath>

#include "engine/core/random.h"
#include "engine/core/tween.h"
#include "engine/scene/scene_object.h"

// Jumps, punches and shakes.
namespace engine {

namespace {

struct Property {
    Vec3 (SceneObject::*get)() const;
    void (SceneObject::*set)(Vec3);
};
constexpr Property kWorldPosition{&SceneObject::Position, &SceneObject::SetPosition};
constexpr Property kLocalProperties[] = {{&SceneObject::LocalPosition, &SceneObject::SetLocalPosition},
                                         {&SceneObject::LocalAngles, &SceneObject::SetLocalAngles},
                                         {&SceneObject::LocalScale, &SceneObject::SetLocalScale}};

// `way` gives the value from the one at the beginning and the share of the time.
template <class Way>
Tween Along(SceneObject& object, Property property, float seconds, Way way) {
    const auto from = std::make_shared<Vec3>();
    return Tween::Run(object, seconds, [=, &object](float t) { (object.*property.set)(way(*from, t)); })
        .OnBegin([=, &object] { *from = (object.*property.get)(); })
        .Ease(Ease::Linear);
}

Tween InArcs(SceneObject& object, Property property, Vec3 end, float height, int jumps, float seconds) {
    return Along(object, property, seconds, [=](Vec3 from, float t) {
        const float arc = std::fmod(t * static_cast<float>(std::max(jumps, 1)), 1.0f);
        return LerpUnclamped(from, end, t) + Vec3::Up() * (4 * height * arc * (1 - arc));
    });
}

// From rest through so many turning points back to rest.
template <class OffsetOf>
Tween Swinging(SceneObject& object, Tween::Of what, float seconds, int vibrato, OffsetOf offsetOf) {
    const int swings = std::clamp(ToInt(static_cast<float>(vibrato) * seconds), 2, 1000);
    std::vector<Vec3> offsets(swings + 1);
    for (int i = 1; i < swings; ++i)
        offsets[i] = offsetOf(i, 1 - static_cast<float>(i - 1) / static_cast<float>(swings));
    return Along(object, kLocalProperties[Index(what)], seconds, [offsets, swings](Vec3 from, float t) {
        const float at = Clamp01(t) * static_cast<float>(swings);
        const int swing = std::min(static_cast<int>(at), swings - 1);
        return from + LerpUnclamped(offsets[swing], offsets[swing + 1],
                                    Eased(Ease::OutQuad, at - static_cast<float>(swing)));
    });
}

}  // namespace

Tween Tween::Jump(SceneObject& object, Vec3 position, float height, int jumps, float seconds) {
    return InArcs(object, kWorldPosition, position, height, jumps, seconds);
}

Tween Tween::Punch(SceneObject& object, Of what, Vec3 by, float seconds, int vibrato, float elasticity) {
    return Swinging(object, what, seconds, vibrato, [=](int swing, float strength) {
        return by * (swing % 2 ? strength : -strength * Clamp01(elasticity));
    });
}

Tween Tween::Shake(SceneObject& object, Of what, Vec3 by, float seconds, int vibrato, bool fadesOut) {
    RandomSource chance(object.Id());  // of its own, so that a shake changes no other rolls
    return Swinging(object, what, seconds, vibrato, [&](int, float strength) {
        const Vec3 offset{by.x * chance.Range(-1.0f, 1.0f), by.y * chance.Range(-1.0f, 1.0f),
                          by.z * chance.Range(-1.0f, 1.0f)};
        return offset * (fadesOut ? strength : 1);
    });
}

}  // namespace engine
