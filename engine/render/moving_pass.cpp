#include "engine/render/moving_pass.h"

#include <algorithm>
#include <cstddef>

#include "engine/render/gl.h"

namespace engine {
namespace {

constexpr std::size_t kAtOnce = 64;  // the length of `things` in SolidData.glsl
constexpr float kShadowReach = 18;   // farther ones can't be made out

// First rows of the things that look alike.
using Batches = std::map<std::pair<const Model*, Model::Detail>, std::vector<int>>;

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
    const auto& rows = solids.Rows();
    gl::BindBuffer(GL_TEXTURE_BUFFER, buffer);
    gl::BufferData(GL_TEXTURE_BUFFER, static_cast<GLsizeiptr>(rows.size() * sizeof(Vec4)), rows.data(),
                   GL_STREAM_DRAW);
}

void MovingPass::Bind(Program& used, const View& view) {
    used.Use();
    used.Set("toScreen", view.ToViewport());
    gl::BindTexture(GL_TEXTURE_BUFFER, texture);
    gl::TexBuffer(GL_TEXTURE_BUFFER, GL_RGBA32F, buffer);
}

void MovingPass::SetLight(Program& used, const Shot& shot) {
    const Air& air = shot.air;
    Bind(used, shot.view);
    SetAir(used, shot);
    SetFlashes(used, shot);
    used.Set("keyFrom", air.keyFrom.Normalized());
    used.Set("key", air.key.Linear());
    used.Set("fillFrom", air.fillFrom.Normalized());
    used.Set("fill", air.fill.Linear());
    used.Set("above", air.above.Linear());
    used.Set("below", air.below.Linear());
    used.Set("rim", air.rim.Linear());
}

void MovingPass::Draw(const Shot& shot) {
    const View& view = shot.view;
    const Matrix toScreen = view.ToScreen();
    const float pixels = view.PixelsPerMetre();
    Batches whole, dissolved;
    for (const MovingSolids::Thing& thing : shot.moving.Things()) {
        if (!IsInView(toScreen, thing.centre, thing.radius)) continue;
        // Rounded edges are three hundredths of a metre wide, the smallest parts not much more.
        const float width = pixels * 0.03f / std::max(0.01f, Distance(thing.centre, view.eye));
        const Model::Detail detail = width > 3      ? Model::Detail::Near
                                     : width > 1.3f ? Model::Detail::Middle
                                                    : Model::Detail::Far;
        (thing.isDissolving ? dissolved : whole)[{thing.model.Get(), detail}].push_back(thing.firstRow);
    }
    if (!whole.empty()) SetLight(program, shot);
    for (const auto& [kind, rows] : whole) DrawAll(program, *kind.first, kind.second, rows);
    if (!dissolved.empty()) SetLight(dissolving, shot);
    for (const auto& [kind, rows] : dissolved) DrawAll(dissolving, *kind.first, kind.second, rows);
}

void MovingPass::DrawShadows(const Shot& shot) {
    Batches batches;
    for (const MovingSolids::Thing& thing : shot.moving.Things())
        if (thing.castsShadow && !thing.isDissolving && Distance(thing.centre, shot.view.eye) < kShadowReach)
            batches[{thing.model.Get(), Model::Detail::Far}].push_back(thing.firstRow);
    if (batches.empty()) return;
    Bind(shadow, shot.view);
    shadow.Set("keyFrom", shot.air.keyFrom.Normalized());
    gl::Enable(GL_STENCIL_TEST);
    gl::StencilFunc(GL_EQUAL, 0, 255);
    gl::StencilOp(GL_KEEP, GL_KEEP, GL_INCR);
    for (const auto& [kind, rows] : batches) DrawAll(shadow, *kind.first, kind.second, rows);
    gl::Disable(GL_STENCIL_TEST);
}

void MovingPass::DrawAll(Program& used, const Model& model, Model::Detail detail,
                         const std::vector<int>& rows) {
    Shapes& known = shapes[model.Id()];
    known.model = const_cast<Model*>(&model);
    const auto index = static_cast<std::size_t>(detail);
    if (!known.byDetail[index]) {
        const Mesh& mesh = model.At(detail);
        using Vertex = Mesh::Vertex;
        known.byDetail[index] = std::make_unique<Geometry>(
            sizeof(Vertex), std::initializer_list<Geometry::Attribute>{
                                {Geometry::Kind::Float, 3, offsetof(Vertex, position)},
                                {Geometry::Kind::Byte, 3, offsetof(Vertex, normal)},
                                {Geometry::Kind::Integer, 1, offsetof(Vertex, bone)},
                                {Geometry::Kind::UnsignedByte, 4, offsetof(Vertex, colour)}});
        known.byDetail[index]->SetCorners(std::span(mesh.vertices));
        known.byDetail[index]->SetTriangles(mesh.triangles);
        known.corners[index] = mesh.triangles.size();
    }
    for (std::size_t first = 0; first < rows.size(); first += kAtOnce) {
        const std::size_t count = std::min(kAtOnce, rows.size() - first);
        used.Set("things", rows.data() + first, static_cast<int>(count));
        known.byDetail[index]->DrawTriangles(0, known.corners[index], count);
    }
}

}  // namespace engine
