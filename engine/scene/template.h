#pragma once

#include <functional>
#include <string_view>

#include "engine/scene/asset.h"
#include "engine/scene/scene_object.h"

// A template is a tree of objects that is never active itself: the game uses copies of it. Templates are
// written as JSON:
//
//     { "StreetLamp": { "bulb": "Head/Bulb" },       components by type name; a list for several of a type
//       "children": [ { "name": "Head", "at": [0, 4.6, 0.85], "template": "Prefab/Street/Head" } ] }
//
// - An object has "name", "at", "turn" (Euler angles), "scale", "tag", "layer", "active" and "children".
// - An object with "template" begins as a copy of that template. The other members change the copy. Children
//   are matched by name.
// - A reference to an object or component is a path from the component's own object: "Head/Bulb", "." for the
//   object itself, "../Door" for its sibling. A path that begins with "/" starts at the top of the template.
//   A name alone also finds an object further below. A reference to an asset is the asset's path.
// - "skeleton" makes bones (docs/physics.md), and "bones": { "Head": { … } } changes objects anywhere below.
namespace engine {

class Template final : public Asset {
    DESCRIBED(Asset)
public:
    static Ref<Template> Named(std::string_view path) { return Assets::Load<Template>(path); }

    SceneObject& Content() const { return *content; }  // the tree that Clone copies
    // Copies Content() into the active scene, or below `parent`.
    Ref<SceneObject> Clone(SceneObject* parent = nullptr) const;
    Ref<SceneObject> Clone(Vec3 position, const Rotation& turn = {}, SceneObject* parent = nullptr) const;

    // Lets components have a member in templates that is none of their fields, such as "greybox". The
    // extension is called with the member's value, when all fields of the whole tree have been read.
    using Extension = std::function<void(Component& component, const Value& value)>;
    // Extend and SetForm are called at the start of the program, to initialise static constants. Only for
    // that they have a result, which means nothing.
    static bool Extend(std::string_view name, Extension extension);

    // These functions let screens be written in a shorter form (engine/ui/screen_form.h). They run for every
    // template, in this order, and call `report` for each fault that they find.
    struct Form {
        using Report = std::function<void(const SceneObject& object, const std::string& text)>;
        // Writes out what is abbreviated, before the tree is read.
        Value (*expand)(const Value& data, const std::function<void(const std::string&)>& report);
        void (*connect)(SceneObject& top, const Report& report);  // fills fields that the data leaves out
        void (*check)(SceneObject& top, const Report& report);    // after the extensions; finds faults
    };
    static bool SetForm(Form form);

protected:
    bool Load() override;

private:
    Ref<SceneObject> content;
};

using TemplateRef = Ref<Template>;

// Reads the object tree in `data` into an object that is not active yet. Faults in the data go to the log,
// with `source` and the object's path, and the rest is read all the same.
void ReadTree(SceneObject& object, const Value& data, std::string_view source);

}  // namespace engine
