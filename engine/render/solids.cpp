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

constexpr std::string_view kOpenedRadius = "_XrayRadius";

// The holes that a material cuts into a thing, in places of the world. A material can cut out a ball,
// everything outside a ball, or everything above a part of the thing's height.
HoleMask CutsOf(const Material& material, const Model& model, const SceneObject& object) {
    constexpr int kInWorld = -1;  // instead of a bone
    HoleMask cuts;
    const auto place = [&](std::string_view name) {
        const Vec4 at = material.Vector(name);
        return Vec3{at.x, at.y, at.z};
    };
    const float openedRadius = material.Number(kOpenedRadius);
    if (openedRadius > 0)
        cuts.push_back({.bone = kInWorld, .point = place("_XrayPos"), .radius = openedRadius});
    if (material.Has("_StartPoint")) {
        const float keptRadius = std::max(material.Number("_Radius"), 1e-4f);
        // A radius below 0 cuts away everything outside the ball.
        cuts.push_back({.bone = kInWorld, .point = place("_StartPoint"), .radius = -keptRadius});
    }
    const float filled = material.Filled();
    if (filled < 1) {
        constexpr float kBeyondModel = 100;  // metres
        float low = kInfinity, high = -kInfinity;
        for (const Mesh::Vertex& vertex : model.At(Model::Detail::Far).vertices) {
            low = std::min(low, vertex.position.y);
            high = std::max(high, vertex.position.y);
        }
        const float height = Lerp(low - 0.001f, high, filled);  // at 0 the lowest points are cut away too
        // A shaft that goes up from this height, and is wider than any model.
        cuts.push_back({.bone = kInWorld,
                        .point = object.ToWorld({0, height, 0}),
                        .way = object.Up() * kBeyondModel,
                        .radius = kBeyondModel});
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
    places.resize(model->Bones().size(), kHidden);  // SetBones may have given fewer
    return places;
}

Mesh Solids::Posed() {
    const std::vector<Matrix> places = Places();
    Mesh mesh = model->InRegions();
    for (std::uint32_t corner = 0; corner < mesh.vertices.size(); ++corner) {
        Mesh::Vertex& vertex = mesh.vertices[corner];
        const Matrix& place = places[vertex.bone];
        const bool isHidden = place.m[15] == 0;
        // All corners of a hidden bone lie at one place, so nothing of it can be seen.
        vertex.position = isHidden ? Position() : place.Point(vertex.position);
        mesh.SetNormal(corner, place.Direction(mesh.Normal(corner)));
    }
    return mesh;
}

// Adds the light that a material emits. This light makes dark and bright parts brighter by the same amount,
// and doesn't depend on lamps.
static Wash Emitting(Wash wash, const Colour& emission) {
    const Vec3 light{emission.r, emission.g, emission.b};
    return {wash.dark + light, wash.bright + light, wash.amount,
            Clamp01(std::max({wash.glow, light.x, light.y, light.z}))};
}

// The figure that wears or holds this thing, or the thing itself.
Solids& Solids::Wearer() {
    Solids* wearer = this;
    for (const SceneObject* above = Object().Parent(); above; above = above->Parent())
        if (const auto solids = above->Get<Solids>()) wearer = solids.Get();
    return *wearer;
}

// The place below the middle of the bones, at the height of the lowest bone. The object's own place doesn't
// do, because only the bones move when a figure falls or is thrown.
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
        // A thing that has a stage number but no Stage above it stands on the turntable of a ModelView, which
        // is at height 0.
        const auto stage = Object().GetAbove<class Stage>();
        return Vec3{Position().x, stage ? stage->Position().y : 0, Position().z};
    }
    if (!heightBelow) return Position();
    constexpr float kNear = 0.2f, kStep = 0.3f;  // metres
    Vec3 under = LowestPlace();
    // The ground is looked for from a little above the feet. The lowest bone of an enemy who climbs out of
    // the ground is below it, so the height of his object counts too.
    under.y = std::max(under.y, Position().y) + kStep;
    const bool hasMoved = !(Distance(under, ground.below) < kNear);
    if (hasMoved) ground = {under, heightBelow(under)};
    if (!ground.height) return {};
    return Vec3{under.x, *ground.height, under.z};
}

void Solids::Draw(CameraShot& shot) {
    if (still || !model) return;
    const std::vector<Matrix> places = Places();
    const Colour flash = Flash();
    HoleMask holes = SharedMaterial() ? CutsOf(*SharedMaterial(), *model, Object()) : HoleMask();
    // Adds the hole through which the player sees the enemy at whom he aims.
    FreeMiddle::Current().Open(shot, Object(), *model, places, holes);
    if (throughMask) holes.insert(holes.end(), throughMask->begin(), throughMask->end());
    const std::optional<Vec3> foot = castsShadow && !IsInFront() ? Wearer().Foot() : std::nullopt;
    // Where the material opens the thing, a transparent blue copy still shows its form. The copy appears
    // while the opening grows.
    const float openedRadius = SharedMaterial() ? SharedMaterial()->Number(kOpenedRadius) : 0;
    if (openedRadius > 0) {
        constexpr float kMostAlpha = 0.4f, kShare = 1, kGlow = 0.6f;
        shot.moving.Add(model, places, shot.lamps,
                        {.tint = Colour::White().WithAlpha(std::min(openedRadius, kMostAlpha)),
                         .wash = Wash().Under(Colour::Hex(0x101C60), Colour::Hex(0x3D8BFF), kShare, kGlow)});
    }
    const Wash flashing = wash.Under(flash, flash, flash.a, /*otherGlow=*/1);  // the flash covers the wash
    shot.moving.Add(model, places, shot.lamps,
                    {.tint = Tint(),
                     .wash = Emitting(flashing, Emission()),
                     .dissolved = Dissolved(),
                     .castsShadow = foot.has_value(),
                     .isInFront = IsInFront(),
                     .material = SharedMaterial().Get(),
                     .holes = &holes,
                     .foot = foot});
    if (!foot) return;
    // Hardly any light reaches the ground right below a thing, so there is a dark spot. The spot fades over
    // kHigh metres when the thing rises above kOnGround.
    constexpr float kHigh = 1.5f, kOnGround = 0.15f, kAboveGround = 0.02f;  // metres
    const Vec3 under = LowestPlace();
    const float rise = Clamp01((under.y - foot->y - kOnGround) / kHigh);
    const bool isFigure = bones.size() > 1;
    const float radius = isFigure ? 0.45f * Object().Scale().x : model->Reach() * 0.7f;
    const float alpha = 0.62f * (1 - rise) * (1 - Clamp01(Dissolved()));
    shot.ground.OnGround(shot.view, {under.x, foot->y + kAboveGround, under.z}, {radius, radius * 0.8f},
                         {0.04f, 0.02f, 0.1f, alpha}, EffectList::Blend::Paint);
}

void Solids::OnHide() {
    if (still) StillSolids::Current().Hide(Id());
}

void Solids::RemoveFromStreet() {
    if (still) StillSolids::Current().Remove(Id());
}

}  // namespace engine
