#include "engine/render/moving_pass.h"

#include <algorithm>
#include <cstddef>

#include "engine/render/gl.h"

namespace engine {
namespace {

constexpr std::size_t kAtOnce = 64;  // the length of `things` in SolidData.glsl
constexpr float kShadowReach = 18;   // farther ones can't be made out

// By how many pixels the things of a model are apart.
using Batches = std::map<std::pair<const Model*, Model::Detail>, std::vector<int>>;

}  // namespace

MovingPass::MovingPass() : program("Solid"), shadow("Shadow") {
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
    used.Set("toScreen", view.ToScreen());
    gl::BindTexture(GL_TEXTURE_BUFFER, texture);
    gl::TexBuffer(GL_TEXTURE_BUFFER, GL_RGBA32F, buffer);
}

void MovingPass::Draw(const MovingSolids& solids, const View& view, LayerMask layers, const Air& air,
                      const std::vector<PointLight>& lights) {
    const Matrix toScreen = view.ToScreen();
    const float pixels = view.PixelsPerMetre();
    Batches batches;
    for (const MovingSolids::Thing& thing : solids.Things()) {
        if (!layers.Contains(thing.layer) || !IsInView(toScreen, thing.centre, thing.radius)) continue;
        // Rounded edges are three hundredths of a metre wide, the smallest parts not much more.
        const float distance = std::max(0.01f, Distance(thing.centre, view.eye));
        const Model::Detail detail = pixels * 0.03f / distance > 3      ? Model::Detail::Near
                                     : pixels * 0.03f / distance > 1.3f ? Model::Detail::Middle
                                                                        : Model::Detail::Far;
        batches[{thing.model.Get(), detail}].push_back(thing.firstRow);
    }
    if (batches.empty()) return;
    Bind(program, view);
    SetAir(program, air, view);
    SetLights(program, "lampAt", "lamp", "lamps", lights, 12);
    program.Set("keyFrom", air.keyFrom.Normalized());
    program.Set("key", air.key.Linear());
    program.Set("fillFrom", air.fillFrom.Normalized());
    program.Set("fill", air.fill.Linear());
    program.Set("above", air.above.Linear());
    program.Set("below", air.below.Linear());
    program.Set("rim", air.rim.Linear());
    for (const auto& [kind, rows] : batches) DrawAll(program, *kind.first, kind.second, rows);
}

void MovingPass::DrawShadows(const MovingSolids& solids, const View& view, LayerMask layers, const Air& air) {
    Batches batches;
    for (const MovingSolids::Thing& thing : solids.Things())
        if (thing.castsShadow && layers.Contains(thing.layer) &&
            Distance(thing.centre, view.eye) < kShadowReach)
            batches[{thing.model.Get(), Model::Detail::Far}].push_back(thing.firstRow);
    if (batches.empty()) return;
    Bind(shadow, view);
    shadow.Set("keyFrom", air.keyFrom.Normalized());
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
