#include "engine/scene/template.h"

#include <algorithm>
#include <cctype>
#include <deque>
#include <map>

#include "engine/animation/short_skeleton.h"
#include "engine/core/log.h"
#include "engine/core/there_are.h"
#include "engine/data/resources.h"
#include "engine/scene/bones.h"
#include "engine/scene/layers.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/tree_tools.h"

namespace engine {

DESCRIBE(Template)

namespace {

std::map<std::string, Template::Extension, std::less<>>& Extensions() {
    static std::map<std::string, Template::Extension, std::less<>> extensions;
    return extensions;
}

Template::Form treeForm;  // engine/ui/screen_form.cpp sets this at the start of the program

// Read makes the objects and components of the whole tree. Finish then reads the components' fields, which
// can refer to any part of the tree.
class TreeReader final : public ReferenceFinder {
public:
    TreeReader(SceneObject& top, std::string_view source) : top(top), source(source) {}

    void Read(SceneObject& object, const Value& data) {
        for (const auto& [key, value] : data.AsObject()) {
            try {
                if (key == "skeleton")  // a short form, which is turned into ordinary members
                    Read(object, writtenOut.emplace_back(WriteOutSkeleton(value, data)));
                else
                    ReadMember(object, key, value);
            } catch (const std::exception& error) {
                Report(object, key + ": " + error.what());
            }
        }
    }

    void Finish() {
        for (const auto& [component, data] : pending) ReadComponent(*component, *data);
        const auto report = [this](const SceneObject& object, const std::string& text) {
            Report(object, text);
        };
        treeForm.connect(top, report);
        for (const Completion& completion : completions) {
            try {
                (*completion.extension)(*completion.component, *completion.value);
            } catch (const std::exception& error) {
                ReportField(*completion.component, completion.name, error);
            }
        }
        treeForm.check(top, report);
    }

    // Finds the object, component or asset that a field of the component `current` names.
    Referable* Find(std::string_view path, const TypeInfo& type) override {
        if (type.IsA(Asset::DescribedType())) return AssetFinder().Find(path, type);
        const bool fromTop = path.starts_with('/');
        Ref<SceneObject> object = (fromTop ? top : current->Object()).Find(fromTop ? path.substr(1) : path);
        if (!object) object = FindNearestBelow(current->Object(), path);
        if (!object) throw Error("there is no object \"" + std::string(path) + "\"");
        if (object->IsA(type)) return object.Get();
        if (Component* component = object->Get(type)) return component;
        throw Error("the object \"" + std::string(path) + "\" has no " + type.name);
    }

private:
    void ReadMember(SceneObject& object, const std::string& key, const Value& value) {
        const bool isComponent = std::isupper(static_cast<unsigned char>(key.front()));
        if (isComponent) {
            AddComponent(object, TypeInfo::Named(key), value);
        } else if (key == "children") {
            std::vector inherited(object.Children().begin(), object.Children().end());
            for (const Value& child : value.AsList()) ReadChild(object, child, inherited);
        } else if (key == "bones") {
            for (const auto& [name, changes] : value.AsObject()) {
                SceneObject* bone = FindBone(object, name);
                if (!bone) throw Error("there is no object \"" + name + "\"");
                Read(*bone, changes);
            }
        } else if (key == "name") {
            object.SetName(value.AsText());
        } else if (key == "tag") {
            object.SetTag(value.AsText());
        } else if (key == "layer") {
            object.SetLayer(value.IsText() ? LayerNamed(value.AsText())
                                           : static_cast<int>(value.AsInteger()));
        } else if (key == "active") {
            object.SetActive(value.AsBool());
        } else if (key == "at") {
            Vec3 position;
            ReadValue(position, value);
            object.SetLocalPosition(position);
        } else if (key == "turn") {
            Rotation turn;
            ReadValue(turn, value);
            object.SetLocalTurn(turn);
        } else if (key == "scale") {
            Vec3 scale;
            ReadValue(scale, value);
            object.SetLocalScale(scale);
        } else if (key != "template") {  // ReadChild and Template::Load have already used "template"
            const TypeInfo* type = TypeInfo::Find(key);  // a few components' names begin with a small letter
            if (!type)
                throw Error(
                    "an object has no such member, only name, at, turn, scale, tag, layer, active, template, "
                    "skeleton, bones, children and components");
            AddComponent(object, *type, value);
        }
    }

    // A list adds a component for each entry. A single value changes the component that the object has from
    // its template, or else adds one.
    void AddComponent(SceneObject& object, const TypeInfo& type, const Value& value) {
        if (value.IsList())
            for (const Value& entry : value.AsList())
                pending.emplace_back(&object.Add(type), &entry.AsObject());
        else if (Component* inherited = object.Get(type))
            pending.emplace_back(inherited, &value.AsObject());
        else
            pending.emplace_back(&object.Add(type), &value.AsObject());
    }

    // `inherited` has the children that came with the parent's template. The first child with the name in
    // `data` is changed, and leaves the list, so that a second entry with this name changes the next one.
    // Without such a child, a new one is added.
    void ReadChild(SceneObject& parent, const Value& data, std::vector<SceneObject*>& inherited) {
        if (const Value* base = data.Find("template")) {
            const Ref<Template> original = Template::Named(base->AsText());
            if (!original) return Report(parent, "there is no template \"" + base->AsText() + "\"");
            return Read(*original->Clone(&parent), data);
        }
        const Value* name = data.Find("name");
        const auto match = std::ranges::find_if(
            inherited, [&](const SceneObject* child) { return name && child->Name() == name->AsText(); });
        if (match == inherited.end()) return Read(*SceneObject::Create("Object", &parent), data);
        SceneObject& child = **match;
        inherited.erase(match);
        Read(child, data);
    }

    void ReadComponent(Component& component, const Value::Members& data) {
        current = &component;
        const TypeInfo& type = component.DynamicType();
        for (const auto& [key, value] : data) {
            try {
                const auto extension = Extensions().find(key);
                if (const Field* field = type.FindField(key))
                    field->type->read(field->In(&component), value, this);
                else if (key == "enabled")
                    component.SetEnabled(value.AsBool());
                else if (extension != Extensions().end())
                    completions.push_back({&component, key, &extension->second, &value});
                else
                    throw Error("there is no such field" + ThereAreFields(type));
            } catch (const std::exception& error) {
                ReportField(component, key, error);
            }
        }
    }

    void ReportField(const Component& component, const std::string& name, const std::exception& error) const {
        Report(component.Object(), component.DynamicType().name + "." + name + ": " + error.what());
    }
    void Report(const SceneObject& object, const std::string& text) const {
        log::Error(std::string(source) + ": " + object.Path() + ": " + text);
    }

    SceneObject& top;
    std::string_view source;  // the data's name in error messages
    struct Completion {       // a call of an extension
        Component* component;
        std::string name;
        const Template::Extension* extension;
        const Value* value;
    };

    // The components whose fields Finish has to read, with their data.
    std::vector<std::pair<Component*, const Value::Members*>> pending;
    std::vector<Completion> completions;
    std::deque<Value> writtenOut;  // the data of skeletons, to which entries of `pending` point
    Component* current = nullptr;  // the component whose fields are being read
};

}  // namespace

void ReadTree(SceneObject& object, const Value& data, std::string_view source) {
    TreeReader reader(object, source);
    const Value expanded = treeForm.expand(
        data, [&](const std::string& text) { log::Error(std::string(source) + ": " + text); });
    reader.Read(object, expanded);
    reader.Finish();
}

bool Template::SetForm(Form form) {
    treeForm = form;
    return true;
}

bool Template::Extend(std::string_view name, Extension extension) {
    return Extensions().emplace(name, std::move(extension)).second;
}

bool Template::Load() {
    const auto text = Resources::Text(Path());
    if (!text) return false;
    const Value data = Value::ParseJson(*text);
    const std::string name = Path().substr(Path().rfind('/') + 1);
    if (const Value* base = data.Find("template")) {
        const Ref<Template> original = Named(base->AsText());
        if (!original || !original->content) throw Error("there is no template \"" + base->AsText() + "\"");
        const Ref<SceneObject> holder = SceneObject::CreateInert(name);  // else the copy would become active
        content = original->Clone(holder.Get());
        content->SetName(name);
    } else {
        content = SceneObject::CreateInert(name);
    }
    content->original = this;
    ReadTree(*content, data, Path());
    return true;
}

Ref<SceneObject> Template::Clone(SceneObject* parent) const { return SceneObject::Clone(*content, parent); }
Ref<SceneObject> Template::Clone(Vec3 position, const Rotation& turn, SceneObject* parent) const {
    return SceneObject::Clone(*content, position, turn, parent);
}

}  // namespace engine
