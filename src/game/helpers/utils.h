#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/core/error.h"
#include "engine/math/colour.h"
#include "engine/render/mesh.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "game/helpers/c_debug.h"

namespace engine {
class Camera;
}

namespace VAzaveziru {

// What a child keeps under its new parent. With None, this is its place in the world and its layer.
// PreserveLocalTransform keeps its place relative to the parent, and SetParentLayer takes the parent's layer.
DESCRIBED_ENUM(SetParentOptions, int, None = 0, PreserveLocalTransform = 1, SetParentLayer = 2)
ENUM_FLAGS(SetParentOptions)

// Whether a name has to match as a whole, or only at its start or end.
DESCRIBED_ENUM(StringMatchOptions, int, Full = 0, StartWith = 1, EndWith = 2, IgnoreCase = 4)
ENUM_FLAGS(StringMatchOptions)

// Functions for object trees, colours and texts. The game's code calls them as Orvale::Utils.
namespace Utils {

// ---- Trees

inline void SetParentPreserveLocal(engine::SceneObject* parent, engine::SceneObject& child) {
    child.SetParent(parent, engine::SceneObject::Keep::Local);
}
void SetParent(engine::SceneObject* parent, engine::SceneObject& child, SetParentOptions options);
inline void SetLayerTree(engine::SceneObject& object, int layer) { object.SetLayerOfAll(layer); }

void DestroyAllChildren(engine::SceneObject& object);
void DestroyAllChildrenByName(engine::SceneObject& object, std::string_view childName);

// These search all descendants of `parent`, but not `parent` itself, depth first.
engine::Ref<engine::SceneObject> FindChildByName(const engine::SceneObject* parent, std::string_view name,
                                                 StringMatchOptions options = StringMatchOptions::Full);
std::vector<engine::Ref<engine::SceneObject>> FindChildrenByName(
    const engine::SceneObject* parent, std::string_view name,
    StringMatchOptions options = StringMatchOptions::Full);
std::vector<engine::Ref<engine::SceneObject>> GetChildrenRecursive(const engine::SceneObject* parent);

std::string GetGameObjectFullName(const engine::SceneObject* object);  // "/World/Enemies/Boss"
// "Enemies/Boss" if `relativeTo` is "/World". Gives the full name if `relativeTo` is no ancestor.
std::string GetGameObjectRelativeName(const engine::SceneObject* object,
                                      const engine::SceneObject* relativeTo);
// "/World/Enemies/Boss|Animator" for a component, and the full name for a scene object.
std::string GetObjectFullName(const engine::Referable* object);

engine::Ref<engine::Camera> FindCameraForLayer(int layer);  // the first camera that draws the layer

inline std::optional<engine::Mesh> CloneMesh(const engine::Mesh* mesh) {
    return mesh ? std::optional(*mesh) : std::nullopt;
}

// ---- Colours and texts

inline bool ColorEqual(const engine::Colour& a, const engine::Colour& b) { return a == b; }
inline engine::Colour ColorFromBytes(std::uint8_t r, std::uint8_t g, std::uint8_t b, std::uint8_t a) {
    return engine::Colour{r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f};
}
inline engine::Colour ColorFromInt(std::uint32_t argb) {
    return engine::Colour::Hex(argb, static_cast<float>(argb >> 24) / 255.0f);
}

// "0110"; `fullDisplay` is ignored.
std::string BitFieldDisplay(const std::vector<bool>& bits, bool fullDisplay = false);
bool ParseAsBool(std::string_view value);  // true for "1" and "true"
// Writes each line break as the two characters "\n", and adds one at the end if it is missing.
std::string EscapeTextForJavascript(std::string_view text);

// Reads a text, bool, float, int or described enumeration. An empty text gives nothing, and so does any other
// type T. A text that is no value of type T raises an error.
template <class T>
std::optional<T> ParseStringToValue(std::string_view text);

// ---- For a version in the browser. The game has none, so these functions do nothing.

inline bool IsWebPlayer() { return false; }
inline void DownloadText(std::string_view, std::string_view) {}
template <class Texture>
void DownloadImagePNG(std::string_view, const Texture&) {}
inline void OpenBrowserPopup(std::string_view) {}

// ---- Where the player is

bool is_JP_KR();
bool is_KR();
bool isThailand();

// ---- Lists whose items appear one after the other

// Starts an item's tween after `delay` seconds, and returns the delay for the next item. With `updateDelay`,
// the next item starts `offset` seconds after this tween's end, otherwise together with this item. A hidden
// item is skipped.
template <class Tweener>
float UpdateTweenerDelay(Tweener& tween, float delay, float offset, bool updateDelay) {
    if (!tween.Object().IsActiveSelf()) return delay;
    tween.SetDelay(delay);
    tween.ResetToBeginning();
    tween.PlayForward();
    return updateDelay ? delay + tween.Duration() + offset : delay;
}

template <class T>
std::optional<T> ParseStringToValue(std::string_view text) {
    if (text.empty()) return std::nullopt;
    std::optional<T> value;
    if constexpr (std::is_same_v<T, std::string>) {
        return std::string(text);
    } else if constexpr (std::is_same_v<T, bool>) {
        return ParseAsBool(text);
    } else if constexpr (std::is_same_v<T, float>) {
        value = engine::ParseReal<float>(text);
    } else if constexpr (std::is_same_v<T, int>) {
        value = engine::ParseInt(text);
    } else if constexpr (engine::DescribedEnumeration<T>) {
        // Find also accepts a name in the wrong case. Here such a name is an error. ParseEnum also reads the
        // number of a value, for which Find gives null.
        const auto* member = DescribedEnum(T{}).Find(text);
        if (!member || member->name == text) value = engine::ParseEnum<T>(text);
    } else {
        Orvale::CDebug::LogWarning(typeid(T).name() + (": " + std::string(text)));
        return std::nullopt;
    }
    if (!value) throw engine::Error(engine::Format("\"{0}\" is not a valid value", text));
    return value;
}

}  // namespace Utils
}  // namespace VAzaveziru

namespace Orvale {
namespace Utils = VAzaveziru::Utils;
}
