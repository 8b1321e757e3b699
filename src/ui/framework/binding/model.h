#pragma once

#include <memory>

#include "ui/framework/binding/data_bind_context.h"
#include "ui/framework/view_object.h"

namespace PimLibs::UI {

// The data of one item of a list on the screen. BindList and BindModel show it in a copy of a template. If
// the binder's itemKey is "item", a label in this template writes "{{item.Name}}" for the property Name.
class Model {
public:
    using Properties = std::vector<std::pair<std::string, std::any>>;

    virtual ~Model() = default;
    virtual Properties GetProperties() const = 0;  // the names and values that templates can show

    void ShowIn(engine::SceneObject& item, std::string itemKey);
    // After a change of the data, BindAll shows all properties again, and BindProperty only one. Both do
    // nothing before ShowIn was called.
    void BindAll();
    void BindProperty(std::string_view name);
    // The object in which the model is shown, or null.
    const ViewObject* GetReferenceObject() const { return dataBindContext ? &referenceObject : nullptr; }
    const std::string& GetKey() const { return key; }  // the `itemKey` that ShowIn was given

private:
    std::unique_ptr<DataBindContext> dataBindContext;
    ViewObject referenceObject;
    std::string key;
};

// The types in which a DataBindContext holds one model and a list of models.
using ModelRef = std::shared_ptr<Model>;
using ModelList = std::vector<ModelRef>;

// Returns the model that `object` shows, or null if it shows none of `models`.
ModelRef FindModelByGameObject(const ModelList& models, const ViewObject& object);

}  // namespace PimLibs::UI
