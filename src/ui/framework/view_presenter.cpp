#include "ui/framework/view_presenter.h"

#include "engine/core/time.h"
#include "engine/ui/widgets.h"
#include "ui/framework/animation/animation_control.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/utilities.h"
#include "ui/framework/view_manager.h"

namespace PimLibs::UI::ViewPresenter {

DESCRIBE(ViewPresenter, tagObjects, originalTransform)
DESCRIBE(ButtonPresenter, ButtonEventName, EventParams, OSBackKey, PlayOutAnimation, InvokeEngineButtonEvent,
         ExternalEventButton)
DESCRIBE(ActionButton)
DESCRIBE(ChangeViewButton)
DESCRIBE(BindView, viewPrefab)
DESCRIBE(DragEventTrigger)
DESCRIBE(ProgressBar, ImageProgressBar, SliderValue)

std::vector<ViewObject> ViewPresenter::GetTagObjects() const {
    std::vector<ViewObject> objects;
    for (const auto& object : tagObjects) objects.push_back({object});
    return objects;
}

void ViewPresenter::OnFrame() {
    if (const auto box = Get<engine::Box>(); box && originalTransform)
        UIUtilities::LayOver(*originalTransform, *box);
}

// ---- Buttons

void ButtonPresenter::OnCreate() {
    if (ExternalEventButton) return;
    engine::Button& widget = *Object().GetOrAdd<engine::Button>();
    widget.clicked.Clear();
    widget.clicked.Add(this, &ButtonPresenter::PlayAnimAndOnClick);
}

void ButtonPresenter::OnFrame() {
    ViewPresenter::OnFrame();
    if (!OSBackKey || !engine::Input::BackPressed() || !IsInTopBackKeyView()) return;
    const ViewManager& views = *UISystem::GetViewManager();
    if (views.IsEnableOSBackKey() && !views.IsBlockEvent() && !views.IsBlockEventForTutorial())
        PlayAnimAndOnClick();
}

bool ButtonPresenter::IsInTopBackKeyView() const {
    using enum ViewLayerType;
    engine::Ref<View> root = parentView;
    while (root && root->GetParentView()) root = root->GetParentView();
    for (const ViewLayerType layer : {Topmost, Top, Navigation, Main, Background})
        if (const auto view = root ? root->GetCurrentView(layer) : nullptr;
            view && view->HasOSBackKeyButton())
            return view == root;
    return false;
}

void ButtonPresenter::PlayAnimAndOnClick() {
    const auto current =
        PlayOutAnimation && parentView ? parentView->GetCurrentView(parentView->GetLayerType()) : nullptr;
    if (const auto animation = current ? current->PlayOutAnimation() : nullptr;
        animation && animation->IsPlaying()) {
        animation->OnFinish.Remove(this, &ButtonPresenter::OnOutAnimationFinish);  // of a double tap
        animation->OnFinish.Add(this, &ButtonPresenter::OnOutAnimationFinish);
        return;
    }
    if (OSBackKey && IsInTopBackKeyView()) parentView->OnOSBackKey();
    OnClick();
}

void ButtonPresenter::OnOutAnimationFinish(Animation::IAnimationControl& animation) {
    animation.OnFinish.Remove(this, &ButtonPresenter::OnOutAnimationFinish);
    if (!InvokeEngineButtonEvent) OnClick();
}

void ButtonPresenter::InvokeEngineEvent() {
    InvokeEngineButtonEvent ? Get<engine::Button>()->Click() : PlayAnimAndOnClick();
}

void ButtonPresenter::OnClick() {
    UISystem::GetEventManager().PostEvent(this, UIEventType::ButtonClicked, ButtonEventName, EventParams);
}

void ActionButton::OnClick() {
    if (!parentView) return;
    ButtonPresenter::OnClick();
    if (parentView) parentView->Action(Name());
}

void ChangeViewButton::OnClick() {
    if (!parentView) return;
    ButtonPresenter::OnClick();
    if (parentView) parentView->Result(Name());
}

// ---- The others

void BindView::OnSceneStart() {
    if (!viewPrefab) return;
    UIUtilities::StretchRectTransform(*viewPrefab->Clone(&Object()));
    if (parentView) parentView->InitRelativeView();
}

void DragEventTrigger::OnCreate() {
    engine::TouchArea& area = *Object().GetOrAdd<engine::TouchArea>();
    area.dragged.Add(this, &DragEventTrigger::OnDrag);
    area.released.Add(this, &DragEventTrigger::OnRelease);
}

void DragEventTrigger::OnDrag(const engine::Touch& touch) {
    if (!std::exchange(isDragged, true)) Post(UIEventType::BeginDrag, touch);
    Post(UIEventType::Drag, touch);
}

void DragEventTrigger::OnRelease(const engine::Touch& touch) {
    if (std::exchange(isDragged, false)) Post(UIEventType::EndDrag, touch);
}

void DragEventTrigger::Post(UIEventType type, const engine::Touch& touch) {
    currentEventData = &touch;
    UISystem::GetEventManager().PostEvent(this, type, Name());
    currentEventData = nullptr;
}

void ProgressBar::SetSliderValue(float share, bool atOnce) {
    value = engine::Clamp01(share);
    progressAnim = !atOnce;
    if (atOnce) ImageProgressBar->SetAmount(SliderValue = value);
}

void ProgressBar::OnFrame() {
    if (progressAnim) {
        progressAnim = std::abs(value - SliderValue) >= 0.01f;
        SliderValue = progressAnim ? engine::Lerp(SliderValue, value, engine::Time::Delta() * 4) : value;
    }
    ImageProgressBar->SetAmount(SliderValue);
}

}  // namespace PimLibs::UI::ViewPresenter
