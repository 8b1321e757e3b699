#include "game/helpers/utils.h"

#include "core/is_one_of.h"
#include "engine/render/camera.h"
#include "engine/scene/scene.h"
#include "engine/text/text.h"
#include "game/d_system.h"

using engine::Ref, engine::SceneObject;

namespace VAzaveziru {

namespace {

bool Matches(std::string_view name, std::string_view text, StringMatchOptions options) {
    if (Has(options, StringMatchOptions::StartWith))
        name = name.substr(0, text.size());
    else if (Has(options, StringMatchOptions::EndWith) && name.size() > text.size())
        name.remove_prefix(name.size() - text.size());
    return Has(options, StringMatchOptions::IgnoreCase) ? engine::ToLower(name) == engine::ToLower(text)
                                                        : name == text;
}

// Visits the descendants depth first, and stops at the first for which `holds` is true.
template <class Condition>
bool AnyDescendant(const SceneObject& parent, const Condition& holds) {
    for (SceneObject* child : parent.Children())
        if (holds(*child) || AnyDescendant(*child, holds)) return true;
    return false;
}

template <class Condition>
void DestroyChildren(SceneObject& object, const Condition& mustGo) {
    const std::vector<SceneObject*> children(object.Children().begin(), object.Children().end());
    for (SceneObject* child : children)
        if (mustGo(*child)) child->Destroy();
}

bool IsPlayerIn(std::initializer_list<std::string_view> countries) {
    return Orvale::IsOneOf(Orvale::DSystem::instance()->countryAutoDetect, countries);
}

}  // namespace

void Utils::SetParent(SceneObject* parent, SceneObject& child, SetParentOptions options) {
    const bool keepsLocal = Has(options, SetParentOptions::PreserveLocalTransform);
    child.SetParent(parent, keepsLocal ? SceneObject::Keep::Local : SceneObject::Keep::World);
    if (parent && Has(options, SetParentOptions::SetParentLayer)) SetLayerTree(child, parent->Layer());
}

void Utils::DestroyAllChildren(SceneObject& object) {
    DestroyChildren(object, [](const SceneObject&) { return true; });
}

void Utils::DestroyAllChildrenByName(SceneObject& object, std::string_view childName) {
    DestroyChildren(object, [childName](const SceneObject& child) { return child.Name() == childName; });
}

Ref<SceneObject> Utils::FindChildByName(const SceneObject* parent, std::string_view name,
                                        StringMatchOptions options) {
    Ref<SceneObject> found;
    if (!parent) return found;
    AnyDescendant(*parent, [&](SceneObject& object) {
        if (Matches(object.Name(), name, options)) found = object;
        return static_cast<bool>(found);
    });
    return found;
}

std::vector<Ref<SceneObject>> Utils::FindChildrenByName(const SceneObject* parent, std::string_view name,
                                                        StringMatchOptions options) {
    auto found = GetChildrenRecursive(parent);
    std::erase_if(found, [&](const auto& object) { return !Matches(object->Name(), name, options); });
    return found;
}

std::vector<Ref<SceneObject>> Utils::GetChildrenRecursive(const SceneObject* parent) {
    std::vector<Ref<SceneObject>> descendants;
    if (!parent) return descendants;
    AnyDescendant(*parent, [&](SceneObject& object) {
        descendants.emplace_back(object);
        return false;
    });
    return descendants;
}

std::string Utils::GetGameObjectFullName(const SceneObject* object) {
    return object ? "/" + object->Path() : "";
}

std::string Utils::GetGameObjectRelativeName(const SceneObject* object, const SceneObject* relativeTo) {
    if (!object || object == relativeTo) return "";
    if (!relativeTo || !object->IsBelow(*relativeTo)) return GetGameObjectFullName(object);
    return object->Path().substr(relativeTo->Path().size() + 1);
}

std::string Utils::GetObjectFullName(const engine::Referable* object) {
    if (const auto* component = dynamic_cast<const engine::Component*>(object))
        return GetGameObjectFullName(&component->Object()) + "|" + component->DynamicType().name;
    return GetGameObjectFullName(dynamic_cast<const SceneObject*>(object));
}

Ref<engine::Camera> Utils::FindCameraForLayer(int layer) {
    for (const auto& camera : engine::FindAll<engine::Camera>())
        if (camera->Layers().Contains(layer)) return camera;
    return {};
}

std::string Utils::BitFieldDisplay(const std::vector<bool>& bits, bool) {
    std::string text;
    for (const bool bit : bits) text += bit ? '1' : '0';
    return text;
}

bool Utils::ParseAsBool(std::string_view value) {
    return engine::Trim(value) == "1" || engine::ParseBool(value).value_or(false);
}

std::string Utils::EscapeTextForJavascript(std::string_view text) {
    std::string lines = engine::Replace(engine::Replace(text, "\r\n", "\n"), "\r", "\n");
    if (!lines.empty() && !lines.ends_with('\n')) lines += '\n';
    return engine::Replace(lines, "\n", "\\n");
}

bool Utils::is_JP_KR() { return IsPlayerIn({"JP", "KR"}); }
bool Utils::is_KR() { return IsPlayerIn({"KR"}); }
bool Utils::isThailand() { return IsPlayerIn({"TH"}); }

}  // namespace VAzaveziru
