#include "zombies/cuts/detached_part.h"

#include <algorithm>

#include "effects/object_pool_manager.h"
#include "engine/physics/collider.h"
#include "engine/render/solids.h"
#include "engine/scene/scene_object.h"
#include "terms/d_layer.h"
#include "zombies/cuts/bone_part.h"
#include "zombies/cuts/mesh_cutting.h"
#include "zombies/zombie_effect.h"

namespace Orvale {

using engine::Ref, engine::SceneObject, engine::Solids, engine::Vec3;

DESCRIBE(DetachedPart)
DESCRIBE(DetachedPartBeHit)

Ref<SceneObject> DetachedPart::Make(const std::string& name, Ref<engine::Model> model) {
    const Ref<SceneObject> piece = SceneObject::Create(name);
    piece->SetActive(false);
    const Ref<Solids> solids = piece->Add<Solids>();
    solids->SetModel(std::move(model));
    solids->SetCastsShadow(false);
    piece->Add<DetachedPart>();
    piece->Add<DetachedPartBeHit>()->Init(*piece, engine::Index(DLayer::Equipment));
    return piece;
}

// The hull has few corners, because each one makes collisions slower: the outermost corners to the six sides,
// the twelve edges and the eight corners of a cube.
void DetachedPart::AddHull() {
    const engine::Mesh& mesh = Get<Solids>()->Shown()->InRegions();
    const auto corners = MeshCutting::CornersShown(mesh);
    std::vector<Vec3> outermost;
    for (int i = 0; i < 27 && !corners.empty(); ++i) {  // 3 * 3 * 3 directions
        // Each coordinate is -1, 0 or 1. The direction (0, 0, 0) is among them, too. It gives any corner.
        const Vec3 direction{static_cast<float>(i % 3 - 1), static_cast<float>(i / 3 % 3 - 1),
                             static_cast<float>(i / 9 - 1)};
        const auto reach = [&](std::uint32_t corner) {
            return Dot(mesh.vertices[corner].position, direction);
        };
        outermost.push_back(mesh.vertices[*std::ranges::max_element(corners, {}, reach)].position);
    }
    const auto hull = Object().GetOrAdd<engine::MeshCollider>();
    hull->SetConvex(true);
    hull->SetMesh(std::move(outermost), {});
}

void DetachedPart::InitMaterial(const Ref<engine::Material>& from) {
    Object().GetOrAdd<Solids>()->SetMaterial(from);
    SetDissolve(1);
}

void DetachedPart::InitNewMaterial() {
    if (const auto solids = Get<Solids>()) InitMaterial(solids->SharedMaterial());
}

void DetachedPart::SetBonePart(BonePart& stump) {
    bonePart = stump;
    stump.Object().SetParent(&Object());
}

void DetachedPart::CreatePoints() {
    const Ref<engine::Model> model = Get<Solids>()->Shown();
    if (!points.empty() || !model) return;
    Vec3 low = Vec3::One() * engine::kInfinity, high = -low;
    for (const auto& vertex : model->InRegions().vertices) {
        low = Min(low, vertex.position);
        high = Max(high, vertex.position);
    }
    const Vec3 centre = (low + high) / 2;
    for (const Vec3 place : {Vec3{centre.x, high.y, centre.z}, centre, Vec3{low.x, centre.y, centre.z},
                             Vec3{high.x, centre.y, centre.z}}) {
        points.push_back(SceneObject::Create(std::to_string(points.size()), &Object()));
        points.back()->SetLocalPosition(place);
    }
}

void DetachedPart::ClearMesh() { Get<Solids>()->SetModel(nullptr); }

void DetachedPart::OnDisable() {
    if (_isForceRemoveMesh) ClearMesh();
}

void DetachedPart::OnFrame() {
    const float left = countdown.Advance();
    if (countdown.isDespawning()) SetDissolve(left);
    if (left > 0) return;
    const auto stump = std::exchange(bonePart, nullptr);
    if (stump) stump->ForceDissolve();
    if (isUsedOnce)
        Object().Destroy();
    else
        ObjectPoolManager::Instance()->Add(Name(), Object());
}

void DetachedPart::SetDissolve(float value) {
    if (bonePart) bonePart->SetDissolve(value);
    Get<Solids>()->OwnMaterial().Set("_DissolveThreshold", 1 - value);
}

void DetachedPart::OnContactEnter(const engine::Contact& contact) {
    constexpr float bloodGroundDelayTime = 0.25f;  // seconds between two stains of one piece
    constexpr float bloodGroundSpacing = 0.3f;     // metres between them
    if (contact.other.Object().Layer() != engine::Index(DLayer::Ground) ||
        engine::Time::Now() - lastEffectTime < bloodGroundDelayTime ||
        Distance(Position(), lastEffectPosition) < bloodGroundSpacing)
        return;
    ZombieEffect::instance()->SpawnBloodGroundNoRaycast(contact.point, contact.normal, /*green=*/false);
    lastEffectTime = engine::Time::Now();
    lastEffectPosition = contact.point;
}

void DetachedPartBeHit::Init(SceneObject& physicTransform, int layer) {
    physicTransform.SetLayer(layer);
    if (&physicTransform == &Object()) return;
    _physicTransform = physicTransform;
    _cachePosition = physicTransform.LocalPosition();
    _cacheEulerAngles = physicTransform.LocalAngles();
}

void DetachedPartBeHit::OnDisable() {
    if (!_physicTransform) return;
    _physicTransform->SetLocalPosition(_cachePosition);
    _physicTransform->SetLocalAngles(_cacheEulerAngles);
}

}  // namespace Orvale
