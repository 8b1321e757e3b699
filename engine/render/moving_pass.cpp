#include "engine/render/moving_pass.h"

#include <algorithm>
#include <cstddef>

#include "engine/render/gl.h"

namespace engine {
namespace {

constexpr std::size_t kAtOnce = 64;   // the length of `things` in SolidData.glsl
constexpr int kForgottenAfter = 120;  // pictures
constexpr float kShadowReach = 18;    // farther ones can't be made out

// First rows of the things that look alike.
using Batches = std::map<std::pair<const Model*, Model::Detail>, std::vector<int>>;

// Rounded edges are three hundredths of a metre wide, the smallest parts not much more.
Model::Detail DetailOf(const MovingSolids::Thing& thing, const CameraView& view) {
    const float width =
        view.PixelsPerMetre() * 0.03f * thing.scale / std::max(0.01f, Distance(thing.centre, view.eye));
    return width > 3 ? Model::Detail::Near : width > 1.3f ? Model::Detail::Middle : Model::Detail::Far;
}

void SetHoles(Program& used, const HoleMask& holes) {
    Vec4 at[Hole::kMost];
    Vec4 ways[Hole::kMost];
    for (std::size_t i = 0; i < holes.size(); ++i) {
        at[i] = {holes[i].point.x, holes[i].point.y, holes[i].point.z, holes[i].radius};
        ways[i] = {holes[i].way.x, holes[i].way.y, holes[i].way.z, holes[i].flakesLeft};
    }
    used.Set("holes", static_cast<int>(holes.size()));
    used.Set("holeAt", at, Hole::kMost);
    used.Set("holeWay", ways, Hole::kMost);
}

}  // namespace

MovingPass::MovingPass() : program("Solid"), dissolving("Dissolving"), shadow("Shadow") {
    gl::GenBuffers(1, &buffer);
    gl::GenTextures(1, &texture);
}

MovingPass::~MovingPass() {
    gl::DeleteBuffers(1, &buffer);
    gl::DeleteTextures(1, &texture);
}

void MovingPass::Prepare(const MovingSolids& solids) {
    // Models that the game has made come and go.
    for (auto& [id, known] : shapes) known.unusedFor += known.model->Path().empty();
    std::erase_if(shapes, [](const auto& entry) { return entry.second.unusedFor > kForgottenAfter; });

    const auto& rows = solids.Rows();
    gl::BindBuffer(GL_TEXTURE_BUFFER, buffer);
    gl::BufferData(GL_TEXTURE_BUFFER, static_cast<GLsizeiptr>(rows.size() * sizeof(Vec4)), rows.data(),
                   GL_STREAM_DRAW);
}

void MovingPass::Bind(Program& used, const CameraView& view) {
    used.Use();
    used.Set("toScreen", view.ToViewport());
    gl::BindTexture(GL_TEXTURE_BUFFER, texture);
    gl::TexBuffer(GL_TEXTURE_BUFFER, GL_RGBA32F, buffer);
}

void MovingPass::SetLight(Program& used, const CameraShot& shot, bool isInFront) {
    const Air& air = shot.air;
    Bind(used, shot.view);
    SetAir(used, shot);
    SetFlashes(used, isInFront ? shot.front.flashes : shot.flashes);
    if (isInFront) used.Set("toScreen", shot.view.ToFront());
    used.Set("pixel", 1 / shot.view.PixelsPerMetre());
    used.Set("keyFrom", air.keyFrom.Normalized());
    used.Set("key", air.key.Linear());
    used.Set("fillFrom", (isInFront ? shot.front.fillFrom : air.fillFrom).Normalized());
    used.Set("fill", isInFront ? shot.front.fill : air.fill.Linear());
    used.Set("above", air.above.Linear());
    used.Set("below", air.below.Linear());
    used.Set("rim", air.rim.Linear());
}

void MovingPass::Draw(const CameraShot& shot, Which which) {
    const Matrix toScreen = shot.view.ToScreen();
    Batches whole;
    std::vector<std::pair<const HoleMask*, Batches>> broken;  // in each those with the same holes, or none
    const auto brokenLike = [&](const HoleMask& holes) -> Batches& {
        const auto known = std::ranges::find_if(broken, [&](const auto& one) { return *one.first == holes; });
        return known == broken.end() ? broken.emplace_back(&holes, Batches()).second : known->second;
    };
    for (const MovingSolids::Thing& thing : shot.moving.Things()) {
        const Which own = thing.isSeenThrough ? Which::SeenThrough
                          : thing.isInFront   ? Which::InFront
                                              : Which::Solid;
        if (own != which || !IsInView(toScreen, thing.centre, thing.radius)) continue;
        const Model::Detail detail = DetailOf(thing, shot.view);
        const bool isBroken = thing.isDissolving || !thing.holes.empty();
        if (which != Which::SeenThrough) {
            Batches& alike = isBroken ? brokenLike(thing.holes) : whole;
            alike[{thing.model.Get(), detail}].push_back(thing.firstRow);
            continue;
        }
        // They come from back to front. Each shows only its nearest surface, which the first pass finds.
        Program& used = isBroken ? dissolving : program;
        SetLight(used, shot, thing.isInFront);
        if (isBroken) SetHoles(used, thing.holes);
        gl::BlendFunc(GL_ZERO, GL_ONE);
        DrawAll(used, *thing.model, detail, {thing.firstRow});
        gl::BlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        DrawAll(used, *thing.model, detail, {thing.firstRow});
    }
    if (!whole.empty()) SetLight(program, shot, which == Which::InFront);
    for (const auto& [kind, rows] : whole) DrawAll(program, *kind.first, kind.second, rows);
    if (!broken.empty()) SetLight(dissolving, shot, which == Which::InFront);
    for (const auto& [holes, batches] : broken) {
        SetHoles(dissolving, *holes);
        for (const auto& [kind, rows] : batches) DrawAll(dissolving, *kind.first, kind.second, rows);
    }
}

void MovingPass::DrawShadows(const CameraShot& shot) {
    // What dissolves comes last, as it would take the darkness from the shadows of others.
    Batches whole, fading;
    for (const MovingSolids::Thing& thing : shot.moving.Things())
        if (thing.castsShadow && Distance(thing.centre, shot.view.eye) < kShadowReach)
            (thing.isDissolving ? fading : whole)[{thing.model.Get(), Model::Detail::Far}].push_back(
                thing.firstRow);
    if (whole.empty() && fading.empty()) return;
    Bind(shadow, shot.view);
    shadow.Set("keyFrom", shot.air.keyFrom.Normalized());
    gl::Enable(GL_STENCIL_TEST);
    gl::StencilFunc(GL_EQUAL, 0, 255);
    gl::StencilOp(GL_KEEP, GL_KEEP, GL_INCR);
    for (const Batches* batches : {&whole, &fading})
        for (const auto& [kind, rows] : *batches) DrawAll(shadow, *kind.first, kind.second, rows);
    gl::Disable(GL_STENCIL_TEST);
}

void MovingPass::DrawAll(Program& used, const Model& model, Model::Detail detail,
                         const std::vector<int>& rows) {
    Shapes& known = shapes[model.Id()];
    known.model = const_cast<Model*>(&model);
    known.unusedFor = 0;
    if (std::exchange(known.version, model.Version()) != model.Version())
        for (auto& geometry : known.byDetail) geometry.reset();
    const auto index = static_cast<std::size_t>(detail);
    if (!known.byDetail[index]) {
        const Mesh& mesh = model.At(detail);
        using Vertex = Mesh::Vertex;
        known.byDetail[index] = std::make_unique<Geometry>(
            sizeof(Vertex), std::initializer_list<Geometry::Attribute>{
                                {Geometry::Kind::Float, 3, offsetof(Vertex, position)},
                                {Geometry::Kind::Byte, 3, offsetof(Vertex, normal)},
                                {Geometry::Kind::Integer, 1, offsetof(Vertex, bone)},
                                {Geometry::Kind::UnsignedByte, 4, offsetof(Vertex, colour)},
                                {Geometry::Kind::Integer, 1, offsetof(Vertex, named)},
                                {Geometry::Kind::UnsignedByte, 1, offsetof(Vertex, wound)}});
        known.byDetail[index]->SetCorners(std::span(mesh.vertices));
        known.byDetail[index]->SetTriangles(mesh.triangles);
        known.corners[index] = mesh.triangles.size();
    }
    used.Set("palette", MovingSolids::kRowsBeforeBones + 3 * static_cast<int>(model.Bones().size()));
    for (std::size_t first = 0; first < rows.size(); first += kAtOnce) {
        const std::size_t count = std::min(kAtOnce, rows.size() - first);
        used.Set("things", rows.data() + first, static_cast<int>(count));
        known.byDetail[index]->DrawTriangles(0, known.corners[index], count);
    }
}

}  // namespace engine
