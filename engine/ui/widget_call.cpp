/*
 * Reads a widget's call from data, finds the component that has the operation and runs it there.
 * The component is looked up anew at each Run, so it may change between two calls.
 */
#include "engine/ui/widget_call.h"

#include "engine/scene/component.h"

namespace engine {

namespace {

// The first match in component order wins; whether the component is enabled isn't asked.
Component* FindComponentThatCan(SceneObject& object, std::string_view operation) {
    for (Component* component : object.Components())
        if (component->DynamicType().FindOperation(operation)) return component;
    return nullptr;
}

}  // namespace

Component* WidgetCall::FindHandler(SceneObject& from) const {
    // With a target, the search stays on that object and doesn't climb to its parents.
    if (target) return FindComponentThatCan(*target, operation);
    for (SceneObject* object = &from; object; object = object->Parent())
        if (Component* component = FindComponentThatCan(*object, operation)) return component;
    return nullptr;
}

void WidgetCall::Run(SceneObject& from, const Value& value) const {
    if (operation.empty()) return;
    Component* component = FindHandler(from);
    if (!component)
        throw Error("nothing " + (target ? "on " + target->Path() : "above " + from.Path()) + " can do \"" +
                    operation + "\"");
    // An argument from data replaces the widget's value: with "with": 2, a slider's new value is
    // not passed on.
    component->Call(operation, {argument.IsNull() ? value : argument});
}

void ReadValue(WidgetCall& field, const Value& value, ReferenceFinder* finder) {
    // Starts from an empty call, so nothing of an earlier value remains and null means no call.
    field = {};
    if (value.IsNull()) return;
    if (value.IsText()) {
        field.operation = value.AsText();
        return;
    }
    for (const auto& [name, member] : value.AsObject()) {
        if (name == "call")
            field.operation = member.AsText();
        else if (name == "with")
            field.argument = member;
        else if (name == "on")
            detail::Read(field.target, member, finder);
        else
            throw Error("a call has no member \"" + name + "\"");
    }
}

// Writes the object form even for a bare name: "OnBuyClick" becomes {"call": "OnBuyClick"}, which
// ReadValue reads as the same call.
Value WriteValue(const WidgetCall& field) {
    Value::Members members{{"call", field.operation}};
    if (!field.argument.IsNull()) members.emplace_back("with", field.argument);
    if (field.target) members.emplace_back("on", detail::WriteReference(field.target.Get()));
    return members;
}

void Redirect(WidgetCall& field, detail::Replace replace, void* context) {
    detail::RedirectAll(field.target, replace, context);
}

}  // namespace engine
