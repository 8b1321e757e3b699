#include "effects/scenery/sky_effects.h"

#include "engine/core/random.h"
#include "engine/core/timer.h"
#include "engine/core/tween.h"
#include "engine/render/camera.h"
#include "engine/render/environment.h"
#include "engine/scene/scene.h"
#include "engine/ui/image.h"
#include "game/d_system.h"
#include "tutorial/d_tutorial_manager.h"

namespace Orvale {

using engine::Random;

DESCRIBE(GD_IE_RadialBlurFilter, SampleDist, SampleStrength)
DESCRIBE(SkyboxFogController, skyboxColor, skyboxBlend, distanceVsIntensityMapping, ApplyTint)
DESCRIBE(Enviroment_Cloud, Top, Bottom, Left, Right, Container, ViewCamera, TopUp)
DESCRIBE(BoTextureDu::reloadTexture, texturePath, fromMaterial)
DESCRIBE(BoTextureDu, mapsMaterial, mapNeedReload, enableUnload, boTexture1, reloadTextureWhenNeed)

void GD_IE_RadialBlurFilter::OnLateFrame() {
    Get<engine::Camera>()->SetRadialBlur({SampleDist, SampleStrength});
}

void GD_IE_RadialBlurFilter::OnDisable() {
    if (const auto camera = Get<engine::Camera>()) camera->SetRadialBlur({});
}

void SkyboxFogController::OnFrame() {
    engine::Air& air = engine::FindFirst<engine::Environment>()->air;
    if (std::exchange(lastFogEndDistance, air.fogEnd) != air.fogEnd)
        air.fogFill = distanceVsIntensityMapping.At(air.fogEnd);
}

void SkyboxFogController::ApplyTint() {
    engine::Air& air = engine::FindFirst<engine::Environment>()->air;
    air.skyMiddle.colour = Lerp(skyboxColor, air.fog.colour, static_cast<float>(skyboxBlend) / 100);
}

void Enviroment_Cloud::OnFrame() {
    if (DSystem::useMapEffect_Cloud) TopUp();
    Object().SetLocalPosition(CameraPos - ViewCamera->LocalPosition());
}

void Enviroment_Cloud::TopUp() {
    for (int behind = MAX_CLOUD - Container->ChildCount() - 1; behind >= 0; --behind) {
        const engine::Ref<engine::SceneObject> cloud =
            engine::Template::Named("Prefab/UI/BigMap/Cloud")->Clone(Container.Get());
        const float height = Random::Range(Bottom->LocalPosition().y + 100, Top->LocalPosition().y - 100);
        cloud->SetLocalPosition({Left->LocalPosition().x - 250, height, 0});
        cloud->SetLocalScale(engine::Vec3::One() * Random::Range(1.0f, 2.0f));
        cloud->Get<engine::Image>()->SetPicture("Icons/Map/Cloud_" + std::to_string(Random::Range(1, 7)));
        engine::Tween::MoveLocal(*cloud, {Right->LocalPosition().x + 750, height, 0},
                                 static_cast<float>(Random::Range(50, 70)))
            .Ease(engine::Ease::Linear)
            .Delay(static_cast<float>(behind) * 10)
            .OnEnd([cloud] { cloud->Destroy(); });
    }
}

void BoTextureDu::boTexture1() {
    if (enableUnload)
        engine::Timer::After(
            1, [this] { Unload(); }, this);
}

void BoTextureDu::Unload() {
    for (const auto& material : mapsMaterial) {
        const auto picture = material ? material->Texture("_MainTex") : nullptr;
        if (picture && !(*DTutorialManager::isTutorialPlay && picture->Path().ends_with("Ui_PicBoss")))
            material->Set("_MainTex", engine::Ref<engine::Picture>());
    }
}

void BoTextureDu::reloadTextureWhenNeed() {
    for (const auto& [picture, material] : mapNeedReload)
        if (picture) material->Set("_MainTex", picture);
}

}  // namespace Orvale
