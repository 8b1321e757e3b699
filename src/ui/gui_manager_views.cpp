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

// Opening and closing. Of the views in a layer only the newest is switched on.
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
// What a back request is about: in an empty layer, the full screen.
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

void GUIManager::ShowViewInner(const Type& type, ViewParams parameters) {
    if (&type != &Screen_WorldMapView::DescribedType()) IgnoreSecondClick();  // the map comes by itself
    zoom.Complete();
    const bool skipsZoom = IsSkipShowTransition(type), wasCurrent = IsCurrentView(type);
    Show(&type, ShowType::Push, std::move(parameters));
    if (wasCurrent || !IsLastestView(type)) return;
    const auto opened = TopOf(Layer::Main), previous = Beneath(*opened);
    IsMap(opened) ? DeActiveUGUIUIAction(true) : ActiveUGUIUIAction();  // with the title beside it
    const Action finish = [=] {
        if (previous) previous->Hide();
        if (opened && opened->DView()) opened->DView()->IsShowAnimPlaying = false;
    };
    if (skipsZoom || !IsMap(previous) || !GrowOutOfMap(*opened, finish)) finish();
}

void GUIManager::ShowPopupInner(const Type& type, ViewParams parameters) {
    IgnoreSecondClick();
    // One that lies hidden below others comes up; else it would be shown and hidden at once.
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

bool GUIManager::IsHUBActive() { return static_cast<bool>(Top_HUDView::Live()); }

const engine::TypeInfo& GUIManager::GetViewTypeByMissionMode(MissionType mode) {
    return mode == MissionType::RaidBoss_QZ2 ? Screen_RaidBossView::DescribedType()
                                             : Screen_MissionInfoView::DescribedType();
}

// ---- Closing

bool& GUIManager::BlockBack() { return *isBackBlocked; }

void GUIManager::BackHandle(Layer layer) {
    zoom.Complete();
    const auto popup = TopOf(Layer::Topmost);
    if (layer == Layer::Main && popup && !popup.As<Popup_ChangeNameView>() &&
        !popup.As<Popup_PromotionPackView>())
        return;
    if (BlockBack())
        return BubbleMessage::Instance()->Show(
            ResourceStringController::GetLocalizedString(SharedText::kJustAMoment));

    const auto view = ViewToClose(layer);
    const std::string warning = view && view->DView() ? view->DView()->GetBackWarning() : "";
    if (warning.empty()) return BackInner(layer);
    if (warning == CAN_NOT_BACK) return;
    const Action stay = [] { DMessageBox::instance()->Hide(); };
    const Action leave = [=, this] {
        stay();
        BackInner(layer);
    };
    DMessageBox::instance()->Show(DMessageType::Question, "Notice", warning, leave, stay);
}

void GUIManager::BackInner(Layer layer) {
    const Type* below = CloseInner(layer);
    Show(below, ShowType::Change);
    if (below == &Screen_WorldMapView::DescribedType()) DeActiveUGUIUIAction(true);
}

const engine::TypeInfo* GUIManager::CloseInner(Layer layer) {
    zoom.Complete();
    const auto closing = ViewToClose(layer);
    if (!closing || IsMap(closing)) return nullptr;  // behind the map there is nothing
    // Not in a battle, where he goes on shooting.
    if (closing->layerType == Layer::Topmost && GameHub::instance()->curSceneID == SceneID::Map)
        IgnoreSecondClick();
    const auto below = Beneath(*closing);
    const Action finish = [=, this] {
        const bool wasPopup = closing && closing->layerType == Layer::Topmost;
        HideViewByType(closing.Get());
        if (IsMap(below)) DeActiveUGUIUIAction(true);  // the screen may just have brought the bar back
        if (const auto screen = TopOf(Layer::Main); wasPopup && screen && screen->Object().IsActiveSelf())
            screen->Refresh();
    };
    const auto shown = closing->DView();
    if (shown) shown->SetupHide();
    const bool isScreen = shown && closing->layerType == Layer::Main;
    const bool shrinks = isScreen && IsMap(below) && ShrinkIntoMap(*closing, finish);
    if (isScreen) GuiManager::instance()->HideHide(&shown->Object());
    if (!shrinks) finish();
    return below ? &below->DynamicType() : nullptr;
}

void GUIManager::HideViewByType(BaseView* view) {
    if (!view) return;
    if (view->DView()) view->DView()->Release();
    // The layer's history can be another than its stack, after views were popped or when it is full.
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
    Screen_WorldMapView::Hide();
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

void GUIManager::DeActiveUGUIUIAction(bool forced) {
    if (const auto button = backUGUI(); button && forced) button->SetActive(false);
}

}  // namespace Orvale
