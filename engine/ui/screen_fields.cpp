#include <algorithm>

#include "engine/scene/tree_tools.h"
#include "engine/ui/canvas.h"
#include "engine/ui/screen_form.h"
#include "engine/ui/text_widget.h"
#include "engine/ui/texts.h"
#include "engine/ui/widget_call.h"

namespace engine {

namespace {

bool IsOfTheGame(const Component* component) {
    return !component->DynamicType().qualified.starts_with("engine::");
}

// Figures and guns have fields and parts of one name too, by chance.
bool IsPartOfScreen(const SceneObject& object) {
    return object.GetBelow<Box>(true) || object.GetBelow<Widget>(true) || object.GetAbove<Box>() ||
           object.GetAbove<Canvas>();
}

// Hands a field what was found for it, by number.
class FoundByName final : public ReferenceFinder {
public:
    std::vector<SceneObject*> objects;

    // A piece of the kit may hold the wanted widget further below.
    Referable* Find(std::string_view number, const TypeInfo& type) override {
        SceneObject& object = *objects[static_cast<std::size_t>(*ParseInt(number))];
        if (object.IsA(type)) return &object;
        if (Component* component = object.GetBelow(type, true)) return component;
        if (type.IsA(Box::DescribedType())) return &object.Add(type);
        throw Error("the object of this name has no " + type.name);
    }
};

// A list "stars" takes "stars1", "stars2" and so on, else the children of "stars".
std::vector<SceneObject*> FindListed(const SceneObject& above, const std::string& name) {
    std::vector<SceneObject*> objects;
    while (SceneObject* next = FindNearestBelow(above, name + std::to_string(objects.size() + 1)))
        objects.push_back(next);
    if (const SceneObject* holder = objects.empty() ? FindNearestBelow(above, name) : nullptr)
        objects.assign(holder->Children().begin(), holder->Children().end());
    return objects;
}

void ConnectField(Component& component, const Field& field) {
    if (!field.type->target || field.staticAddress) return;
    const TypeInfo& type = field.type->target();
    if (&type != &SceneObject::DescribedType() && !type.IsA(Component::DescribedType())) return;
    void* const place = field.In(&component);
    const Value now = field.type->write(place);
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
    if (!top.GetBelow<Widget>(true)) return;
    for (const Ref<Component>& component : top.GetAllBelow<Component>(true)) {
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
    // The handlers of a mere part lie in the screens that take it in.
    const bool isWhole = top.Get<Canvas>() || std::ranges::any_of(top.Components(), IsOfTheGame);
    for (const Ref<Widget>& widget : top.GetAllBelow<Widget>(true)) {
        SceneObject& object = widget->Object();
        if (const auto text = widget.As<TextWidget>(); text && text->TextId() && !Texts::Find(text->TextId()))
            report(object, Format("there is no text {0}", text->TextId()));
        if (!isWhole) continue;
        widget->DynamicType().EachField([&](const Field& field) {
            if (field.type != &detail::TypeOfValue<WidgetCall>()) return;
            const auto& call = *static_cast<const WidgetCall*>(field.In(widget.Get()));
            if (call && !call.FindHandler(object))
                report(object, "nothing can do \"" + call.Operation() + "\"");
        });
    }
}

}  // namespace engine
