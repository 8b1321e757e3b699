#pragma once

#include <cmath>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/png.h"
#include "engine/render/visual.h"
#include "engine/scene/spawn_pool.h"
#include "game/helpers/c_debug.h"
#include "terms/d_layer.h"

// Small functions for scene objects, pools, materials and the screen.
namespace engine {
class ContentBundle;
}
namespace Orvale {
struct ItemConfig;
}

namespace Orvale::DUtil {

using engine::Ref, engine::SceneObject, engine::Vec3;

// ---- Objects
DLayer GetDLayer(const SceneObject& object);
void SetLayerTree(SceneObject& object, DLayer layer);  // also for all descendants
int count_children(const SceneObject& object);         // counts all descendants
// Adds all descendants of the object to the list, depth first.
void GetAllChildren(const SceneObject& object, std::vector<Ref<SceneObject>>& list);
// Places a copy of the template below `parent`. Gives nothing if there is no template at this path.
Ref<SceneObject> CreateSimpleGameObject(std::string_view path, SceneObject* parent);
// Destroys `current`, the glow that a screen shows around a gun, and creates the glow of the skin that `gun`
// wears now. The gun's own look has no glow.
void CreateParticle(const Ref<SceneObject>& current, const ItemConfig* gun, SceneObject& parent);
void DisableUIParticle(const Ref<SceneObject>& particle);  // destroys the object, despite the name
inline Ref<SceneObject> DebugPoint(Vec3 position, std::string_view name, PrimitiveShape shape) {
    constexpr float kSize = 0.2f;  // metres
    return CDebug::DebugPoint(position, shape, kSize, /*parent=*/nullptr, name);
}

// ---- Pools
// Places a copy of the template `original`, which the pool may have kept from earlier.
Ref<SceneObject> PoolSpawn(engine::SpawnPool& pool, const engine::TemplateRef& original, Vec3 position);
// Gives the object back to its pool. An object that does not come from this pool is destroyed. With
// `reparent` the object also becomes a child of the pool's own object.
void Despawn(const Ref<engine::SpawnPool>& pool, const Ref<SceneObject>& object, bool reparent = false);

// ---- Materials. These functions set a value of a shader. A visual first gets a material of its own, so that
// other visuals don't change. A material is changed for all visuals that share it.
template <class Value>
void SetMatPropertyValue(const Ref<engine::Visual>& visual, const std::string& name, const Value& value) {
    visual->OwnMaterial().Set(name, value);
}
template <class Value>
void SetMatPropertyValue(const Ref<engine::Material>& material, const std::string& name, const Value& value) {
    material->Set(name, value);
}
template <class Target, class Value>
void SetMatPropertyValue(const std::vector<Ref<Target>>& targets, const std::string& name,
                         const Value& value) {
    for (const Ref<Target>& target : targets) SetMatPropertyValue(target, name, value);
}
template <class Targets>
void SetMatPropertyValueFloat(const Targets& targets, const std::string& name, float value) {
    SetMatPropertyValue(targets, name, value);
}
template <class Targets>
void SetMatPropertyValueColor(const Targets& targets, const std::string& name, const engine::Colour& value) {
    SetMatPropertyValue(targets, name, value);
}
template <class Targets>
void SetMatPropertyValueVector(const Targets& targets, const std::string& name, const engine::Vec4& value) {
    SetMatPropertyValue(targets, name, value);
}

// Materials in downloaded content use the plain particle shaders. These functions replace those shaders with
// the ones for weather. Other shaders stay.
void ReplaceWeatherShaders(engine::Material& material);
void ReplaceShaderForWeather(const engine::ContentBundle& bundle);  // for all materials in the bundle
// The two shaders for weather. They are looked up by name: nothing new is made.
Ref<engine::Shader> NewAddShader();
Ref<engine::Shader> NewMulShader();

// These two functions do nothing.
inline void CheckRaidbossPlayCount() {}
inline void LogProfiler(std::string_view) {}

// ---- The screen
int GetScreenHeightWithRatio(int targetWidth);  // the height that keeps the screen's aspect
// Nothing uses this function. It removes the decimals of x and y, so that a picture lies exactly on the
// pixels of the screen. Both are rounded towards 10.
inline Vec3 GetPosPixelPerfect(Vec3 position) {
    return {10 + std::trunc(position.x - 10), 10 + std::trunc(position.y - 10), position.z};
}
// Scales a picture to this width, and to the height that GetScreenHeightWithRatio gives for it.
engine::Pixels ScaleTexture(const engine::Pixels& source, int targetWidth);

}  // namespace Orvale::DUtil
