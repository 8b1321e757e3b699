#include "ui/framework/view_manager.h"

#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "ui/framework/binding/data_bind_context.h"
#include "ui/framework/block_view.h"
#include "ui/framework/dialogs.h"
#include "ui/framework/localization/localization_system.h"
#include "ui/framework/resource_system.h"
#include "ui/framework/scripts/action.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/utilities.h"
#include "ui/framework/view_flow_data.h"
#include "ui/framework/view_layer.h"

namespace PimLibs::UI {

using engine::Ref, engine::SceneObject;

DESCRIBE(ViewManager, FlowData, CanvasScaleWidth, CanvasScaleHeight)

namespace {

engine::PerRun<Ref<ViewManager>> startedManager;

constexpr int kBehindAllLayers = -1000;  // the canvas order of a view that is being preloaded
constexpr int kTutorialLayers = 3;

// An empty object that fills its parent.
Ref<SceneObject> AddCover(std::string name, SceneObject& parent) {
    const auto cover = SceneObject::Create(std::move(name), &parent);
    cover->Add<engine::Box>();
    UIUtilities::StretchRectTransform(*cover);
    return cover;
}

// Gives the event to the nested views and then to the view itself. Stops when a view has dealt with the
// event, and then returns true.
bool Forward(View& view, IEventSender* sender, UIEventType type, std::string_view name,
             const EventParams& parameters) {
    if (!view.IsActive()) return false;
    for (int i = 0; i < view.GetChildViewCount(); ++i)
        if (const auto child = view.GetChildView(i); child && Forward(*child, sender, type, name, parameters))
            return true;
    IEventReceiver* receiver = view.GetEventReceiver();
    return receiver && receiver->OnEvent(sender, type, name, parameters);
}

}  // namespace

const Ref<ViewManager>& ViewManager::GetInstance() { return *startedManager; }

void ViewManager::OnCreate() {
    Object().Root().Persist();  // so this object stays when the scene changes
    cacheViewParent = SceneObject::Create("_Cache", &Object());
}

// Makes the layers. Three of them hold only a BlockView, which catches all touches while it is switched on.
void ViewManager::OnSceneStart() {
    *startedManager = this;
    EventManager::GetInstance().RegisterEventReceiver(*this);
    for (int i = 0; i < engine::Index(Layer::Count); ++i) {
        viewLayers.push_back(SceneObject::Create(engine::ToText(Layer{i}), &Object())->Add<ViewLayer>());
        viewLayers.back()->layerType = Layer{i};
    }
    for (const Layer layer : {Layer::Tutorial, Layer::TutorialBlock, Layer::BlockEvent}) AddBlocker(layer);
    // The tutorial's BlockView is always active, because tutorials put their own objects below it. To block
    // touches, only its invisible picture is switched.
    EnableTutorialView(true);
    BlockEventForTutorial(false);
    InitTutorialLayer();
    if (FlowData && !FlowData->GetStartView().empty())
        PushView(FlowData->GetStartView(), FlowData->GetStartLayerType());
}

void ViewManager::OnFrame() {
    FollowScripts();
    AgeCache();
    EventManager::GetInstance().Update();
}

void ViewManager::OnDestroy() { EventManager::GetInstance().UnRegisterEventReceiver(*this); }

// Gives the event to the current view of each layer, from front to back. Stops when a view has dealt with it.
bool ViewManager::OnEvent(IEventSender* sender, UIEventType type, std::string_view name,
                          const EventParams& parameters) {
    for (auto layer = viewLayers.rbegin(); layer != viewLayers.rend(); ++layer)
        if (const auto view = (*layer)->GetCurrentView();
            view && Forward(*view, sender, type, name, parameters))
            return true;
    return false;
}

// ---- Opening and closing

// Calls one function of all listeners.
void ViewManager::Tell(void (IViewStateListenser::*function)(View&), const Ref<View>& view) {
    if (!view) return;
    for (IViewStateListenser* listener : std::vector(viewStateListener)) (listener->*function)(*view);
}

void ViewManager::AddViewStateListener(IViewStateListenser& listener) {
    RemoveViewStateListener(listener);
    viewStateListener.push_back(&listener);
}

void ViewManager::RemoveViewStateListener(IViewStateListenser& listener) {
    std::erase(viewStateListener, &listener);
}

Ref<View> ViewManager::PushView(const std::string& path, Layer layer, ViewParams parameters) {
    const auto view = GetViewLayer(layer).PushView(path, std::move(parameters));
    Tell(&IViewStateListenser::OnPushView, view);
    return view;
}

// OnPopView is called first. So listeners hear of the old view even if there is no template at `path`, and
// the view stays open.
Ref<View> ViewManager::ChangeView(const std::string& path, Layer layer, ViewParams parameters) {
    Tell(&IViewStateListenser::OnPopView, GetCurrentView(layer));
    const auto view = GetViewLayer(layer).ChangeView(path, std::move(parameters));
    Tell(&IViewStateListenser::OnChangeView, view);
    return view;
}

void ViewManager::PopView(Layer layer) {
    Tell(&IViewStateListenser::OnPopView, GetCurrentView(layer));
    GetViewLayer(layer).PopView();
}

void ViewManager::RemoveView(View* view, Layer layer) {
    if (GetViewLayer(layer).GetViewIndex(view) < 0) return;
    Tell(&IViewStateListenser::OnRemoveView, view);
    GetViewLayer(layer).RemoveView(view);
}

void ViewManager::PopAllView(Layer layer) {
    while (GetCurrentView(layer)) PopView(layer);
}

// The first of these two functions closes views until one of the given type is on top. The second closes the
// given view itself, and only if it is on top.

void ViewManager::PopToView(const engine::TypeInfo& exactType, Layer layer) {
    while (GetCurrentView(layer) && &GetCurrentView(layer)->DynamicType() != &exactType) PopView(layer);
}

void ViewManager::PopToView(const View* view, Layer layer) {
    if (view && GetCurrentView(layer).Get() == view) PopView(layer);
}

Ref<Question> ViewManager::PushQuestion(const std::string& textKey, Layer layer, const std::string& path,
                                        ViewParams parameters) {
    return PushDialog(Question::DescribedType(), textKey, layer, path, std::move(parameters)).As<Question>();
}

Ref<Message> ViewManager::PushMessage(const std::string& textKey, Layer layer, const std::string& path,
                                      ViewParams parameters) {
    return PushDialog(Message::DescribedType(), textKey, layer, path, std::move(parameters)).As<Message>();
}

// Opens the dialog from the template at `path`, which must have a component of the class `kind`. The dialog's
// label shows the value "message". OnPushView is not called for dialogs.
Ref<View> ViewManager::PushDialog(const engine::TypeInfo& kind, const std::string& textKey, Layer layer,
                                  const std::string& path, ViewParams parameters) {
    const auto view = GetViewLayer(layer).PushView(path, std::move(parameters));
    if (!view) return nullptr;
    view->GetDataBindContext()->Set("message", LocalizationSystem::Instance().GetText(textKey));
    if (view->IsA(kind)) return view;
    engine::log::Error(kind.name + " '" + path + "' must inherit " + kind.name);
    GetViewLayer(layer).PopView();
    return nullptr;
}

// ---- Open views

ViewLayer& ViewManager::GetViewLayer(Layer layer) const { return *viewLayers.at(engine::Index(layer)); }
Ref<View> ViewManager::GetCurrentView(Layer layer) const { return GetViewLayer(layer).GetCurrentView(); }
int ViewManager::GetViewCount(Layer layer) const { return GetViewLayer(layer).GetViewCount(); }
Ref<View> ViewManager::GetView(const engine::TypeInfo& exactType, Layer layer) const {
    return GetViewLayer(layer).GetView(exactType);
}
Ref<View> ViewManager::GetView(int position, Layer layer) const {
    return GetViewLayer(layer).GetView(position);
}

Ref<View> ViewManager::GetNearestView(const View* view, Layer layer) const {
    const int below = GetViewLayer(layer).GetViewIndex(view) + 1;
    return below > 0 && below < GetViewCount(layer) ? GetView(below, layer) : nullptr;
}

Ref<View> ViewManager::Checked(Ref<View> view, const engine::TypeInfo& type) {
    if (view && !view->IsA(type))
        throw engine::Error("the view " + view->GetPath() + " is not a " + type.name);
    return view;
}

std::vector<std::string> ViewManager::GetHistory(Layer layer) const {
    return GetViewLayer(layer).GetHistory();
}
bool ViewManager::GoBackHistory(Layer layer) { return GetViewLayer(layer).GoBackHistory(); }
void ViewManager::RemoveLastHistory(Layer layer) { GetViewLayer(layer).RemoveLastHistory(); }

// ---- The flow table

std::string ViewManager::GetFlowData(std::string_view viewName, std::string_view key) const {
    const auto* entry = FlowData ? FlowData->GetView(viewName) : nullptr;
    return entry ? entry->GetValue(key) : "";
}

std::vector<std::string> ViewManager::GetAction(std::string_view viewName, std::string_view key) const {
    const auto* entry = FlowData ? FlowData->GetView(viewName) : nullptr;
    return entry ? entry->GetListValue(key) : std::vector<std::string>();
}

bool ViewManager::CanBack(std::string_view viewName) const {
    const auto* entry = FlowData ? FlowData->GetView(viewName) : nullptr;
    return !entry || entry->CanBack;
}

// ---- Blocking input

void ViewManager::AddBlocker(Layer layer) {
    const auto object = SceneObject::Create("BlockLayer", &GetViewLayer(layer).Object());
    object->SetActive(false);
    object->Add<engine::Canvas>()->SetReferenceSize(
        {static_cast<float>(CanvasScaleWidth), static_cast<float>(CanvasScaleHeight)});
    const auto view = object->Add<BlockView>();
    view->RaycastImage = AddCover("RaycastImage", *object);
    view->RaycastImage->Add<engine::Image>()->SetColour(engine::Colour::Clear());
    GetViewLayer(layer).PushView(*view);
}

void ViewManager::ShowBlocker(Layer layer, bool show) {
    if (const auto view = GetCurrentView(layer)) view->Object().SetActive(show);
}

void ViewManager::BlockEvent(bool block) {
    isBlockEvent = block;
    ShowBlocker(Layer::BlockEvent, block);
}

void ViewManager::BlockEventForTutorial(bool block) {
    isTutorialBlockEvent = block;
    if (const auto view = GetCurrentView(Layer::Tutorial).As<BlockView>())
        view->RaycastImage->SetActive(block);
}

void ViewManager::InitTutorialLayer() {
    SceneObject& parent = GetCurrentView(Layer::Tutorial)->Object();
    for (int i = 0; i < kTutorialLayers; ++i)
        tutorialLayer.push_back({AddCover("Layer " + std::to_string(i), parent)});
}

// Runs the scripts, and blocks touches while a script wants this. BlockEvent and scripts use the same
// blocker, so while BlockEvent has switched it on, scripts don't change it.
void ViewManager::FollowScripts() {
    auto& scripts = UISystem::GetAction();
    scripts.UpdateAction();
    const bool concernsScripts = scripts.IsRun() || isActionBlockEvent;
    if (isBlockEvent || !concernsScripts) return;
    isActionBlockEvent = scripts.IsRun() && scripts.IsBlockEvent();
    BlockEventForAction(isActionBlockEvent);
}

// ---- Caches for templates and closed views

engine::TemplateRef ViewManager::LoadViewPrefab(const std::string& path) {
    if (const auto known = cacheViewPrefab.find(path); known != cacheViewPrefab.end()) return known->second;
    const bool isInBundle = path.starts_with("bundle/");
    const engine::TemplateRef loaded =
        isInBundle ? ResourceSystem::Load<engine::Template>(engine::Replace(path, "bundle/", ""))
                   : engine::Template::Named(path);
    cacheViewPrefab[path] = loaded;
    return loaded;
}

void ViewManager::CacheAllViewPrefab() {
    if (!FlowData) return;
    ClearCacheViewPrefab();
    for (int i = 0; i < FlowData->GetNumView(); ++i) {
        const std::string& path = FlowData->GetViewByID(i).Path;
        cacheViewPrefab[path] = engine::Template::Named(path);
    }
}

Ref<View> ViewManager::MakeView(const std::string& path, SceneObject& parent) {
    const auto original = path.empty() ? nullptr : LoadViewPrefab(path);  // the template
    const bool hasView = original && original->Content().Get<View>();
    return hasView ? original->Clone(&parent)->Get<View>() : nullptr;
}

Ref<View> ViewManager::GetCacheViewInstance(const std::string& path) {
    const auto entry = cacheViewInstance.extract(path);
    return entry ? entry.mapped() : nullptr;
}

// Makes and initialises the view now, so that it opens more quickly later.
void ViewManager::PreloadView(const std::string& path, ViewParams parameters) {
    const Ref<View> cached = GetCacheViewInstance(path);
    const Ref<View> view = cached ? cached : MakeView(path, *cacheViewParent);
    if (!view) return;
    if (const auto canvas = view->Get<engine::Canvas>()) canvas->SetOrder(kBehindAllLayers);
    view->viewPath = path;
    view->viewData = std::move(parameters);
    view->layerType = Layer::None;
    view->InitUI();
    if (cached) view->StartView();  // a new view does this itself when its object starts
    StartRoutine(KeepPreloaded(view));
}

// Puts the view into the cache at the end of the next frame, when the view's object has started.
engine::Routine<> ViewManager::KeepPreloaded(Ref<View> view) {
    co_await engine::NextFrame();
    co_await engine::EndOfFrame();
    if (view) DisposeView(*view, /*keepForEver=*/true);
}

void ViewManager::DisposeView(View& view, bool keepForEver) {
    view.DisposeView();
    if (view.CacheTime == 0 && !keepForEver) return view.Object().Destroy();
    view.cacheTimer = keepForEver ? View::kKeptForEver : view.CacheTime;
    view.Object().SetActive(false);
    view.Object().SetParent(cacheViewParent.Get(), SceneObject::Keep::Local);
    // The cache holds one view for each path.
    const Ref<View> older = std::exchange(cacheViewInstance[view.viewPath], view);
    if (older) older->Object().Destroy();
}

// Destroys the views that have been in the cache for their whole CacheTime.
void ViewManager::AgeCache() {
    std::erase_if(cacheViewInstance, [](const auto& entry) {
        const Ref<View>& view = entry.second;
        if (!view) return true;
        if (view->cacheTimer == View::kKeptForEver) return false;
        view->cacheTimer -= engine::Time::Delta();
        if (view->cacheTimer <= 0) view->Object().Destroy();
        return view->cacheTimer <= 0;
    });
}

}  // namespace PimLibs::UI
