#pragma once

#include <functional>
#include <string_view>

#include "engine/scene/asset.h"
#include "engine/scene/scene_object.h"

// Templates are inert object trees, written as JSON:
//
//     { "StreetLamp": { "bulb": "Head/Bulb" },       components by type name; a list for several of a type
//       "children": [ { "name": "Head", "at": [0, 4.6, 0.85], "template": "Prefab/Street/Head" } ] }
//
// An object has "name", "at", "turn" (Euler angles), "scale", "tag", "layer", "active" and "children". One
// with "template" begins as a copy of that template; what is written beside it changes the copy, and children
// are matched by name. References are "/" paths from the component's own object ("." itself, ".." above, "/"
// the top of the template), those to assets are asset paths. A name alone also finds an object further below.
// "skeleton" makes bones (docs/physics.md), and "bones": { "Head": { … } } changes objects anywhere below.
namespace engine {

class Template final : public Asset {
    DESCRIBED(Asset)
public:
    static Ref<Template> Named(std::string_view path) { return Assets::Load<Template>(path); }

    SceneObject& Content() const { return *content; }
    Ref<SceneObject> Clone(SceneObject* parent = nullptr) const;
    Ref<SceneObject> Clone(Vec3 position, const Rotation& turn = {}, SceneObject* parent = nullptr) const;

    // Completes a component that is read from data with "NAME": VALUE, where NAME is no field of it. Runs
    // when all fields of the whole tree have been read.
    using Extension = std::function<void(Component& component, const Value& value)>;
    static bool Extend(std::string_view name, Extension extension);

    // A shorter way to write trees, such as that of screens (engine/ui/screen_form.h).
    struct Form {
        using Report = std::function<void(const SceneObject& object, const std::string& text)>;
        Value (*expand)(const Value& data, const std::function<void(const std::string&)>& report);
        void (*connect)(SceneObject& top, const Report& report);  // after the fields, before extensions
        void (*check)(SceneObject& top, const Report& report);    // last of all
    };
    static bool SetForm(Form form);

protected:
    bool Load() override;

private:
    Ref<SceneObject> content;
};

using TemplateRef = Ref<Template>;

// Reads the object tree in `data` into an object that is not active yet. What is wrong goes to the log, with
// `source` and the object's path; everything else is read.
void ReadTree(SceneObject& object, const Value& data, std::string_view source);

}  // namespace engine
