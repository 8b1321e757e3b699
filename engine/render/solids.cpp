#include "engine/render/solids.h"

#include "engine/core/per_run.h"
#include "engine/render/camera_shot.h"
#include "engine/render/free_middle.h"
#include "engine/render/shadow_ground.h"
#include "engine/render/stage.h"
#include "engine/render/still_solids.h"
#include "engine/scene/bones.h"

namespace engine {

DESCRIBE(Solids, model, skeleton, still, castsShadow)

namespace {

PerRun<ShadowGround> shadowGround;

// What a material cuts away, in the world: a ball, all but a ball, and all above a share of the height.
HoleMask CutsOf(const Material& material, const Model& model, const SceneObject& object) {
    HoleMask cuts;
    const auto place = [&](std::string_view name) {
        const Vec4 at = material.Vector(name);
        return Vec3{at.x, at.y, at.z};
    };
    if (const float radius = material.Number("_XrayRadius"); radius > 0)
        cuts.push_back({-1, place("_XrayPos"), {}, radius});
    if (material.Has("_StartPoint"))
        cuts.push_back({-1, place("_StartPoint"), {}, -std::max(material.Number("_Radius"), 1e-4f)});
    if (const float filled = material.Filled(); filled < 1) {
        float low = kInfinity, high = -kInfinity;
        for (const Mesh::Vertex& vertex : model.At(Model::Detail::Far).vertices)
            low = std::min(low, vertex.position.y), high = std::max(high, vertex.position.y);
        cuts.push_back(
            {-1, object.ToWorld({0, Lerp(low - 0.001f, high, filled), 0}), object.Up() * 100, 100});
    }
    return cuts;
}

}  // namespace

ShadowGround& ShadowGround::Current() { return *shadowGround; }

void Solids::SetModel(Ref<Model> next) {
    RemoveFromStreet();
    model = std::move(next);
    bones.clear();
}

void Solids::SetSkeleton(Ref<SceneObject> next) {
    skeleton = std::move(next);
    bones.clear();
}

const std::vector<Ref<SceneObject>>& Solids::Bones() {
    if (!bones.empty() || !model) return bones;
    for (const std::string& name : model->Bones()) {
        SceneObject* bone = name.empty() ? nullptr : FindBone(Skeleton(), name);
        bones.push_back(bone ? *bone : Object());
    }
    return bones;
}

void Solids::Prepare(CameraShot& shot) {
    if (still && model) shot.still->Show(Id(), *model, Object().ToWorldMatrix(), Object().Layer());
}

std::vector<Matrix> Solids::Places() {
    constexpr Matrix kHidden{{}};
    std::vector<Matrix> places;
    places.reserve(model->Bones().size());
    for (const Ref<SceneObject>& bone : Bones())
        places.push_back(bone && bone->IsActive() ? bone->ToWorldMatrix() : kHidden);
    places.resize(model->Bones().size(), kHidden);
    return places;
}

Mesh Solids::Posed() {
    const std::vector<Matrix> places = Places();
    Mesh mesh = model->InRegions();
    for (std::uint32_t corner = 0; corner < mesh.vertices.size(); ++corner) {
        Mesh::Vertex& vertex = mesh.vertices[corner];
        const Matrix& place = places[vertex.bone];
        vertex.position = place.m[15] == 0 ? Position() : place.Point(vertex.position);
        mesh.SetNormal(corner, place.Direction(mesh.Normal(corner)));
    }
    return mesh;
}

// Both ends of the wash rise by the light, which the lamps then no longer dim.
static Wash Emitting(Wash wash, const Colour& emission) {
    const Vec3 light{emission.r, emission.g, emission.b};
    return {wash.dark + light, wash.bright + light, wash.amount,
            Clamp01(std::max({wash.glow, light.x, light.y, light.z}))};
}

// Whoever wears or holds it.
Solids& Solids::Wearer() {
    Solids* wearer = this;
    for (const SceneObject* above = Object().Parent(); above; above = above->Parent())
        if (const auto solids = above->Get<Solids>()) wearer = solids.Get();
    return *wearer;
}

// Below the middle of its bones, as high as the lowest: a figure falls and flies without its own object.
Vec3 Solids::LowestPlace() {
    Vec3 sum;
    float lowest = kInfinity;
    for (const Ref<SceneObject>& bone : Bones()) {
        const Vec3 place = bone && bone->IsActive() ? bone->Position() : Position();
        sum += place;
        lowest = std::min(lowest, place.y);
    }
    if (bones.empty()) return Position();
    sum = sum / static_cast<float>(bones.size());
    return {sum.x, lowest, sum.z};
}

std::optional<Vec3> Solids::Foot() {
    const auto& heightBelow = ShadowGround::Current().heightBelow;
    if (Stage()) {
        // Without a Stage above it, it stands on the turntable of a ModelView, which is at height 0.
        const auto own = Object().GetAbove<class Stage>();
        return Vec3{Position().x, own ? own->Position().y : 0, Position().z};
    }
    if (!heightBelow) return Position();
    constexpr float kNear = 0.2f, kStep = 0.3f;
    Vec3 under = LowestPlace();
    under.y = std::max(under.y, Position().y) + kStep;  // who climbs out of the ground stands on it
    if (!(Distance(under, ground.below) < kNear)) ground = {under, heightBelow(under)};
    if (!ground.height) return {};
    return Vec3{under.x, *ground.height, under.z};
}

void Solids::Draw(CameraShot& shot) {
    if (still || !model) return;
    const std::vector<Matrix> places = Places();
    const Colour flash = Flash();
    HoleMask holes = SharedMaterial() ? CutsOf(*SharedMaterial(), *model, Object()) : HoleMask();
    FreeMiddle::Current().Open(shot, Object(), *model, places, holes);
    if (throughMask) holes.insert(holes.end(), throughMask->begin(), throughMask->end());
    const std::optional<Vec3> foot = castsShadow && !IsInFront() ? Wearer().Foot() : std::nullopt;
    // What is opened keeps a ghost of its outline.
    if (const float opened = SharedMaterial() ? SharedMaterial()->Number("_XrayRadius") : 0; opened > 0)
        shot.moving.Add(model, places, shot.lamps,
                        {Colour::White().WithAlpha(std::min(opened, 0.4f)),
                         Wash().Under(Colour::Hex(0x101C60), Colour::Hex(0x3D8BFF), 1, 0.6f)});
    shot.moving.Add(model, places, shot.lamps,
                    {Tint(), Emitting(wash.Under(flash, flash, flash.a, 1), Emission()), Dissolved(),
                     foot.has_value(), IsInFront(), SharedMaterial().Get(), &holes, foot});
    if (!foot) return;
    // Where it touches the ground hardly any light comes, and the less the nearer it is.
    constexpr float kHigh = 1.5f;
    const Vec3 under = LowestPlace();
    const float rise = Clamp01((under.y - foot->y - 0.15f) / kHigh);
    const float reach = bones.size() > 1 ? 0.45f * Object().Scale().x : model->Reach() * 0.7f;
    shot.ground.OnGround(shot.view, {under.x, foot->y + 0.02f, under.z}, {reach, reach * 0.8f},
                         {0.04f, 0.02f, 0.1f, 0.62f * (1 - rise) * (1 - Clamp01(Dissolved()))},
                         EffectList::Blend::Paint);
}

void Solids::OnHide() {
    if (still) StillSolids::Current().Hide(Id());
}

void Solids::RemoveFromStreet() {
    if (still) StillSolids::Current().Remove(Id());
}

}  // namespace engine
