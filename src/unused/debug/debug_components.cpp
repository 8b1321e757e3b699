/*
 * Gives a few debugging components their hooks: one logs changes of a watched position or
 * rotation, two destroy their objects.
 */
#include "unused/debug/debug_components.h"

#include "debug/cheats/cheats_only.h"
#include "engine/core/log.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"

namespace Orvale {

DESCRIBE(DebugObject, debugType)
DESCRIBE(DestroyCheat)
DESCRIBE(DestroyIfNotEditor)
DESCRIBE(CheckEnable)
DESCRIBE(DefaultRenderSettings, Material, SubtractiveShadowColor, Fog, AmbientIntensity,
         DefaultReflectionMode, ReflectionIntensity, AmbientMode, AmbientSkyColor, AmbientEquatorColor,
         AmbientGroundColor)

void DebugObject::OnFrame() {
    if (debugType == DebugType::None) return;
    const engine::Vec3 now = debugType == DebugType::Position ? Position() : Object().Angles();
    const std::string text = engine::Format("({0:F2}, {1:F2}, {2:F2})", now.x, now.y, now.z);
    // Compares the rounded texts, so a move from 1.001 to 1.002 logs nothing. `seen` starts empty,
    // so the first watched frame logs too.
    if (std::exchange(seen, text) != text)
        engine::log::Warning(
            engine::Format("{0} of object {1} has been changed to {2}", debugType, Name(), text));
}

void DestroyCheat::OnCreate() {
    if (!AreCheatsOn()) Object().Destroy();
}

// Acts at a frame, not at creation as DestroyCheat does, so the object exists until then.
void DestroyIfNotEditor::OnFrame() { Object().Destroy(); }

}  // namespace Orvale
