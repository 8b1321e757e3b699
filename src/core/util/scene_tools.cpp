#include "core/util/scene_tools.h"

#include "core/utils.h"
#include "effects/destroy_this_timed.h"
#include "engine/input/screen.h"

namespace Orvale::DUtil {

using engine::Shader, engine::SpawnPool;

// ---- Objects

DLayer GetDLayer(const SceneObject& object) { return static_cast<DLayer>(object.Layer()); }
void SetLayerTree(SceneObject& object, DLayer layer) { object.SetLayerOfAll(engine::Index(layer)); }

int count_children(const SceneObject& object) {
    return static_cast<int>(Utils::GetChildrenRecursive(&object).size());
}

void GetAllChildren(const SceneObject& object, std::vector<Ref<SceneObject>>& list) {
    const auto all = Utils::GetChildrenRecursive(&object);
    list.insert(list.end(), all.begin(), all.end());
}

Ref<SceneObject> CreateSimpleGameObject(std::string_view path, SceneObject* parent) {
    const engine::TemplateRef original = engine::Template::Named(path);
    if (!original) return nullptr;
    const Ref<SceneObject> object = original->Clone({}, original->Content().Turn(), parent);  // stands upright
    object->SetLocalScale(Vec3::One());
    object->SetLocalPosition({});
    return object;
}

void DisableUIParticle(const Ref<SceneObject>& particle) {
    if (particle) particle->Destroy();
}

// ---- Pools

Ref<SceneObject> PoolSpawn(SpawnPool& pool, const engine::TemplateRef& original, Vec3 position) {
    if (!original) return nullptr;
    const Ref<SceneObject> object = pool.Spawn(original, position);
    if (const Ref<DestroyThisTimed> timed = object->Get<DestroyThisTimed>()) timed->spawnPool = &pool;
    return object;
}

void Despawn(const Ref<SpawnPool>& pool, const Ref<SceneObject>& object, bool reparent) {
    if (!pool || !object) return;
    if (reparent) object->SetParent(&pool->Object());
    if (pool->IsSpawned(*object))
        pool->GiveBack(*object);
    else
        object->DestroyNow();
}

// ---- Materials

Ref<Shader> NewAddShader() { return Shader::Named("Weather/Particles/Additive"); }
Ref<Shader> NewMulShader() { return Shader::Named("Weather/Particles/Multiply"); }

void ReplaceWeatherShaders(engine::Material& material) {
    const std::string name = material.Shader() ? material.Shader()->Name() : "";
    if (name == "Mobile/Particles/Additive")
        material.SetShader(NewAddShader());
    else if (name == "Mobile/Particles/Multiply")
        material.SetShader(NewMulShader());
}

// ---- The screen

int GetScreenHeightWithRatio(int targetWidth) {
    const engine::Vec2 screen = engine::Screen::Size();
    return engine::ToInt(static_cast<float>(targetWidth) / (screen.x / screen.y));
}

}  // namespace Orvale::DUtil
