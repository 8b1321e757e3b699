#pragma once

#include <vector>

#include "engine/animation/curve.h"
#include "engine/render/material.h"
#include "engine/scene/template.h"

namespace Orvale {

// Smears the picture of the camera on its object away from the middle, for as long as it is on.
class GD_IE_RadialBlurFilter : public engine::Component {
    DESCRIBED(engine::Component)
public:
    float SampleDist = 1, SampleStrength = 2.2f;

private:
    void OnLateFrame() override;
    void OnDisable() override;
};

// The nearer the fog ends, the more of the sky it hides.
class SkyboxFogController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ApplyTint();

private:
    void OnFrame() override;

    engine::Colour skyboxColor;
    int skyboxBlend = 50;  // per cent of the fog's colour in it
    engine::Curve distanceVsIntensityMapping = engine::Curve::Through({{0, 1}, {1000, 0}});
    float lastFogEndDistance = 0;
};

// Clouds that drift over the map, and move against its camera.
class Enviroment_Cloud : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int MAX_CLOUD = 3;

    void TopUp();

private:
    void OnCreate() override { CameraPos = ViewCamera->LocalPosition(); }
    void OnFrame() override;

    engine::Ref<engine::SceneObject> Top, Bottom, Left, Right, Container, ViewCamera;
    engine::Vec3 CameraPos;
};

// Lets go of the map's large pictures a second after it has loaded.
class BoTextureDu : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct reloadTexture {
        DESCRIBED_RECORD()
        engine::Ref<engine::Picture> texturePath;
        engine::Ref<engine::Material> fromMaterial;
    };

    void boTexture1();
    void reloadTextureWhenNeed();

private:
    void Unload();

    std::vector<engine::Ref<engine::Material>> mapsMaterial;
    std::vector<reloadTexture> mapNeedReload;
    bool enableUnload = true;
};

}  // namespace Orvale
