#include "effects/scenery/bo_texture_du.h"

#include "engine/core/timer.h"
#include "tutorial/d_tutorial_manager.h"

namespace Orvale {

DESCRIBE(BoTextureDu::reloadTexture, texturePath, fromMaterial)
DESCRIBE(BoTextureDu, mapsMaterial, mapNeedReload, enableUnload, boTexture1, reloadTextureWhenNeed)

void BoTextureDu::boTexture1() {
    constexpr float kDelay = 1;  // seconds
    if (enableUnload)
        engine::Timer::After(
            kDelay, [this] { Unload(); }, this);
}

// The picture of the boss stays during the tutorial.
void BoTextureDu::Unload() {
    for (const auto& material : mapsMaterial) {
        const auto picture = material ? material->Texture("_MainTex") : nullptr;
        if (!picture) continue;
        const bool isNeeded = *DTutorialManager::isTutorialPlay && picture->Path().ends_with("Ui_PicBoss");
        if (!isNeeded) material->Set("_MainTex", engine::Ref<engine::Picture>());
    }
}

void BoTextureDu::reloadTextureWhenNeed() {
    for (const auto& [picture, material] : mapNeedReload)
        if (picture) material->Set("_MainTex", picture);
}

}  // namespace Orvale
