#pragma once

#include <vector>

#include "engine/animation/clip_player.h"
#include "engine/core/random.h"
#include "engine/render/world_text.h"
#include "engine/ui/image.h"

namespace Orvale {

// Small effects that a template can carry, and that its clips drive through their fields.

// Colours an image between two colours.
class FadeAnimColor : public engine::Component {
    DESCRIBED(engine::Component)
    void OnFrame() override;

    engine::Ref<engine::Image> image;
    engine::Colour startColor, endColor;
    float blend = 1;
};

// The same for a text in the world.
class TextAnimColor : public engine::Component {
    DESCRIBED(engine::Component)
    void OnFrame() override;

    engine::Ref<engine::WorldText> textMesh;
    engine::Colour startColor, endColor;
    float blend = 1;
};

// Fades an image out each time that it is shown.
class FadingImage : public engine::Component {
    DESCRIBED(engine::Component)
    void OnEnable() override;
    void OnDisable() override;

    engine::Ref<engine::Image> image;
    float duration = 2;
    engine::Tween fade;
};

// Plays the clip of an index, whenever that changes.
class IntroPlayAnimations : public engine::Component {
    DESCRIBED(engine::Component)
    void OnFrame() override;

    engine::Ref<engine::ClipPlayer> animation;
    std::vector<engine::Ref<engine::Clip>> anims;
    int playingIndex = 0, cachePlayIndex = -1;
};

// Makes the line on its object a flickering bolt that bends towards a middle point.
class LightningEffect : public engine::Component {
    DESCRIBED(engine::Component)
    void OnFrame() override;

    engine::Ref<engine::SceneObject> startPoint, midPoint, endPoint;
    int numPoints = 20;
    float displacement = 0.2f, speed = 15, t = 0;
    engine::RandomSource chance{0};
};

// Keeps the line on its object on a part of the way between two points.
class LineController : public engine::Component {
    DESCRIBED(engine::Component)
    void OnFrame() override;

    engine::Ref<engine::SceneObject> startPoint, endPoint;
    float endPointDistance = 0;
};

// Marks an image whose effect runs from 0 to 1 across it. Pictures are painted that way anyhow, so all that
// is left are three ways to pack two such numbers into one.
class SetUIEffectUV : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static float UVToFloat(float x, float y) { return Steps(x, 4095) + Steps(y, 4095) * 4096; }
    static float UVToFloat_128(float x, float y) { return Steps(x, 100) * 128 + Steps(y, 100); }
    static float UVToFloat_128_(float x, float y) { return Steps(x, 255) + Steps(y, 255) * 256; }

private:
    static float Steps(float share, float count);
};

}  // namespace Orvale
