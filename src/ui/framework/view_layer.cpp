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

// Uses a closed view from the cache if there is one of this path. Otherwise makes a new view.
engine::Ref<View> ViewLayer::PushView(const std::string& path, ViewParams parameters) {
    ViewManager& manager = *ViewManager::GetInstance();
    const engine::Ref<View> cached = manager.GetCacheViewInstance(path);
    const engine::Ref<View> view = cached ? cached : manager.MakeView(path, Object());
    if (!view) return nullptr;
    // Opens the top bar and the background that the flow table names for this view, if any.
    view->GoTop();
    view->GoBackground();
    view->viewPath = path;
    view->viewData = std::move(parameters);
    Record({.kind = Step::Kind::Push, .path = path});
    PushView(*view);
    if (Controller* controller = view->GetController()) controller->InitUI();
    view->InitUI();
    // A new view calls StartView when its object starts. The object of a cached view started long ago, so the
    // call is made here, in the next frame.
    if (cached) {
        const auto start = [this, view] {
            if (view && GetViewIndex(view.Get()) >= 0) view->StartView();
        };
        engine::Timer::AfterReal(/*seconds=*/0, start, this);
    }
    view->UpdateAnimation();  // begins a new view's animation for opening in this frame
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
    const engine::Ref<View> replaced = GetCurrentView();
    const engine::Ref<View> view = PushView(path, std::move(parameters));
    if (!view) return nullptr;
    RemoveLastHistory();  // the push, which is only a part of this change
    Record({Step::Kind::Change, path, replaced ? replaced->viewPath : ""});
    RemoveView(replaced.Get());
    UpdateOrderLayer();
    return view;
}

void ViewLayer::PopView() {
    const engine::Ref<View> view = GetCurrentView();
    if (!view) return;
    Record({.kind = Step::Kind::Pop, .path = view->viewPath});
    RemoveView(view.Get());
}

void ViewLayer::RemoveView(View* view) {
    if (GetViewIndex(view) < 0) return;
    ViewManager::GetInstance()->DisposeView(*view);
    std::erase(listViews, engine::Ref(view));
}

// The name is misleading: the view stays on this layer, and moves to the top of it. The history doesn't
// change. So if the player goes back later, the view on top is closed, even if another one was opened last.
void ViewLayer::ChangeViewLayer(View& view) {
    const int position = GetViewIndex(&view);
    if (position < 1) return;  // the view is on top already, or not on this layer
    view.Object().SetPlaceAmongSiblings(Object().ChildCount() - 1);
    std::rotate(listViews.begin(), listViews.begin() + position, listViews.begin() + position + 1);
    UpdateOrderLayer();
}

// Draws each view over the views below it. The gaps between the numbers leave room for canvases inside a
// view.
void ViewLayer::UpdateOrderLayer() {
    constexpr int kOrdersPerLayer = 100, kOrdersPerView = 10;
    int order = engine::Index(layerType) * kOrdersPerLayer;
    for (auto view = listViews.rbegin(); view != listViews.rend(); ++view) {
        if (const auto canvas = (*view)->Get<engine::Canvas>()) canvas->SetOrder(order);
        order += kOrdersPerView;
    }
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

// Closes the view that was opened last, or opens the view again that was closed or replaced last. The history
// doesn't keep parameters, so such a view gets none.
bool ViewLayer::GoBackHistory() {
    if (history.empty()) return false;
    const Step step = history.back();
    history.pop_back();
    if (step.kind == Step::Kind::Push) {
        RemoveView(GetCurrentView().Get());
        if (const auto view = GetCurrentView()) view->OnActive();
    } else {
        const auto opened = step.kind == Step::Kind::Pop ? PushView(step.path) : ChangeView(step.replaced);
        if (opened) RemoveLastHistory();  // opening the view was recorded, but going back is no step itself
    }
    return true;
}

}  // namespace PimLibs::UI
