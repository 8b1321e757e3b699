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

bool ButtonPresenter::IsInTopBackKeyView() const {
    using enum ViewLayerType;
    const engine::Ref<View> root = RootView();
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

}  // namespace PimLibs::UI::ViewPresenter
