#include <algorithm>

#include "engine/scene/tree_tools.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_form.h"
#include "engine/ui/text_widget.h"
#include "engine/ui/texts.h"
#include "engine/ui/widget_call.h"

// The functions Connect and Check of screen_form.h.
namespace engine {

namespace {

bool IsOfTheGame(const Component* component) {
    return !component->DynamicType().qualified.starts_with("engine::");
}

constexpr bool kWithInactiveObjects = true;

// Only screens fill fields by name. In a figure or a gun, a field and a part may
// have the same name by coincidence.
bool IsPartOfScreen(const SceneObject& object) {
    return object.GetBelow<Box>(kWithInactiveObjects) || object.GetBelow<Widget>(kWithInactiveObjects) ||
           object.GetAbove<Box>() || object.GetAbove<Canvas>();
}

// Fields are filled by reading data, in which a reference is a text. Here the text is a number, and the
// reference leads to the object of this number, or to a component of the field's type.
class FoundByName final : public ReferenceFinder {
public:
    std::vector<SceneObject*> objects;

    // The component may also be below the object, as in pieces of the kit.
    Referable* Find(std::string_view number, const TypeInfo& type) override {
        SceneObject& object = *objects[static_cast<std::size_t>(*ParseInt(number))];
        if (object.IsA(type)) return &object;
        if (Component* component = object.GetBelow(type, kWithInactiveObjects)) return component;
        // The layout would add a missing box only later.
        if (type.IsA(Box::DescribedType())) return &object.Add(type);
        throw Error("the object of this name has no " + type.name);
    }
};

// The objects for a list: for the field "stars" these are "stars1", "stars2" and so on. If there are none,
// these are the children of the object "stars".
std::vector<SceneObject*> FindListed(const SceneObject& above, const std::string& name) {
    std::vector<SceneObject*> objects;
    while (SceneObject* next = FindNearestBelow(above, name + std::to_string(objects.size() + 1)))
        objects.push_back(next);
    if (!objects.empty()) return objects;
    if (const SceneObject* holder = FindNearestBelow(above, name))
        objects.assign(holder->Children().begin(), holder->Children().end());
    return objects;
}

// Fills one field by its name, unless data has filled it already.
void ConnectField(Component& component, const Field& field) {
    if (!field.type->target || field.staticAddress) return;  // no reference, or a static field
    const TypeInfo& type = field.type->target();
    if (&type != &SceneObject::DescribedType() && !type.IsA(Component::DescribedType())) return;
    void* const place = field.In(&component);
    const Value now = field.type->write(place);  // the field's value as data
    FoundByName found;
    if (now.IsNull()) {
        if (SceneObject* object = FindNearestBelow(component.Object(), field.name)) found.objects = {object};
    } else if (now.IsList() && std::ranges::all_of(now.AsList(), &Value::IsNull)) {
        found.objects = FindListed(component.Object(), field.name);
    }
    if (found.objects.empty() || !IsPartOfScreen(*found.objects.front())) return;
    Value::List numbers;
    for (std::size_t i = 0; i < found.objects.size(); ++i) numbers.push_back(std::to_string(i));
    field.type->read(place, now.IsList() ? numbers : numbers.front(), &found);
}

}  // namespace

void ScreenForm::Connect(SceneObject& top, const Template::Form::Report& report) {
    if (!top.GetBelow<Widget>(kWithInactiveObjects)) return;  // the template is no screen
    for (const Ref<Component>& component : top.GetAllBelow<Component>(kWithInactiveObjects)) {
        if (!IsOfTheGame(component.Get())) continue;
        component->DynamicType().EachField([&](const Field& field) {
            try {
                ConnectField(*component, field);
            } catch (const Error& error) {
                report(component->Object(),
                       component->DynamicType().name + "." + field.name + ": " + error.what());
            }
        });
    }
}

void ScreenForm::Check(SceneObject& top, const Template::Form::Report& report) {
    // Handlers are only checked in whole screens. A template that is a part of screens may call handlers of
    // these screens, which are not here.
    const bool isWholeScreen = top.Get<Canvas>() || std::ranges::any_of(top.Components(), IsOfTheGame);
    for (const Ref<Widget>& widget : top.GetAllBelow<Widget>(kWithInactiveObjects)) {
        SceneObject& object = widget->Object();
        if (const auto text = widget.As<TextWidget>(); text && text->TextId() && !Texts::Find(text->TextId()))
            report(object, Format("there is no text {0}", text->TextId()));
        if (!isWholeScreen) continue;
        widget->DynamicType().EachField([&](const Field& field) {
            if (field.type != &detail::TypeOfValue<WidgetCall>()) return;
            const auto& call = *static_cast<const WidgetCall*>(field.In(widget.Get()));
            if (call && !call.FindHandler(object))
                report(object, "nothing can do \"" + call.Operation() + "\"");
        });
    }
}

}  // namespace engine
