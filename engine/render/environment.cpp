#include "engine/render/environment.h"

#include <algorithm>

#include "engine/core/per_run.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_object.h"

namespace engine {

DESCRIBE(Shine, colour, strength)
DESCRIBE(Air, keyFrom, key, fillFrom, fill, above, below, rim, cover, foreground, hasFog, fog, fogAtMoon,
         fogDensity, fogThinning, fogStart, fogEnd, fogFill, skyMiddle, skyTop, moon, moonSize, clouds, stars,
         wetRoad, vignette)
DESCRIBE(Environment, air)

namespace {

// Cameras need the Environment in every frame. So the scene is searched only if the last result is absent or
// inactive.
Ref<Environment> ActiveEnvironment() {
    static PerRun<Ref<Environment>> last;
    if (!*last || !(*last)->IsActive()) {
        const auto environments = FindAll<Environment>();
        const auto active = std::ranges::find_if(
            environments, [](const auto& environment) { return environment->IsActive(); });
        *last = active == environments.end() ? nullptr : *active;
    }
    return *last;
}

}  // namespace

Vec3 Air::SkyAt(Vec3 direction) const {
    // The closeness to the moon, to the power of 8, so that only the sky near the moon is brighter.
    float nearMoon = std::max(0.0f, Dot(direction, moon.Normalized()));
    nearMoon *= nearMoon;
    nearMoon *= nearMoon;
    nearMoon *= nearMoon;
    const float height = std::max(0.0f, direction.y);  // from 0 at the horizon to 1 straight above
    // Rises from 0 at the height `from` to 1 at the height `to`.
    const auto riseBetween = [&](float from, float to) { return SmoothStep(InverseLerp(from, to, height)); };
    const Vec3 horizon = Lerp(fog.Linear(), fogAtMoon.Linear(), nearMoon);
    const Vec3 middle = Lerp(horizon, skyMiddle.Linear(), riseBetween(0, 0.26f));
    const Vec3 clearSky = Lerp(middle, skyTop.Linear(), riseBetween(0.12f, 0.75f));
    const Vec3 foggySky = horizon * Lerp(1.0f, 0.3f, riseBetween(0.1f, 0.6f));
    return Lerp(clearSky, foggySky, fogFill);
}

// The curve is steep in the dark and flat in bright light, so that both keep details. Air.glsl repeats it.
Vec3 Developed(Vec3 light) {
    const auto part = [](float x) {
        x = std::max(0.0f, x);
        return std::sqrt(x * (2.2f * x + 0.04f) / (x * (2.1f * x + 0.62f) + 0.13f));
    };
    return {part(light.x), part(light.y), part(light.z)};
}

const Air& Environment::Current() {
    static const Air dusk;
    const Ref<Environment> active = ActiveEnvironment();
    return active ? active->air : dusk;
}

Air& Environment::Changeable() {
    const Ref<Environment> active = ActiveEnvironment();
    return active ? active->air : SceneObject::Create("Environment")->Add<Environment>()->air;
}

}  // namespace engine
