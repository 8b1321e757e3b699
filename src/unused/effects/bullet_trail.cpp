/*
 * Writes a number of the material found on the same object, fetched once and then kept. The trail
 * takes its value from a caller, while the offset moves on by itself each frame after Run.
 */
#include "unused/effects/bullet_trail.h"

#include "engine/core/time.h"
#include "engine/render/visual.h"

namespace Orvale {

DESCRIBE(ShaderNumber, Key)
DESCRIBE(BulletTrail, MaxValue)
DESCRIBE(OffsetShader, Speed)

engine::Material& ShaderNumber::OwnMaterial() {
    if (!material) material = Get<engine::Visual>()->OwnMaterial();
    return *material;
}

void BulletTrail::Run(float maxTime, engine::Ease easeType, std::function<float()> getTimeScale) {
    _maxTime = maxTime;
    _easeType = easeType;
    GetTimeScale = std::move(getTimeScale);
    _isRunning = true;
    _currentTime = 0;
    OwnMaterial();
}

void BulletTrail::SetMaterialTimeVal(float val) { OwnMaterial().Set(Key, MaxValue * val); }

void OffsetShader::Run(std::function<float()> getTimeScale) {
    GetTimeScale = std::move(getTimeScale);
    _isRunning = true;
    // Just the first run sets the start value; a later one goes on from the number reached.
    if (!material) OwnMaterial().Set(Key, 1.0f);
}

void OffsetShader::OnFrame() {
    if (!_isRunning) return;
    // Slowed time has no effect here unless the caller's function brings it in.
    const float step = Speed * engine::Time::UnscaledDelta() * (GetTimeScale ? GetTimeScale() : 1);
    material->Set(Key, material->Number(Key) + step);
}

}  // namespace Orvale
