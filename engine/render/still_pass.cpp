#include "engine/render/still_pass.h"

#include <algorithm>
#include <cstddef>

#include "engine/render/display.h"
#include "engine/render/gl.h"

namespace engine {

using Corner = StillSolids::Corner;

StillPass::StillPass()
    : program("Still"),
      geometry(sizeof(Corner), {{Geometry::Kind::Float, 3, offsetof(Corner, place)},
                                {Geometry::Kind::UnsignedShort, 4, offsetof(Corner, light)},
                                {Geometry::Kind::UnsignedByte, 4, offsetof(Corner, colour)}}) {}

void StillPass::Choose(const StillSolids& solids, const CameraView& view, LayerMask layers) {
    const Matrix toScreen = view.ToScreen();
    const Vec3 eye = view.eye;
    // Distances in metres. Round edges are about three centimetres wide, and are drawn as long as they cover
    // two pixels. Small parts are drawn up to about twice that distance.
    const float nearUntil = view.PixelsPerMetre() * 0.015f, middleUntil = 2.2f * nearUntil;
    std::vector<std::uint32_t> seen;
    const auto& groups = solids.Groups();
    int thing = -1;       // the thing of the last group; -1 before the first
    unsigned detail = 0;  // the detail at which the thing is drawn; 0 if it isn't seen at all
    for (std::uint32_t i = 0; i < groups.size(); ++i) {
        const StillSolids::Group& group = groups[i];
        if (group.thing != thing) {
            thing = group.thing;
            const float distance = solids.DistanceTo(thing, eye);
            detail = !solids.IsSeen(thing, toScreen, layers) ? 0
                     : distance < nearUntil                  ? StillSolids::kNear
                     : distance < middleUntil                ? StillSolids::kMiddle
                                                             : StillSolids::kFar;
        }
        if (!(group.details & detail)) continue;
        if (group.side != StillSolids::Group::kNoSide) {
            const int axis = group.side / 2;
            const bool facesUpperEnd = group.side % 2;
            const bool isSeenFromBehind =
                facesUpperEnd ? eye[axis] < group.low[axis] : eye[axis] > group.high[axis];
            if (isSeenFromBehind) continue;
        }
        if (IsInView(toScreen, group.low, group.high)) seen.push_back(i);
    }
    if (seen == chosen) return;
    chosen = std::move(seen);
    order.clear();
    const auto& triangles = solids.Triangles();
    for (const std::uint32_t i : chosen)
        order.insert(order.end(), triangles.begin() + groups[i].begin, triangles.begin() + groups[i].end);
    geometry.SetTriangles(order);
}

void StillPass::Draw(const CameraShot& shot) {
    StillSolids& solids = *shot.still;
    // Without a window, and on a stage, the first picture already has all its light.
    const bool mayTakeFrames = Display::IsOpen() && !shot.stage;
    solids.Update(shot.air, mayTakeFrames);
    const StillSolids::Range changed = solids.TakeChanged();
    const std::span<const Corner> corners = solids.Corners();
    const bool haveCornersMoved = corners.size() != cornerCount || solids.TimesMoved() != timesMoved;
    if (haveCornersMoved) {
        cornerCount = corners.size();
        timesMoved = solids.TimesMoved();
        geometry.SetCorners(corners);
        chosen.clear();
        order.clear();
    } else if (changed.begin < changed.end) {
        geometry.SetCorners(corners.subspan(changed.begin, changed.end - changed.begin), changed.begin);
    }
    Choose(solids, shot.view, shot.layers);
    if (order.empty()) return;
    program.Use();
    program.Set("toScreen", shot.view.ToViewport());
    SetAir(program, shot);
    // For still solids the veil has its full amount at any distance, so it is full from 0 metres on. If the
    // veil spared near places here, a large surface with one corner near the eye would be bright around this
    // corner, because the shader calculates the veil only at corners.
    SetVeil(program, {.begins = -1, .isFull = 0, .amount = shot.veil.amount});
    SetFlashes(program, shot.flashes);
    geometry.DrawTriangles(/*first=*/0, order.size());
}

void SetVeil(Program& program, const Veil& veil) {
    program.Set("veilAround", veil.around);
    program.Set("veilColour", Vec3{Veil::kColour.r, Veil::kColour.g, Veil::kColour.b});
    program.Set("veil", Vec3{veil.amount, veil.begins, 1 / std::max(veil.isFull - veil.begins, 0.01f)});
}

void SetAir(Program& program, const CameraShot& shot) {
    const Air& air = shot.air;
    SetVeil(program, shot.veil);
    program.Set("eye", shot.view.eye);
    program.Set("fog", air.fog.Linear());
    program.Set("fogAtMoon", air.fogAtMoon.Linear());
    program.Set("moon", air.moon.Normalized());
    const bool hasEvenFog = air.hasFog && air.fogEnd != 0;  // fog that grows evenly from its start to its end
    const float depth = hasEvenFog ? std::max(air.fogEnd - air.fogStart, 0.01f) : 0;
    program.Set("fogAmount", Vec4{air.hasFog ? air.fogDensity : 0, air.fogThinning, air.fogStart, depth});
    // Factors for red, green and blue, and a constant, from which the shader calculates alpha. In the picture
    // for the screen, alpha is the brightness by which Finish.glsl finds edges. In other pictures solids are
    // opaque.
    constexpr Vec4 kOpaque{0, 0, 0, 1}, kBrightness{0.4f, 0.6f, -0.35f, 0.3f};
    program.Set("toAlpha", shot.target ? kOpaque : kBrightness);
}

void SetFlashes(Program& program, std::span<const PointLight> flashes) {
    constexpr std::size_t kMost = 8;  // the length of `flash` in the shaders
    std::vector<Vec4> places;
    std::vector<Vec3> lights;
    for (const PointLight& flash : flashes.first(std::min(kMost, flashes.size()))) {
        places.push_back({flash.position.x, flash.position.y, flash.position.z, flash.Falloff()});
        lights.push_back(flash.light);
    }
    program.Set("flashes", static_cast<int>(places.size()));
    if (places.empty()) return;
    program.Set("flashAt", places.data(), static_cast<int>(places.size()));
    program.Set("flash", lights.data(), static_cast<int>(lights.size()));
}

}  // namespace engine
