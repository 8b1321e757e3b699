#include "ui/framework/binding/data_bind_context.h"

#include "ui/framework/binding/bind_property.h"
#include "ui/framework/binding/binders.h"
#include "ui/framework/view.h"

namespace PimLibs::UI {

DESCRIBE(IBindable)

namespace {
// Searches all objects below `parent`. The object of a nested view is searched too, but not the objects below
// it, because they belong to that view's own context.
template <class T>
void CollectBinders(const engine::SceneObject& parent, std::vector<engine::Ref<T>>& found) {
    for (const engine::SceneObject* child : parent.Children()) {
        if (const auto binder = child->Get<T>()) found.push_back(binder);
        if (!child->Get<View>()) CollectBinders(*child, found);
    }
}
}  // namespace

template <class T>
std::vector<engine::Ref<T>> DataBindContext::GetComponents() const {
    std::vector<engine::Ref<T>> found;
    if (component || object) CollectBinders(component ? component->Object() : *object, found);
    return found;
}

void DataBindContext::Set(const std::string& key, std::any value) {
    if (!value.has_value()) return;
    dataContext[key] = std::move(value);
    BindChanged(key);
    contextChanged.Raise(key);
}

// Calls the binders that show this value. A binder can disappear during this loop: BindList destroys its old
// items, and the binders on them.
void DataBindContext::BindChanged(std::string_view key) {
    for (const auto& binder : GetComponents<IBindable>())
        if (binder && (binder->Key().empty() || binder->Key() == key)) binder->Bind(dataContext);
}

void DataBindContext::BindAll() {
    for (const auto& binder : GetComponents<IBindable>())
        if (binder) binder->Bind(dataContext);
}

void DataBindContext::BindTextLocalize() {
    for (const auto& text : GetComponents<DataBind::BindText>()) text->Bind(dataContext);
}

void DataBindContext::UpdateBindProperty() {
    for (const auto& property : GetComponents<DataBind::BindProperty>())
        property->UpdateAt(DataBind::BindProperty::UpdateMethod::OnCallBind);
}

std::vector<std::string> DataBindContext::GetAllKeys() const {
    std::vector<std::string> keys;
    for (const auto& binder : GetComponents<IBindable>()) {
        if (!binder->Key().empty()) keys.push_back(binder->Key());
        for (std::string& key : binder->Keys()) keys.push_back(std::move(key));
    }
    return keys;
}

}  // namespace PimLibs::UI
