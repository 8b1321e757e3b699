#pragma once

#include <string>

#include "engine/core/describe.h"
#include "engine/scene/scene_object.h"

namespace engine {

// What data lets a widget do: call an operation of a component by its described name. In data "OnBuyClick",
// which is looked for from the widget's object upward, or
//
//     { "call": "OnTabClick", "with": 2, "on": "../Tabs" }
class WidgetCall {
public:
    explicit operator bool() const { return !operation.empty(); }
    // `value` goes to an operation that wants one, when data names none.
    void Run(SceneObject& from, const Value& value = {}) const;
    const std::string& Operation() const { return operation; }
    Component* FindHandler(SceneObject& from) const;  // nothing when none has the operation

private:
    friend void ReadValue(WidgetCall& field, const Value& value, ReferenceFinder* finder);
    friend Value WriteValue(const WidgetCall& field);
    friend void Redirect(WidgetCall& field, detail::Replace replace, void* context);

    std::string operation;
    Value argument;
    Ref<SceneObject> target;
};

void ReadValue(WidgetCall& field, const Value& value, ReferenceFinder* finder);
Value WriteValue(const WidgetCall& field);
void Redirect(WidgetCall& field, detail::Replace replace, void* context);

}  // namespace engine
