#include "engine/core/per_run.h"
#include "game/game_hub.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/framework/view_layer.h"
#include "ui/framework/view_manager.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/bubble_message.h"
#include "ui/resource_string_controller.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/screens/wrappers/top_bars.h"
#include "ui/second_click.h"
#include "ui/top_persistent_hud.h"
#include "ui/view.h"

// How the screen manager opens and closes screens. A layer is a stack of views, of which only the top one is
// switched on. Full screens are on the layer `Main`, with the world map at the bottom; popups are on
// `Topmost`.
//
// Two managers have nearly the same name: this is a part of GUIManager. GuiManager is that of the older
// screens.
namespace Orvale {

namespace {

using Layer = ViewLayerType;
engine::PerRun<bool> isBackBlocked;

PimLibs::UI::ViewManager& Views() { return *PimLibs::UI::ViewManager::GetInstance(); }

engine::Ref<BaseView> TopOf(Layer layer) {
    return PimLibs::UI::ViewManager::GetInstance() ? Views().GetCurrentView(layer).As<BaseView>() : nullptr;
}
engine::Ref<BaseView> Beneath(const BaseView& view) {
    return Views().GetNearestView(&view, view.layerType).As<BaseView>();
}
// If no popup is open, a request to close a popup closes the full screen.
engine::Ref<BaseView> ViewToClose(Layer layer) { return TopOf(layer) ? TopOf(layer) : TopOf(Layer::Main); }
bool IsMap(const engine::Ref<BaseView>& view) { return static_cast<bool>(view.As<Screen_WorldMapView>()); }

}  // namespace

// ---- Opening

void GUIManager::Show(const Type* type, ShowType showType, ViewParams parameters) {
    if (const WrapperKind* kind = WrapperKind::Of(type)) kind->show(showType, std::move(parameters));
}

void GUIManager::Hide(const Type* type, Action onHidden) {
    if (const WrapperKind* kind = WrapperKind::Of(type); kind && kind->hide) kind->hide(std::move(onHidden));
}

void GUIManager::SetActivePersistent(const Type& type, bool active) { active ? Show(&type) : Hide(&type); }

void GUIManager::RefreshView(const Type& type) {
    if (IsCurrentView(type)) Show(&type, ShowType::Change);
}

void GUIManager::ShowPopupRating() { ShowView<Popup_RatingView>(); }

void GUIManager::ShowView(const Type& type, ViewParams parameters) {
    switch (GetViewLayerType(&type)) {
        case Layer::Main:
            return ShowViewInner(type, std::move(parameters));
        case Layer::Topmost:
            return ShowPopupInner(type, std::move(parameters));
        default:
            return Show(&type, ShowType::Push, std::move(parameters));
    }
}

// Opens a full screen.
void GUIManager::ShowViewInner(const Type& type, ViewParams parameters) {
    // No click opens the map: it appears after a load. So there is no double click to guard against.
    if (&type != &Screen_WorldMapView::DescribedType()) IgnoreSecondClick();
    zoom.Complete();
    const bool skipsZoom = IsSkipShowTransition(type);
    const bool wasCurrent = IsCurrentView(type);
    Show(&type, ShowType::Push, std::move(parameters));
    if (wasCurrent || !IsLastestView(type)) return;
    const auto opened = TopOf(Layer::Main), previous = Beneath(*opened);
    if (IsMap(opened))
        DeActiveUGUIUIAction(/*forced=*/true);  // hides the back button: the map can't be closed
    else
        ActiveUGUIUIAction();  // shows the back button
    const Action finish = [=] {
        if (previous) previous->Hide();
        if (opened && opened->DView()) opened->DView()->IsShowAnimPlaying = false;
    };
    // GrowOutOfMap calls `finish` at the end of the movement. If nothing can grow, it returns false instead.
    const bool grows = !skipsZoom && IsMap(previous) && GrowOutOfMap(*opened, finish);
    if (!grows) finish();
}

void GUIManager::ShowPopupInner(const Type& type, ViewParams parameters) {
    IgnoreSecondClick();
    // If this popup is open already, but hidden below another popup, it moves to the top first. Show alone
    // would switch it on in its old place.
    if (const auto hidden = WrapperKind::Live(type, Layer::Topmost))
        Views().GetViewLayer(Layer::Topmost).ChangeViewLayer(*hidden);
    Show(&type, ShowType::Push, std::move(parameters));
    if (!IsLastestView(type)) return;
    if (const auto previous = Beneath(*TopOf(Layer::Topmost))) previous->Hide();
}

// ---- What is open

ViewLayerType GUIManager::GetViewLayerType(const Type* type) {
    const WrapperKind* kind = WrapperKind::Of(type);
    return kind ? kind->layer() : Layer::None;
}

bool GUIManager::IsLastestView(const Type& type) const {
    const Layer layer = GetViewLayerType(&type);
    return layer != Layer::None && TopOf(layer) && &TopOf(layer)->DynamicType() == &type;
}

bool GUIManager::IsCurrentView(const Type& type) const {
    return IsLastestView(type) && TopOf(GetViewLayerType(&type))->Object().IsActive();
}

engine::Ref<View> GUIManager::GetCurrentView() const {
    return TopOf(Layer::Main) ? TopOf(Layer::Main)->DView() : nullptr;
}

bool GUIManager::HasPopup() { return static_cast<bool>(Views().GetCurrentView(ViewLayerType::Topmost)); }

bool GUIManager::IsHUBActive() { return static_cast<bool>(Top_HUDView::Live()); }

const engine::TypeInfo& GUIManager::GetViewTypeByMissionMode(MissionType mode) {
    return mode == MissionType::RaidBoss_QZ2 ? Screen_RaidBossView::DescribedType()
                                             : Screen_MissionInfoView::DescribedType();
}

// ---- Closing

bool& GUIManager::BlockBack() { return *isBackBlocked; }

void GUIManager::BackHandle(Layer layer) {
    zoom.Complete();
    // A full screen can't be closed while a popup covers it, unless this popup changes the player's name or
    // offers packs.
    const auto popup = TopOf(Layer::Topmost);
    const bool isExcepted = popup.As<Popup_ChangeNameView>() || popup.As<Popup_PromotionPackView>();
    if (layer == Layer::Main && popup && !isExcepted) return;
    if (BlockBack())
        return BubbleMessage::Instance()->Show(
            ResourceStringController::GetLocalizedString(SharedText::kJustAMoment));

    const auto view = ViewToClose(layer);
    const std::string warning = view && view->DView() ? view->DView()->GetBackWarning() : "";
    if (warning.empty()) return BackInner(layer);
    if (warning == CAN_NOT_BACK) return;
    // At present no screen has such a question, so nobody sees this English title.
    DMessageBox::instance()->Ask("Notice", warning, [=, this] { BackInner(layer); });
}

void GUIManager::BackInner(Layer layer) {
    const Type* below = CloseInner(layer);  // null if there is no view below; Show then does nothing
    Show(below, ShowType::Change);
    if (below == &Screen_WorldMapView::DescribedType()) DeActiveUGUIUIAction(/*forced=*/true);
}

const engine::TypeInfo* GUIManager::CloseInner(Layer layer) {
    zoom.Complete();
    const auto closing = ViewToClose(layer);
    if (!closing || IsMap(closing)) return nullptr;  // the map always stays open
    // In a battle, the player goes on shooting at once. So his clicks must count there.
    if (closing->layerType == Layer::Topmost && GameHub::instance()->curSceneID == SceneID::Map)
        IgnoreSecondClick();
    const auto below = Beneath(*closing);
    const Action finish = [=, this] {
        const bool wasPopup = closing && closing->layerType == Layer::Topmost;
        HideViewByType(closing.Get());
        // Some screens show the top bar again when they close, with its back button. The map doesn't need it.
        if (IsMap(below)) DeActiveUGUIUIAction(/*forced=*/true);
        const auto screen = TopOf(Layer::Main);
        if (wasPopup && screen && screen->Object().IsActiveSelf()) screen->Refresh();
    };
    const auto view = closing->DView();
    if (view) view->SetupHide();  // prepares the picture that shrinks, if the screen uses one
    const bool isScreen = view && closing->layerType == Layer::Main;
    // ShrinkIntoMap calls `finish` at the end of the movement. If nothing can shrink, it returns false
    // instead.
    const bool shrinks = isScreen && IsMap(below) && ShrinkIntoMap(*closing, finish);
    // In spite of its name, HideHide hides nothing: it lets the map ignore clicks for a few frames.
    if (isScreen) GuiManager::instance()->HideHide(&view->Object());
    if (!shrinks) finish();
    return below ? &below->DynamicType() : nullptr;
}

// In spite of its name, this function takes the view itself, not its type. It closes the view.
void GUIManager::HideViewByType(BaseView* view) {
    if (!view) return;
    if (view->DView()) view->DView()->Release();
    // GoBackHistory undoes the last step in the layer's history. If this step has opened the view, undoing it
    // closes the view. Otherwise the view has to be removed directly.
    PimLibs::UI::ViewLayer& layer = Views().GetViewLayer(view->layerType);
    if (layer.GetCurrentView().Get() == view && layer.WasLastStepAPush())
        layer.GoBackHistory();
    else
        layer.RemoveView(view);
}

void GUIManager::CloseAllHistory() {
    zoom.Complete();
    if (!PimLibs::UI::ViewManager::GetInstance()) return;
    Views().PopToView(Screen_WorldMapView::DescribedType(), Layer::Main);
    Views().PopAllView(Layer::Top);
    Views().PopAllView(Layer::Topmost);
    Screen_WorldMapView::Hide();  // only switches the map off
}

void GUIManager::RemoveHistory(const Type& type) {
    const Layer layer = GetViewLayerType(&type);
    if (layer != Layer::None) Views().RemoveView(Views().GetView(type, layer).Get(), layer);
}

// ---- The top bar's back button

engine::Ref<engine::SceneObject> GUIManager::backUGUI() {
    const auto wrapper = Top_HUDView::Live();
    const auto bar = wrapper ? wrapper->DView().As<TopPersistentHUD>() : nullptr;
    return bar ? bar->backUGUI : nullptr;
}

void GUIManager::ActiveUGUIUIAction() {
    if (const auto button = backUGUI()) button->SetActive(true);
}

// Hides the back button. Without `forced` nothing happens; all callers pass true.
void GUIManager::DeActiveUGUIUIAction(bool forced) {
    if (const auto button = backUGUI(); button && forced) button->SetActive(false);
}

}  // namespace Orvale
