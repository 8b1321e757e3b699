#include "ui/base_view.h"

#include "engine/core/timer.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "ui/framework/utilities.h"
#include "ui/framework/view_layer.h"
#include "ui/framework/view_manager.h"
#include "ui/parts/tween_animation.h"
#include "ui/view.h"

namespace Orvale {

using PimLibs::UI::ViewManager;

DESCRIBE(BaseView, animations)

void BaseView::Show(const std::string& path, ShowType showType, ViewLayerType layer, ViewParams parameters) {
    if (showType == ShowType::Push)
        ViewManager::GetInstance()->PushView(path, layer, std::move(parameters));
    else if (showType == ShowType::Change)
        ViewManager::GetInstance()->ChangeView(path, layer, std::move(parameters));
}

const engine::Ref<Orvale::View>& BaseView::DView() {
    if (!dview) dview = Object().GetBelow<Orvale::View>(/*withInactive=*/true);
    return dview;
}

void BaseView::InitUI() {
    Super::InitUI();
    if (!mainCanvas) {
        mainCanvas = Object().GetOrAdd<engine::Canvas>();
        for (const auto& canvas : Object().GetAllBelow<engine::Canvas>(/*withInactive=*/true))
            if (canvas != mainCanvas && canvas->IsEnabled() && canvas->HasOwnOrder())
                childLayerOrders.push_back({canvas, canvas->Order()});
    }
    SortChildCanvases();
}

// The order of a screen's own canvas depends on the screen's place in its layer. The child canvases are
// placed relative to this order. They keep the distances that their orders have in the template. All of them
// also move up by the largest of these distances. So even a canvas with a negative order usually lies in
// front of the screen.
void BaseView::SortChildCanvases() {
    if (childLayerOrders.empty()) return;
    const auto [lowest, highest] = std::ranges::minmax(childLayerOrders, {}, &ChildCanvas::order);
    for (const auto& [canvas, order] : childLayerOrders)
        if (canvas) canvas->SetOrder(mainCanvas->Order() + order + highest.order - lowest.order);
}

void BaseView::StartView() {
    Super::StartView();
    if (layerType == ViewLayerType::Main && RisesWhenShown())
        ViewManager::GetInstance()->GetViewLayer(layerType).ChangeViewLayer(*this);
    const bool isClosing = static_cast<bool>(lockView);
    if (isClosing)  // Hide is playing the animations backwards, so they now bring the screen back
        for (const auto& animation : animations) animation->PlayForward();
    Unlock();
    Object().SetActive(true);
    if (!DView()) return;
    dview->SetData(viewData);
    dview->Show();
}

void BaseView::OnDispose() {
    Super::OnDispose();
    Unlock();
    Object().SetActive(false);
    if (!DView()) return;
    dview->Hide();
    dview->CanPlayIntroAnim = true;  // the next opening plays the intro again
}

void BaseView::Refresh() {
    if (DView()) dview->Show();
}

void BaseView::Render() {
    if (DView() && dview->IsActive()) dview->Render();
}

bool BaseView::OnEvent(PimLibs::UI::IEventSender* sender, PimLibs::UI::UIEventType type,
                       std::string_view name, const PimLibs::UI::EventParams& parameters) {
    if (type == PimLibs::UI::UIEventType::UserEvent && name == "Render") Render();
    if (type == PimLibs::UI::UIEventType::UserEvent && name == "Refresh") Refresh();
    return Super::OnEvent(sender, type, name, parameters);
}

// ---- Hiding

void BaseView::Hide(std::function<void()> onHidden, bool playOutAnimation, bool useBackHistory) {
    float seconds = 0;
    if (playOutAnimation)
        for (const auto& animation : animations) {
            animation->PlayBackwards();
            seconds = std::max(seconds, animation->Length());
        }
    if (seconds == 0) return FinishHide(onHidden, useBackHistory);
    Unlock();
    lockView = engine::SceneObject::Create("LockView", &Object());
    lockView->Add<engine::Box>();
    PimLibs::UI::UIUtilities::StretchRectTransform(*lockView);
    lockView->Add<engine::Image>()->SetColour(engine::Colour::Clear());
    engine::Timer::AfterReal(
        seconds, [=, this] { FinishHide(onHidden, useBackHistory); }, lockView.Get());
}

void BaseView::FinishHide(const std::function<void()>& onHidden, bool useBackHistory) {
    Unlock();
    if (useBackHistory)
        GoBackHistory();
    else
        Object().SetActive(false);
    if (DView()) dview->Hide();
    if (onHidden) onHidden();
}

// The timer that Hide has started belongs to `lockView`, and ends with it. So if the closing animations still
// play, the screen doesn't close any more.
void BaseView::Unlock() {
    if (const auto lock = std::exchange(lockView, nullptr)) lock->DestroyNow();
}

engine::TimeSpan BaseView::GetAnimInEndTime() const {
    float seconds = 0;
    for (const auto& animation : animations)
        if (animation->autoPlay) seconds = std::max(seconds, animation->Length());
    return engine::TimeSpan::FromSeconds(seconds);
}

}  // namespace Orvale
