#include "ui/framework/binding/bind_property.h"

#include "engine/ui/text_widget.h"

namespace PimLibs::UI::DataBind {

DESCRIBE(BindProperty, source, sourceProperty, destination, destinationProperty, updateMethod)

namespace {

// The object's first component that has a field of this name, and the field. Both are null if there is none.
std::pair<engine::Component*, const engine::Field*> PropertyOf(const engine::Ref<engine::SceneObject>& object,
                                                               std::string_view name) {
    if (!object) return {};
    for (engine::Component* component : object->Components())
        if (const engine::Field* field = component->DynamicType().FindField(name)) return {component, field};
    return {};
}

}  // namespace

void BindProperty::UpdateBind() {
    const auto [sourceComponent, from] = PropertyOf(source, sourceProperty);
    const auto [targetComponent, to] = PropertyOf(destination, destinationProperty);
    if (!from || !to) return;
    const void* const sourceData = from->In(sourceComponent);
    void* const targetData = to->In(targetComponent);
    if (from->type == to->type && !to->type->isText) return to->type->copy(targetData, sourceData);
    // Texts, and fields of different types, are copied by way of a JSON value.
    engine::Value value = from->type->write(sourceData);
    if (to->type->isText && !value.IsText()) value = value.ToJson();
    // A label must be told about its new text, or it goes on showing the old one.
    const auto label = engine::Ref(targetComponent).As<engine::TextWidget>();
    if (label && destinationProperty == "text")
        label->SetText(value.AsText());
    else
        to->type->read(targetData, value, /*finder=*/nullptr);  // raises an error for references to objects
}

}  // namespace PimLibs::UI::DataBind
