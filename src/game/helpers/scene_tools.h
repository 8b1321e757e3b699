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

// Small services around scene objects, pools and materials.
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
void SetLayerTree(SceneObject& object, DLayer layer);
int count_children(const SceneObject& object);  // all below it
// Adds all that is below the object to the list, depth first.
void GetAllChildren(const SceneObject& object, std::vector<Ref<SceneObject>>& list);
// None if there is no template at this path.
Ref<SceneObject> CreateSimpleGameObject(std::string_view path, SceneObject* parent);
// The glow of the skin that the player's gun wears takes the place of `current`, below the parent.
void CreateParticle(const Ref<SceneObject>& current, const ItemConfig* gun, SceneObject& parent);
void DisableUIParticle(const Ref<SceneObject>& particle);
inline Ref<SceneObject> DebugPoint(Vec3 position, std::string_view name, PrimitiveShape shape) {
    return CDebug::DebugPoint(position, shape, 0.2f, nullptr, name);
}

// ---- Pools
Ref<SceneObject> PoolSpawn(engine::SpawnPool& pool, const engine::TemplateRef& original, Vec3 position);
// An object that the pool never spawned is destroyed.
void Despawn(const Ref<engine::SpawnPool>& pool, const Ref<SceneObject>& object, bool reparent = false);

// ---- Materials: a visual's own one, or those given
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

// Downloaded weather names particle shaders that it must not share with the game's own effects.
void ReplaceWeatherShaders(engine::Material& material);
void ReplaceShaderForWeather(const engine::ContentBundle& bundle);  // in all its materials
Ref<engine::Shader> NewAddShader();
Ref<engine::Shader> NewMulShader();

// Nothing is counted or profiled any more.
inline void CheckRaidbossPlayCount() {}
inline void LogProfiler(std::string_view) {}

// ---- The screen
int GetScreenHeightWithRatio(int targetWidth);  // the height that keeps the screen's aspect
// On the canvas of the older screens a world position counts pixels; this is the whole one towards (10, 10).
inline Vec3 GetPosPixelPerfect(Vec3 position) {
    return {10 + std::trunc(position.x - 10), 10 + std::trunc(position.y - 10), position.z};
}
engine::Pixels ScaleTexture(const engine::Pixels& source, int targetWidth);

}  // namespace Orvale::DUtil
