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

// Asked for in every frame, so the scene is searched only when the last one has gone.
Ref<Environment> ActiveOne() {
    static PerRun<Ref<Environment>> last;
    if (!*last || !(*last)->IsActive()) {
        const auto all = FindAll<Environment>();
        const auto active = std::ranges::find_if(all, [](const auto& each) { return each->IsActive(); });
        *last = active == all.end() ? nullptr : *active;
    }
    return *last;
}

}  // namespace

Vec3 Air::SkyAt(Vec3 direction) const {
    float towards = std::max(0.0f, Dot(direction, moon.Normalized()));
    towards *= towards;
    towards *= towards;
    towards *= towards;
    const float height = std::max(0.0f, direction.y);
    const Vec3 horizon = Lerp(fog.Linear(), fogAtMoon.Linear(), towards);
    const Vec3 middle = Lerp(horizon, skyMiddle.Linear(), SmoothStep(InverseLerp(0, 0.26f, height)));
    const Vec3 clear = Lerp(middle, skyTop.Linear(), SmoothStep(InverseLerp(0.12f, 0.75f, height)));
    return Lerp(clear, horizon * Lerp(1.0f, 0.3f, SmoothStep(InverseLerp(0.1f, 0.6f, height))), fogFill);
}

Vec3 Developed(Vec3 light) {
    const auto part = [](float x) {
        x = std::max(0.0f, x);
        return std::sqrt(x * (2.2f * x + 0.04f) / (x * (2.1f * x + 0.62f) + 0.13f));
    };
    return {part(light.x), part(light.y), part(light.z)};
}

const Air& Environment::Current() {
    static const Air dusk;
    const Ref<Environment> active = ActiveOne();
    return active ? active->air : dusk;
}

Air& Environment::Changeable() {
    const Ref<Environment> active = ActiveOne();
    return active ? active->air : SceneObject::Create("Environment")->Add<Environment>()->air;
}

}  // namespace engine
