#pragma once

#include <span>

#include "engine/core/per_run.h"
#include "engine/render/picture.h"
#include "engine/scene/component.h"

namespace Orvale {

// Builds the masks of bosses' weak points from pictures, and takes pieces out of them where another one is
// white.
class AddingOrRemovingTextures : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Texture = engine::Ref<engine::Picture>;

    static inline engine::PerRun<engine::Ref<AddingOrRemovingTextures>> Instance;  // the last one

    static void AddTexturesGPU(const Texture& first, const Texture& second, Texture& destination);
    static void AddTexturesGPU(std::span<const Texture> sources, Texture& destination);
    static Texture EraseTextureGPU(const Texture& base, const Texture& erase);

    Texture black, white;

private:
    void OnCreate() override { *Instance = this; }
};

}  // namespace Orvale
