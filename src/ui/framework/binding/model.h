#pragma once

#include <memory>

#include "ui/framework/binding/data_bind_context.h"
#include "ui/framework/view_object.h"

namespace PimLibs::UI {

// What one item of a bound list shows. With the binder's key "item", its property Name is "{{item.Name}}".
class Model {
public:
    using Properties = std::vector<std::pair<std::string, std::any>>;

    virtual ~Model() = default;
    virtual Properties GetProperties() const = 0;

    void ShowIn(engine::SceneObject& item, std::string itemKey);
    // These do nothing before it is shown.
    void BindAll();
    void BindProperty(std::string_view name);
    const ViewObject* GetReferenceObject() const { return dataBindContext ? &referenceObject : nullptr; }
    const std::string& GetKey() const { return key; }

private:
    std::unique_ptr<DataBindContext> dataBindContext;
    ViewObject referenceObject;
    std::string key;
};

// As they are written into a context.
using ModelRef = std::shared_ptr<Model>;
using ModelList = std::vector<ModelRef>;

ModelRef FindModelByGameObject(const ModelList& models, const ViewObject& object);

}  // namespace PimLibs::UI
