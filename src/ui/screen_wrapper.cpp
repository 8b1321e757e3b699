#include "ui/screen_wrapper.h"

#include <algorithm>

#include "ui/framework/view_manager.h"

namespace Orvale {

namespace {
std::vector<WrapperKind>& WrapperKinds() {
    static std::vector<WrapperKind> kinds;
    return kinds;
}
}  // namespace

const std::vector<WrapperKind>& WrapperKind::All() { return WrapperKinds(); }

bool WrapperKind::Register(WrapperKind kind) {
    WrapperKinds().push_back(kind);
    return true;
}

const WrapperKind* WrapperKind::Of(const engine::TypeInfo* type) {
    const auto typeOf = [](const WrapperKind& kind) { return &kind.type(); };
    const auto kind = std::ranges::find(All(), type, typeOf);
    return kind == All().end() ? nullptr : &*kind;
}

std::string WrapperKind::TemplatePath(const engine::TypeInfo& type) {
    const std::string name = type.name.substr(0, type.name.rfind("View"));
    return "UI/" + name + "/" + name;
}

engine::Ref<BaseView> WrapperKind::Live(const engine::TypeInfo& type, ViewLayerType layer) {
    const auto& manager = PimLibs::UI::ViewManager::GetInstance();
    return manager ? manager->GetView(type, layer).As<BaseView>() : nullptr;
}

void WrapperKind::Show(const engine::TypeInfo& type, ViewLayerType layer, ShowType showType,
                       ViewParams parameters) {
    const auto view = Live(type, layer);
    if (!view) return BaseView::Show(TemplatePath(type), showType, layer, std::move(parameters));
    if (!parameters.empty()) view->viewData = std::move(parameters);
    view->InitUI();
    view->StartView();
}

}  // namespace Orvale
