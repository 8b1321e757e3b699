/*
 * The base class holds what both components need: the material, the name of its number and an
 * optional source of a time scale. The derived classes differ in who sets the number, a caller or
 * the frame.
 */
#pragma once

#include <functional>
#include <string>

#include "engine/core/ease.h"
#include "engine/scene/component.h"

namespace engine {
class Material;
}

// Two components that drive a number of the material beside them.
namespace Orvale {

class ShaderNumber : public engine::Component {
    DESCRIBED(engine::Component)
protected:
    engine::Material& OwnMaterial();

    std::string Key = "Vector1_7C05013E";
    engine::Ref<engine::Material> material;
    // May be empty, which the offset takes as a scale of 1.
    std::function<float()> GetTimeScale;
    bool _isRunning = false;
};

class BulletTrail final : public ShaderNumber {
    DESCRIBED(ShaderNumber)
public:
    void Run(float maxTime, engine::Ease easeType, std::function<float()> getTimeScale);
    void SetMaterialTimeVal(float val);

private:
    void OnCreate() override { OwnMaterial(); }

    // The number written for a value of 1; at the default, 0.25 writes 25.
    float MaxValue = 100;
    float _currentTime = 0, _maxTime = 0;
    engine::Ease _easeType{};
};

class OffsetShader final : public ShaderNumber {
    DESCRIBED(ShaderNumber)
public:
    void Run(std::function<float()> getTimeScale);

private:
    void OnFrame() override;

    float Speed = 1;
};

}  // namespace Orvale
