#include "engine/render/moving_pass.h"

#include <algorithm>
#include <cstddef>

#include "engine/render/gl.h"

namespace engine {
namespace {

constexpr std::size_t kAtOnce = 64;   // things in one draw call; the length of `things` in SolidData.glsl
constexpr int kForgottenAfter = 120;  // pictures without a model, after which its triangles are deleted
constexpr float kShadowReach = 18;    // metres from the eye; nobody would see shadows that are farther away

// Things with the same model and detail are drawn together. The lists hold their
// MovingSolids::Thing::firstRow.
using Batches = std::map<std::pair<const Model*, Model::Detail>, std::vector<int>>;

// Rounded edges and the smallest parts are about three centimetres wide. They are left out where they would
// cover only a few pixels.
Model::Detail DetailOf(const MovingSolids::Thing& thing, const CameraView& view) {
    constexpr float kWidthOfEdge = 0.03f;                       // metres
    constexpr float kLeastForEdges = 3, kLeastForParts = 1.3f;  // pixels
    const float width = view.PixelsPerMetre() * kWidthOfEdge * thing.scale /
                        std::max(0.01f, Distance(thing.centre, view.eye));
    if (width > kLeastForEdges) return Model::Detail::Near;
    return width > kLeastForParts ? Model::Detail::Middle : Model::Detail::Far;
}

// SolidPixel.glsl gets two rows of four numbers for each hole.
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
    // The game makes models of its own, such as cut figures, which have no path and are soon gone. Their
    // triangles are deleted when no picture has shown them for a while.
    for (auto& [id, ofModel] : shapes)
        if (ofModel.model->Path().empty()) ++ofModel.unusedFor;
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
    if (isInFront) used.Set("toScreen", shot.view.ToFront());  // replaces the matrix that Bind has set
    used.Set("pixel", 1 / shot.view.PixelsPerMetre());  // a pixel's width in metres, a metre from the eye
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
    // Things that dissolve or have holes need another shader. As this shader gets the holes only once for
    // everything that it draws at a time, there are batches for each set of holes.
    Batches whole;
    std::vector<std::pair<const HoleMask*, Batches>> broken;
    const auto brokenLike = [&](const HoleMask& holes) -> Batches& {
        const auto entry =
            std::ranges::find_if(broken, [&](const auto& each) { return *each.first == holes; });
        return entry == broken.end() ? broken.emplace_back(&holes, Batches()).second : entry->second;
    };
    for (const MovingSolids::Thing& thing : shot.moving.Things()) {
        const Which kind = thing.isSeenThrough ? Which::SeenThrough
                           : thing.isInFront   ? Which::InFront
                                               : Which::Solid;
        if (kind != which || !IsInView(toScreen, thing.centre, thing.radius)) continue;
        const Model::Detail detail = DetailOf(thing, shot.view);
        const bool isBroken = thing.isDissolving || !thing.holes.empty();
        if (which != Which::SeenThrough) {
            Batches& batches = isBroken ? brokenLike(thing.holes) : whole;
            batches[{thing.model.Get(), detail}].push_back(thing.firstRow);
            continue;
        }
        // Transparent things are drawn one by one, from the farthest to the nearest. Only the surface that
        // is nearest to the eye may show, not the far side behind it. So the thing is drawn twice. The first
        // time only sets the depth of this surface, and the second time shows only what has this depth.
        Program& used = isBroken ? dissolving : program;
        SetLight(used, shot, thing.isInFront);
        if (isBroken) SetHoles(used, thing.holes);
        gl::BlendFunc(GL_ZERO, GL_ONE);  // leaves the colours of the picture as they are
        DrawAll(used, *thing.model, detail, {thing.firstRow});
        gl::BlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        DrawAll(used, *thing.model, detail, {thing.firstRow});
    }
    if (!whole.empty()) SetLight(program, shot, which == Which::InFront);
    // `look` is a model and its detail.
    for (const auto& [look, firstRows] : whole) DrawAll(program, *look.first, look.second, firstRows);
    if (!broken.empty()) SetLight(dissolving, shot, which == Which::InFront);
    for (const auto& [holes, batches] : broken) {
        SetHoles(dissolving, *holes);
        for (const auto& [look, firstRows] : batches)
            DrawAll(dissolving, *look.first, look.second, firstRows);
    }
}

void MovingPass::DrawShadows(const CameraShot& shot) {
    // Each pixel gets only the first shadow that reaches it. So the pale shadows of dissolving things come
    // last. Else they would replace the dark shadows of others.
    Batches whole, fading;
    for (const MovingSolids::Thing& thing : shot.moving.Things()) {
        const bool isNear = Distance(thing.centre, shot.view.eye) < kShadowReach;
        if (!thing.castsShadow || !isNear) continue;
        Batches& batches = thing.isDissolving ? fading : whole;
        batches[{thing.model.Get(), Model::Detail::Far}].push_back(thing.firstRow);
    }
    if (whole.empty() && fading.empty()) return;
    Bind(shadow, shot.view);
    shadow.Set("keyFrom", shot.air.keyFrom.Normalized());
    // The stencil counts the shadows of each pixel, and lets only pixels without a shadow through.
    constexpr unsigned kAllBits = 255;
    gl::Enable(GL_STENCIL_TEST);
    gl::StencilFunc(GL_EQUAL, 0, kAllBits);
    gl::StencilOp(GL_KEEP, GL_KEEP, GL_INCR);
    for (const Batches* batches : {&whole, &fading})
        for (const auto& [look, firstRows] : *batches) DrawAll(shadow, *look.first, look.second, firstRows);
    gl::Disable(GL_STENCIL_TEST);
}

void MovingPass::DrawAll(Program& used, const Model& model, Model::Detail detail,
                         const std::vector<int>& firstRows) {
    Shapes& ofModel = shapes[model.Id()];
    // The model is only kept alive and read, never changed.
    ofModel.model = const_cast<Model*>(&model);
    ofModel.unusedFor = 0;
    if (ofModel.version != model.Version()) {
        ofModel.version = model.Version();
        for (auto& geometry : ofModel.byDetail) geometry.reset();
    }
    const auto index = static_cast<std::size_t>(detail);
    std::unique_ptr<Geometry>& geometry = ofModel.byDetail[index];
    if (!geometry) {
        const Mesh& mesh = model.At(detail);
        using Vertex = Mesh::Vertex;
        // The order is that of the locations in SolidData.glsl. The four bytes from `colour` on include
        // `glow`.
        geometry = std::make_unique<Geometry>(
            sizeof(Vertex), std::initializer_list<Geometry::Attribute>{
                                {Geometry::Kind::Float, 3, offsetof(Vertex, position)},
                                {Geometry::Kind::Byte, 3, offsetof(Vertex, normal)},
                                {Geometry::Kind::Integer, 1, offsetof(Vertex, bone)},
                                {Geometry::Kind::UnsignedByte, 4, offsetof(Vertex, colour)},
                                {Geometry::Kind::Integer, 1, offsetof(Vertex, named)},
                                {Geometry::Kind::UnsignedByte, 1, offsetof(Vertex, wound)}});
        geometry->SetCorners(std::span(mesh.vertices));
        geometry->SetTriangles(mesh.triangles);
        ofModel.corners[index] = mesh.triangles.size();
    }
    // The row with the first of a thing's colours, counted from the thing's first row. Each bone has three
    // rows.
    used.Set("palette", MovingSolids::kRowsBeforeBones + 3 * static_cast<int>(model.Bones().size()));
    for (std::size_t first = 0; first < firstRows.size(); first += kAtOnce) {
        const std::size_t count = std::min(kAtOnce, firstRows.size() - first);
        used.Set("things", firstRows.data() + first, static_cast<int>(count));
        geometry->DrawTriangles(/*first=*/0, ofModel.corners[index], count);
    }
}

}  // namespace engine
