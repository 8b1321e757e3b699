#include "ui/framework/binding/bind_property.h"

#include "engine/ui/text_widget.h"

namespace PimLibs::UI::DataBind {

DESCRIBE(BindProperty, source, sourceProperty, destination, destinationProperty, updateMethod)

void BindProperty::UpdateBind() {
    if (sourceProperty.empty() || destinationProperty.empty()) return;
    const engine::Field* from = source->DynamicType().FindField(sourceProperty);
    const engine::Field* to = destination->DynamicType().FindField(destinationProperty);
    if (!from || !to) return;
    const void* const read = from->In(source.Get());
    if (from->type == to->type && !to->type->isText) return to->type->copy(to->In(destination.Get()), read);
    engine::Value value = from->type->write(read);
    if (to->type->isText && !value.IsText()) value = value.ToJson();
    // A label has to know that its text is another.
    if (const auto label = destination.As<engine::TextWidget>(); label && destinationProperty == "text")
        label->SetText(value.AsText());
    else
        to->type->read(to->In(destination.Get()), value, nullptr);
}

}  // namespace PimLibs::UI::DataBind
