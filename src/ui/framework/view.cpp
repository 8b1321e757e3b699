#include "ui/framework/view.h"

#include <set>

#include "engine/core/per_run.h"
#include "engine/text/format.h"
#include "ui/framework/animation/animation_control.h"
#include "ui/framework/binding/binders.h"
#include "ui/framework/block_view.h"
#include "ui/framework/localization/localization_system.h"
#include "ui/framework/presenters/view_presenter.h"
#include "ui/framework/scripts/action.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/view_manager.h"

namespace PimLibs::UI {

DESCRIBE(View, ViewName, UIAnimationIn, UIAnimationOut, UIAnimationIdle, CacheTime)
DESCRIBE(ChildView)
DESCRIBE(BlockView)

namespace {
// The view manager has two blockers, which catch all touches: one for animations of views in general, and one
// for those during a tutorial. Each of them stays until all animations in its set have ended. The sets hold
// animations of all views.
engine::PerRun<std::set<const Animation::IAnimationControl*>> blockAnims, blockTutorialAnims;

ViewManager& TheManager() { return *ViewManager::GetInstance(); }
}  // namespace

DataBindContext* Controller::GetDataBindContext() const { return View->GetDataBindContext(); }

View::View() : dataBindContext(std::make_unique<DataBindContext>(*this)) {}
View::~View() { language.Dispose(); }

// ---- The steps of a view's life

void View::InitUI() { Action("OnInit"); }

// ViewLayer calls the controller's InitUI for each view that it opens, but not for nested views.
void ChildView::InitUI() {
    if (Controller) Controller->InitUI();
    View::InitUI();
}

void View::StartView() {
    language.Dispose();
    language = LocalizationSystem::Instance().Subscribe([self = engine::Ref(this)](const std::string&) {
        if (self) self->dataBindContext->BindTextLocalize();
    });
    if (Controller) Controller->Start();
    currentAnimationState = EAnimationState::AnimIn;
}

void View::UpdateView() {
    UpdateAnimation();
    if (Controller) Controller->Update();
}

// If a nested view contains another one, the inner view is told more than once, because NestedViews also
// returns the views below nested views. The same is true of OnDeactive.
void View::OnActive() {
    if (Controller) Controller->InvalidateUI();
    for (const auto& view : NestedViews()) view->OnActive();
}

void View::OnDeactive() {
    for (const auto& view : NestedViews()) view->OnDeactive();
}

void View::DisposeView() {
    for (const auto& view : NestedViews()) view->OnDispose();
    OnDispose();
}

void View::OnDispose() {
    Action("OnDispose");
    if (Controller) Controller->Dispose();
    language.Dispose();
    // A blocker or a button may wait for the end of an animation. Such an end is announced now, because the
    // animations of this view don't go on.
    for (const Anim& animation : std::vector(playingAnimations))
        if (animation && animation->IsPlaying()) animation->OnFinish.Raise(*animation);
}

void View::FailCast(int index, const std::type_info& type) {
    throw engine::Error(
        engine::Format("Cannot cast viewData[{0}] to type {1}", index, engine::ShortTypeName(type.name())));
}

engine::RoutineHandle View::RunCoroutine(engine::Routine<> routine) {
    return StartRoutine(std::move(routine));
}

// ---- Going to other views

// A script "OnBack" takes the place of the view that the flow table names under "back".
bool View::GoBack() { return TheManager().CanBack(ViewName) && (Action("OnBack") || Result("back")); }
bool View::GoBackHistory() { return TheManager().GoBackHistory(layerType); }
std::vector<std::string> View::GetHistory() const { return TheManager().GetHistory(layerType); }
engine::Ref<View> View::GetCurrentView(ViewLayerType layer) const {
    return TheManager().GetCurrentView(layer);
}

// Replaces this view by the one that its entry in the flow table names for this result.
bool View::Result(std::string_view name) {
    const std::string path = TheManager().GetFlowData(ViewName, name);
    return !path.empty() && TheManager().ChangeView(path, layerType);
}

// Opens a second view on another layer, for example the top bar of a screen. It replaces the current view
// there.
bool View::BringCompanion(std::string_view key, ViewLayerType layer) {
    const std::string path = TheManager().GetFlowData(ViewName, key);
    if (path.empty()) return false;
    return static_cast<bool>(GetCurrentView(layer) ? TheManager().ChangeView(path, layer)
                                                   : TheManager().PushView(path, layer));
}

// Starts the script that the flow table has for this view under this name. Returns false if there is none.
bool View::Action(std::string_view name) {
    const std::vector<std::string> lines = TheManager().GetAction(ViewName, name);
    if (!lines.empty()) UISystem::GetAction().RunAction(std::string(name), lines);
    return !lines.empty();
}

bool View::HasOSBackKeyButton() const {
    return std::ranges::any_of(Object().GetAllBelow<ViewPresenter::ViewPresenter>(),
                               [](const auto& presenter) { return presenter->AnswersBackKey(); });
}

// ---- Nested views: views on objects below this view's object

// All active views below this one, not only its children.
std::vector<engine::Ref<View>> View::NestedViews() const {
    auto views = Object().GetAllBelow<View>();
    std::erase_if(views, [this](const auto& view) { return view.Get() == this; });
    return views;
}

void View::InitRelativeView() {
    childrens.clear();
    parent = nullptr;
    for (engine::SceneObject* child : Object().Children()) Adopt(*child);
}

// Tells an object and all objects below it which view they belong to. The objects below a nested view belong
// to that view. Also adds a BindText to each label with placeholders.
void View::Adopt(engine::SceneObject& object) {
    if (const auto presenter = object.Get<ViewPresenter::ViewPresenter>()) presenter->parentView = this;
    DataBind::BindText::AddTo(object);
    View* owner = this;
    if (const auto nested = object.Get<View>()) {
        childrens.push_back(nested);
        nested->parent = this;
        nested->layerType = layerType;
        nested->childrens.clear();
        owner = nested.Get();
    }
    for (engine::SceneObject* child : object.Children()) owner->Adopt(*child);
}

// ---- Animations

// First plays the animation for opening, and then the idle one. A missing animation is skipped.
void View::UpdateAnimation() {
    if (currentAnimationState == EAnimationState::AnimIn) {
        if (currentInOutAnim) return;  // the animation for opening is still playing
        const bool plays = UIAnimationIn && PlayInOut(*UIAnimationIn);
        if (!plays) currentAnimationState = EAnimationState::AnimIdle;
    } else if (currentAnimationState == EAnimationState::AnimIdle) {
        if (UIAnimationIdle) UIAnimationIdle->Play();
        currentAnimationState = EAnimationState::None;
    }
}

View::Anim View::PlayOutAnimation() {
    if (!UIAnimationOut) return nullptr;
    const bool plays = PlayInOut(*UIAnimationOut);
    currentAnimationState = plays ? EAnimationState::AnimOut : EAnimationState::End;
    return plays ? UIAnimationOut : nullptr;
}

// Plays the animation for opening or closing the view. Returns false if it doesn't play, for example because
// it is empty.
bool View::PlayInOut(Animation::AnimationControl& animation) {
    PlayAndBlockEvent(animation);
    if (!animation.IsPlaying()) return false;
    animation.OnFinish.Add(this, &View::OnInOutFinish);
    currentInOutAnim = animation;
    return true;
}

void View::OnInOutFinish(Animation::IAnimationControl& animation) {
    animation.OnFinish.Remove(this, &View::OnInOutFinish);
    if (&animation != currentInOutAnim.Get()) return;
    currentInOutAnim = nullptr;
    if (currentAnimationState == EAnimationState::AnimIn) currentAnimationState = EAnimationState::AnimIdle;
    if (currentAnimationState == EAnimationState::AnimOut) currentAnimationState = EAnimationState::End;
}

void View::PlayAndBlockEvent(Animation::AnimationControl& animation) {
    animation.Play();
    if (!animation.IsPlaying()) return;
    if (TheManager().IsBlockUIOnAnimation()) {
        TheManager().BlockEvent(true);
        blockAnims->insert(&animation);
    }
    if (TheManager().IsTutorialRun()) {
        TheManager().BlockEventForTutorialAnimation(true);
        blockTutorialAnims->insert(&animation);
    }
    animation.OnFinish.Add(this, &View::OnAnimationFinish);
    playingAnimations.push_back(animation);
}

// Switches off each blocker that no animation needs any more, even if other code has switched it on.
void View::OnAnimationFinish(Animation::IAnimationControl& animation) {
    blockAnims->erase(&animation);
    if (blockAnims->empty()) TheManager().BlockEvent(false);
    blockTutorialAnims->erase(&animation);
    if (blockTutorialAnims->empty()) TheManager().BlockEventForTutorialAnimation(false);
    animation.OnFinish.Remove(this, &View::OnAnimationFinish);
    std::erase_if(playingAnimations, [&](const Anim& playing) { return playing.Get() == &animation; });
}

}  // namespace PimLibs::UI
