#include "game/helpers/scene_tools.h"

#include <algorithm>

#include "config/tables/guns/config_weapon.h"
#include "effects/destroy_this_timed.h"
#include "engine/input/screen.h"
#include "engine/math/numbers.h"
#include "game/game_hub.h"
#include "game/helpers/utils.h"
#include "game/user_data.h"
#include "loading/bundle_util.h"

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
    // The copy keeps the template's own turn, even if the parent is turned.
    const Ref<SceneObject> object = original->Clone({}, original->Content().Turn(), parent);
    object->SetLocalScale(Vec3::One());
    object->SetLocalPosition({});
    return object;
}

void CreateParticle(const Ref<SceneObject>& current, const ItemConfig* gun, SceneObject& parent) {
    DisableUIParticle(current);
    const SkinData* skins = gun ? GameHub::instance()->userData->GunSkinData().Find(gun->picName) : nullptr;
    if (!skins || skins->CurrentIndex <= 0) return;
    const engine::TemplateRef original = BundleUtil::LoadParticleUIGun(gun->picName, skins->CurrentIndex);
    if (!original) return;
    const Ref<SceneObject> particle = original->Clone(&parent);
    particle->SetLocalPosition({});
    particle->SetLocalScale(Vec3::One());
    particle->SetActive(true);
}

void DisableUIParticle(const Ref<SceneObject>& particle) {
    if (particle) particle->Destroy();
}

// ---- Pools

Ref<SceneObject> PoolSpawn(SpawnPool& pool, const engine::TemplateRef& original, Vec3 position) {
    if (!original) return nullptr;
    const Ref<SceneObject> object = pool.Spawn(original, position);
    // An object that ends after some time has to know the pool to which it goes back.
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

void ReplaceShaderForWeather(const engine::ContentBundle& bundle) {
    for (const auto& material : bundle.LoadAll<engine::Material>()) ReplaceWeatherShaders(*material);
}

// ---- The screen

int GetScreenHeightWithRatio(int targetWidth) {
    const engine::Vec2 screen = engine::Screen::Size();
    return engine::ToInt(static_cast<float>(targetWidth) / (screen.x / screen.y));
}

engine::Pixels ScaleTexture(const engine::Pixels& source, int targetWidth) {
    engine::Pixels scaled{targetWidth, GetScreenHeightWithRatio(targetWidth), {}};
    // One colour channel of a pixel. `shift` is the position of the channel's bits.
    const auto at = [&](int x, int y, int shift) {
        const int index = std::min(y, source.height - 1) * source.width + std::min(x, source.width - 1);
        return static_cast<float>(source.data[index] >> shift & 255);
    };
    for (int row = 0; row < scaled.height; ++row) {
        for (int column = 0; column < scaled.width; ++column) {
            const float x = static_cast<float>(column * source.width) / static_cast<float>(scaled.width);
            const float y = static_cast<float>(row * source.height) / static_cast<float>(scaled.height);
            const int left = engine::ToInt(x), top = engine::ToInt(y);
            // How far the point lies towards the next column and row, from 0 to 1.
            const float right = x - static_cast<float>(left), below = y - static_cast<float>(top);
            std::uint32_t pixel = 0;
            for (const int shift : {0, 8, 16, 24}) {  // each colour channel has 8 bits
                const float upper = engine::Lerp(at(left, top, shift), at(left + 1, top, shift), right);
                const float lower =
                    engine::Lerp(at(left, top + 1, shift), at(left + 1, top + 1, shift), right);
                pixel |= engine::ToInt<std::uint32_t>(engine::Lerp(upper, lower, below) + 0.5f) << shift;
            }
            scaled.data.push_back(pixel);
        }
    }
    return scaled;
}

}  // namespace Orvale::DUtil
