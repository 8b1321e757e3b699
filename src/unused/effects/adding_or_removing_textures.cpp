/*
 * Mixes two pictures pixel by pixel on the processor and makes a new picture of the result. Adding
 * and erasing share one routine and differ in the function that it applies to each pair of pixels.
 * A pixel is one 32-bit number with four parts of eight bits, which are worked on one by one.
 */
#include "unused/effects/adding_or_removing_textures.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/render/render_texture.h"

namespace Orvale {

DESCRIBE(AddingOrRemovingTextures, black, white)

namespace {

using Pixel = std::uint32_t;
constexpr int kParts[] = {0, 8, 16, 24};  // red, green, blue and alpha

Pixel PartOf(Pixel pixel, int part) { return pixel >> part & 255; }

// Each part stops at 255, as 200 + 100 would otherwise carry into the part above it.
Pixel Added(Pixel one, Pixel other) {
    Pixel sum = 0;
    for (const int part : kParts) sum |= std::min(PartOf(one, part) + PartOf(other, part), 255u) << part;
    return sum;
}

// The eraser's brightest colour part decides how much stays, and its alpha has no say. White
// leaves nothing and black leaves all; with a brightest part of 51, kept is 204 and a part of 200
// becomes 160.
Pixel Erased(Pixel one, Pixel eraser) {
    const Pixel kept = 255 - std::max({PartOf(eraser, 0), PartOf(eraser, 8), PartOf(eraser, 16)});
    Pixel rest = 0;
    for (const int part : kParts) rest |= (PartOf(one, part) * kept / 255) << part;
    return rest;
}

// Both pictures are read at the first one's size, so that their pixels pair up.
AddingOrRemovingTextures::Texture Mixed(const engine::Picture& one, const engine::Picture& other,
                                        Pixel (*mix)(Pixel, Pixel)) {
    const int width = engine::ToInt(one.Size().x), height = engine::ToInt(one.Size().y);
    auto pixels = engine::RenderTexture::PixelsOf(one, width, height);
    std::ranges::transform(pixels, engine::RenderTexture::PixelsOf(other, width, height), pixels.begin(),
                           mix);
    return engine::RenderTexture::Make(width, height, std::move(pixels));
}

}  // namespace

void AddingOrRemovingTextures::AddTexturesGPU(const Texture& first, const Texture& second,
                                              Texture& destination) {
    if (destination && destination->Size() != first->Size())
        engine::log::Error("Mismatch width or height when AddTexture");
    destination = Mixed(*first, *second, Added);
}

// Needs at least one source. The destination is also an input in the loop, which works because the
// mix is complete before it is replaced.
void AddingOrRemovingTextures::AddTexturesGPU(std::span<const Texture> sources, Texture& destination) {
    AddTexturesGPU(sources.front(), sources.front(), destination);
    for (const Texture& source : sources.subspan(1)) AddTexturesGPU(destination, source, destination);
}

AddingOrRemovingTextures::Texture AddingOrRemovingTextures::EraseTextureGPU(const Texture& base,
                                                                            const Texture& erase) {
    return Mixed(*base, *erase, Erased);
}

}  // namespace Orvale
