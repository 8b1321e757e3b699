#include "effects/adding_or_removing_textures.h"

#include "engine/core/log.h"
#include "engine/render/mixed_picture.h"

namespace Orvale {

DESCRIBE(AddingOrRemovingTextures, black, white)

void AddingOrRemovingTextures::AddTexturesGPU(const Texture& first, const Texture& second,
                                              Texture& destination) {
    if (destination && destination->Size() != first->Size())
        engine::log::Error("Mismatch width or height when AddTexture");
    destination = engine::MixedPicture::Sum(first, second);
}

void AddingOrRemovingTextures::AddTexturesGPU(std::span<const Texture> sources, Texture& destination) {
    AddTexturesGPU(sources.front(), sources.front(), destination);
    for (const Texture& source : sources.subspan(1)) AddTexturesGPU(destination, source, destination);
}

AddingOrRemovingTextures::Texture AddingOrRemovingTextures::EraseTextureGPU(const Texture& base,
                                                                            const Texture& erase) {
    return engine::MixedPicture::Without(base, erase);
}

}  // namespace Orvale
