#pragma once

#include <string>

#include "engine/core/describe.h"
#include "engine/scene/scene_object.h"

namespace engine {

// A call that data gives a widget, for example for a click. Data names an operation, which is a function that
// the DESCRIBE of a component lists. Usually data contains only the name, "OnBuyClick". Then the component is
// looked for from the widget's object upward. Data can also name an argument and the object of the component:
//
//     { "call": "OnTabClick", "with": 2, "on": "../Tabs" }
class WidgetCall {
public:
    explicit operator bool() const { return !operation.empty(); }
    // Calls the operation, or does nothing if data gave no call. If no component has the operation, this
    // raises an error. `from` is the widget's object. `value` is the argument if data names none, such as the
    // new value of a slider; operations without parameters ignore it.
    void Run(SceneObject& from, const Value& value = {}) const;
    const std::string& Operation() const { return operation; }
    Component* FindHandler(SceneObject& from) const;  // nullptr if no component has the operation

private:
    friend void ReadValue(WidgetCall& field, const Value& value, ReferenceFinder* finder);
    friend Value WriteValue(const WidgetCall& field);
    friend void Redirect(WidgetCall& field, detail::Replace replace, void* context);  // see describe.h

    std::string operation;
    Value argument;           // null if data names none
    Ref<SceneObject> target;  // absent if the component is looked for from the widget upward
};

void ReadValue(WidgetCall& field, const Value& value, ReferenceFinder* finder);
Value WriteValue(const WidgetCall& field);
void Redirect(WidgetCall& field, detail::Replace replace, void* context);

}  // namespace engine
