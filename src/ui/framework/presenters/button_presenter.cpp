#include "ui/framework/presenters/button_presenter.h"

#include "engine/ui/widgets.h"
#include "ui/framework/animation/animation_control.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/view_manager.h"

namespace PimLibs::UI::ViewPresenter {

DESCRIBE(ButtonPresenter, ButtonEventName, EventParams, OSBackKey, PlayOutAnimation, InvokeEngineButtonEvent,
         ExternalEventButton)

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

// The back key presses the buttons of one view only: the frontmost one that has a button for this key.
// Returns whether that is the view of this button. Views on the layer Highest, such as loading screens, are
// not searched.
bool ButtonPresenter::IsInTopBackKeyView() const {
    using enum ViewLayerType;
    const engine::Ref<View> root = RootView();
    for (const ViewLayerType layer : {Topmost, Top, Navigation, Main, Background})
        if (const auto view = root ? root->GetCurrentView(layer) : nullptr;
            view && view->HasOSBackKeyButton())
            return view == root;
    return false;
}

// If the button has to wait for the view's animation, OnOutAnimationFinish calls OnClick. The animation is
// that of the whole view on top of the layer, because `parentView` may be a nested view.
void ButtonPresenter::PlayAnimAndOnClick() {
    // This PlayOutAnimation is the setting of the button. The function of the view has the same name.
    const auto current =
        PlayOutAnimation && parentView ? parentView->GetCurrentView(parentView->GetLayerType()) : nullptr;
    const auto animation = current ? current->PlayOutAnimation() : nullptr;
    if (animation && animation->IsPlaying()) {
        // After a double tap, the handler was added already. Removing it first prevents a second call.
        animation->OnFinish.Remove(this, &ButtonPresenter::OnOutAnimationFinish);
        animation->OnFinish.Add(this, &ButtonPresenter::OnOutAnimationFinish);
        return;
    }
    // The view's OnOSBackKey is called for the device's back key, and also for a tap on this button, but not
    // for a button that has waited for the animation.
    if (OSBackKey && IsInTopBackKeyView()) parentView->OnOSBackKey();
    OnClick();
}

void ButtonPresenter::OnOutAnimationFinish(Animation::IAnimationControl& animation) {
    animation.OnFinish.Remove(this, &ButtonPresenter::OnOutAnimationFinish);
    if (!InvokeEngineButtonEvent) OnClick();
}

void ButtonPresenter::InvokeEngineEvent() {
    if (InvokeEngineButtonEvent)
        Get<engine::Button>()->Click();
    else
        PlayAnimAndOnClick();
}

void ButtonPresenter::OnClick() {
    UISystem::GetEventManager().PostEvent(this, UIEventType::ButtonClicked, ButtonEventName, EventParams);
}

}  // namespace PimLibs::UI::ViewPresenter
