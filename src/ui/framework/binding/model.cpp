#include "ui/framework/binding/model.h"

namespace PimLibs::UI {

void Model::ShowIn(engine::SceneObject& item, std::string itemKey) {
    referenceObject = {item};
    dataBindContext = std::make_unique<DataBindContext>(item);
    key = std::move(itemKey);
    BindAll();
}

void Model::BindAll() {
    if (!dataBindContext) return;
    for (const auto& [name, value] : GetProperties()) dataBindContext->Set(key + "." + name, value);
}

void Model::BindProperty(std::string_view name) {
    if (!dataBindContext) return;
    for (const auto& [propertyName, value] : GetProperties())
        if (propertyName == name) dataBindContext->Set(key + "." + propertyName, value);
}

ModelRef FindModelByGameObject(const ModelList& models, const ViewObject& object) {
    for (const ModelRef& model : models)
        if (object.CompareViewObject(model->GetReferenceObject())) return model;
    return nullptr;
}

}  // namespace PimLibs::UI
