#include "ui/framework/view_layer.h"

#include <algorithm>

#include "engine/core/timer.h"
#include "engine/ui/canvas.h"
#include "ui/framework/view_manager.h"

namespace PimLibs::UI {

DESCRIBE(ViewLayer, layerType)

engine::Ref<View> ViewLayer::GetView(const engine::TypeInfo& exactType) const {
    for (const auto& view : listViews)
        if (&view->DynamicType() == &exactType) return view;
    return nullptr;
}

int ViewLayer::GetViewIndex(const View* view) const {
    const auto place = std::ranges::find(listViews, view, &engine::Ref<View>::Get);
    return place == listViews.end() ? -1 : static_cast<int>(place - listViews.begin());
}

engine::Ref<View> ViewLayer::PushView(const std::string& path, ViewParams parameters) {
    ViewManager& manager = *ViewManager::GetInstance();
    const engine::Ref<View> cached = manager.GetCacheViewInstance(path);
    const engine::Ref<View> view = cached ? cached : manager.MakeView(path, Object());
    if (!view) return nullptr;
    view->GoTop();
    view->GoBackground();
    view->viewPath = path;
    view->viewData = std::move(parameters);
    Record({Step::Kind::Push, path, {}});
    PushView(*view);
    if (Controller* controller = view->GetController()) controller->InitUI();
    view->InitUI();
    // Only a new one starts by itself.
    if (cached) {
        const auto start = [this, view] {
            if (view && GetViewIndex(view.Get()) >= 0) view->StartView();
        };
        engine::Timer::AfterReal(0, start, this);
    }
    view->UpdateAnimation();
    return view;
}

void ViewLayer::PushView(View& view) {
    view.Object().SetParent(&Object(), engine::SceneObject::Keep::Local);
    view.layerType = layerType;
    view.InitRelativeView();
    listViews.insert(listViews.begin(), view);
    UpdateOrderLayer();
}

engine::Ref<View> ViewLayer::ChangeView(const std::string& path, ViewParams parameters) {
    const engine::Ref<View> before = GetCurrentView();
    const engine::Ref<View> view = PushView(path, std::move(parameters));
    if (!view) return nullptr;
    RemoveLastHistory();
    Record({Step::Kind::Change, path, before ? before->viewPath : ""});
    RemoveView(before.Get());
    UpdateOrderLayer();
    return view;
}

void ViewLayer::PopView() {
    const engine::Ref<View> view = GetCurrentView();
    if (!view) return;
    Record({Step::Kind::Pop, view->viewPath, {}});
    RemoveView(view.Get());
}

void ViewLayer::RemoveView(View* view) {
    if (GetViewIndex(view) < 0) return;
    ViewManager::GetInstance()->DisposeView(*view);
    std::erase(listViews, engine::Ref(view));
}

// The history stays as it is: going back from a push pops whatever is on top.
void ViewLayer::ChangeViewLayer(View& view) {
    const int position = GetViewIndex(&view);
    if (position < 1) return;
    view.Object().SetPlaceAmongSiblings(Object().ChildCount() - 1);
    std::rotate(listViews.begin(), listViews.begin() + position, listViews.begin() + position + 1);
    UpdateOrderLayer();
}

void ViewLayer::UpdateOrderLayer() {
    int order = engine::Index(layerType) * 100;
    for (auto view = listViews.rbegin(); view != listViews.rend(); ++view, order += 10)
        if (const auto canvas = (*view)->Get<engine::Canvas>()) canvas->SetOrder(order);
}

// ---- History

void ViewLayer::Record(Step step) {
    constexpr std::size_t kLongest = 20;
    history.push_back(std::move(step));
    if (history.size() > kLongest) history.erase(history.begin());
}

void ViewLayer::RemoveLastHistory() {
    if (!history.empty()) history.pop_back();
}

std::vector<std::string> ViewLayer::GetHistory() const {
    std::vector<std::string> paths;
    for (auto step = history.rbegin(); step != history.rend(); ++step) paths.push_back(step->path);
    return paths;
}

bool ViewLayer::GoBackHistory() {
    if (history.empty()) return false;
    const Step step = history.back();
    history.pop_back();
    // Undoing a step is none itself.
    if (step.kind == Step::Kind::Push) {
        RemoveView(GetCurrentView().Get());
        if (const auto view = GetCurrentView()) view->OnActive();
    } else {
        const auto opened = step.kind == Step::Kind::Pop ? PushView(step.path) : ChangeView(step.replaced);
        if (opened) RemoveLastHistory();
    }
    return true;
}

}  // namespace PimLibs::UI
