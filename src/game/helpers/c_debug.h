#pragma once

#include <string_view>

#include "engine/core/enum_info.h"
#include "engine/core/referable.h"
#include "engine/math/vector.h"

namespace engine {
class SceneObject;
}

namespace Orvale {

DESCRIBED_ENUM(PrimitiveShape, int, Sphere, Cube, Cylinder)

// Old debug messages. Warning writes to the log while the cheat flag is on. All functions with "Log" in their
// names do nothing, and ignore their arguments. New messages go to engine::log.
class CDebug {
public:
    static void Warning(std::string_view message);

    template <class Message>
    static void Log(const Message&, std::string_view = {}) {}
    template <class Message>
    static void LogWarning(const Message&) {}
    static void LogError(std::string_view) {}
    static void LogR(std::string_view, std::string_view = {}) {}
    static void LogY(std::string_view, std::string_view = {}) {}
    static void LogG(std::string_view, std::string_view = {}) {}
    static void LogC(std::string_view, std::string_view = {}) {}
    static void LogM(std::string_view, std::string_view = {}) {}
    static void LogL(std::string_view, std::string_view = {}) {}
    static void LogW(std::string_view, std::string_view = {}) {}
    static void LogB(std::string_view, std::string_view = {}) {}
    static void LogO(std::string_view, std::string_view = {}) {}
    static void MLog(std::string_view, std::string_view = {}) {}

    // Marks a place in the scene with a plain solid. Without a `name`, the new object is named after its
    // shape.
    static engine::Ref<engine::SceneObject> DebugPoint(engine::Vec3 position, PrimitiveShape shape,
                                                       float scale, engine::SceneObject* parent = nullptr,
                                                       std::string_view name = {});
};

}  // namespace Orvale
