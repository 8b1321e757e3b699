#include "ui/framework/binding/bind_property.h"

#include "engine/ui/text_widget.h"

namespace PimLibs::UI::DataBind {

DESCRIBE(BindProperty, source, sourceProperty, destination, destinationProperty, updateMethod)

namespace {

std::pair<engine::Component*, const engine::Field*> PropertyOf(const engine::Ref<engine::SceneObject>& object,
                                                               std::string_view name) {
    if (!object) return {};
    for (engine::Component* component : object->Components())
        if (const engine::Field* field = component->DynamicType().FindField(name)) return {component, field};
    return {};
}

}  // namespace

void BindProperty::UpdateBind() {
    const auto [giver, from] = PropertyOf(source, sourceProperty);
    const auto [taker, to] = PropertyOf(destination, destinationProperty);
    if (!from || !to) return;
    const void* const read = from->In(giver);
    if (from->type == to->type && !to->type->isText) return to->type->copy(to->In(taker), read);
    engine::Value value = from->type->write(read);
    if (to->type->isText && !value.IsText()) value = value.ToJson();
    // A label has to know that its text is another.
    if (const auto label = engine::Ref(taker).As<engine::TextWidget>();
        label && destinationProperty == "text")
        label->SetText(value.AsText());
    else
        to->type->read(to->In(taker), value, nullptr);
}

}  // namespace PimLibs::UI::DataBind
