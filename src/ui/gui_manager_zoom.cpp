#include "engine/core/per_run.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/event_icon.h"
#include "liveops/event_live_ops_controller.h"
#include "meta/tower/tower_info_view.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/block_ray_cast.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/ui_state.h"

// A full screen grows out of its icon on the world map, and shrinks back into it.
namespace Orvale {

namespace {

using engine::Tween, engine::Vec3;

// The actions of the icons, by the screens that they open.
const std::map<std::string_view, std::string_view> kIconOfScreen{
    {"Screen_WeaponShopView", "Shop"},
    {"Screen_DailyQuestView", "Quest"},
    {"Screen_ShopBankView", "Payment"},
    {"Screen_LuckySpinnerView", "TimingGift"},
    {"Screen_TowerInfoView", "TowerMode"},
    {"Screen_RaidBossView", "RaidBoss"},
    {"Screen_CardInfoView", "CardSystem"},
    {"Screen_EST_Wheel10SlotView", "TimingGift"},
    {"Screen_EventRankView", "EventRank"},
    {"Screen_EST_SpinMachineView", "TimingGift"},
    {"Screen_ZombieCategoryView", "ZombieCategory"}};

template <class Value>
engine::Ref<engine::SceneObject> IconWith(Value ControlPointMap2DCtrl::*field, const auto& wanted) {
    const auto& map = ControlMapView::instance();
    if (!map) return nullptr;
    for (const auto& icons : {map->mapPoints, map->Object().GetAllBelow<ControlPointMap2DCtrl>(true)})
        for (const auto& icon : icons)
            if (icon && *icon.*field == wanted) return icon->pic->Object();
    return nullptr;
}

void BlockWhileZooming(float seconds) {
    ControlMapHelper::ToggleTopBarBlocker(true);
    if (const auto& blocker = GuiManager::instance()->BlockRaycast) blocker->Block(seconds);
}

// So that a panel that turns round in mid-move still knows its place.
struct PanelZoom {
    engine::Ref<engine::SceneObject> panel;
    Tween run;
};
engine::PerRun<std::vector<PanelZoom>> panelZooms;

void EndZoomOf(const engine::SceneObject& panel) {
    const std::vector<PanelZoom> zooms = std::exchange(*panelZooms, {});
    for (PanelZoom zoom : zooms) {
        if (zoom.panel.Get() == &panel)
            zoom.run.Complete();
        else if (zoom.run.IsRunning())
            panelZooms->push_back(zoom);
    }
}

// Where the panel rests when no zoom moves it. A zoom under way ends, and the panel stays where it was.
Vec3 RestOf(engine::SceneObject& panel) {
    const Vec3 place = panel.Position(), size = panel.LocalScale();
    EndZoomOf(panel);  // which puts it to rest
    const Vec3 rest = panel.LocalPosition();
    panel.SetPosition(place);
    panel.SetLocalScale(size);
    return rest;
}

Tween PlayZoom(const GUIManager& owner, engine::SceneObject& panel, Vec3 rest, Tween scale, Tween move,
               GUIManager::Action onEnd) {
    const Tween run = engine::Sequence(owner).Append(scale).Join(move).Play(true).OnEnd(
        [panel = engine::Ref(panel), rest, onEnd] {
            if (panel) {
                panel->SetLocalScale(Vec3::One());
                panel->SetLocalPosition(rest);
            }
            ControlMapHelper::ToggleTopBarBlocker(false);
            if (onEnd) onEnd();
        });
    panelZooms->push_back({engine::Ref(panel), run});
    return run;
}

// The weapon shop has a second view, of the skins, whose panel goes along.
std::vector<engine::Ref<View>> CompanionsOf(BaseView& screen) {
    if (!screen.IsA(Screen_WeaponShopView::DescribedType())) return {};
    auto views = screen.Object().GetAllBelow<View>(true);
    std::erase_if(views, [&](const auto& view) { return view == screen.DView() || !view->panel; });
    return views;
}

// What lies behind the panel, its dimming above all, comes and goes with it.
void FadeAlong(Tween& zoom, View& view, const engine::SceneObject& panel) {
    zoom.OnUpdate([view = engine::Ref(&view), panel = engine::Ref(&panel)] {
        if (view && panel) view->CanvasGroup().SetAlpha(engine::Clamp01(panel->LocalScale().x));
    });
}

}  // namespace

// The screens that open again by themselves after a battle.
bool GUIManager::IsSkipShowTransition(const Type& type) const {
    if (&type == &Screen_TowerInfoView::DescribedType()) return TowerInfoView::stackPopup >= 0;
    if (&type == &Screen_RaidBossView::DescribedType()) return DSystem::instance()->playedRaidBoss;
    return &type == &Screen_MissionInfoView::DescribedType() && DSystem::instance()->playedFarmMode;
}

engine::Ref<engine::SceneObject> GUIManager::FindPointInWorldMap(const Type& type) const {
    if (const auto action = kIconOfScreen.find(type.name); action != kIconOfScreen.end())
        return IconWith(&ControlPointMap2DCtrl::funcName, action->second);
    if (&type == &Screen_EventLiveOpsView::DescribedType()) {
        const auto& events = EventLiveOpsController::Instance;
        return events && events->EventIcon ? &events->EventIcon->Object() : nullptr;
    }
    if (&type != &Screen_MissionInfoView::DescribedType() || !_uiState) return nullptr;
    if (DSystem::instance()->missiontype() == MissionType::FarmMode)
        return IconWith(&ControlPointMap2DCtrl::funcName, "Battle_FarmMode");
    return IconWith(&ControlPointMap2DCtrl::MissionInfoId, _uiState->MissionInfoData.IdMark);
}

Tween GUIManager::DoAnimShow(engine::SceneObject& panel, const engine::SceneObject& icon, Action onEnd) {
    constexpr float kSeconds = 0.25f;
    BlockWhileZooming(kSeconds);
    EndZoomOf(panel);
    engine::Canvas::LayoutNow();  // the screen may just have been made
    const Vec3 rest = panel.LocalPosition();
    panel.SetPosition(icon.Position());
    panel.SetLocalScale({});
    return PlayZoom(*this, panel, rest,
                    Tween::Scale(panel, Vec3::One(), kSeconds).Ease(engine::Ease::InCubic),
                    Tween::MoveLocal(panel, rest, kSeconds).Ease(engine::Ease::InCubic), std::move(onEnd));
}

Tween GUIManager::DoAnimHide(engine::SceneObject& panel, const engine::SceneObject* icon, Action onEnd) {
    BlockWhileZooming(0.35f);
    const Vec3 rest = RestOf(panel);
    return PlayZoom(
        *this, panel, rest, Tween::Scale(panel, {}, 0.25f).Ease(engine::Ease::OutCubic),
        Tween::Move(panel, icon ? icon->Position() : panel.Position(), 0.2f).Ease(engine::Ease::OutCubic),
        std::move(onEnd));
}

bool GUIManager::GrowOutOfMap(BaseView& opened, const Action& finish) {
    const auto view = opened.DView();
    const auto icon = FindPointInWorldMap(opened.DynamicType());
    if (!view || !view->panel || !icon) return false;
    view->IsShowAnimPlaying = true;
    for (const auto& companion : CompanionsOf(opened)) DoAnimShow(*companion->panel, *icon, {});
    zoom = DoAnimShow(*view->panel, *icon, finish);
    FadeAlong(zoom, *view, *view->panel);
    return true;
}

// What shrinks is the screen's picture where it has one, else its panel itself.
bool GUIManager::ShrinkIntoMap(BaseView& closing, const Action& finish) {
    // A closed tower counts, whether it shrinks or not.
    if (closing.IsA(Screen_TowerInfoView::DescribedType())) --*TowerInfoView::stackPopup;
    View& view = *closing.DView();
    const auto icon = FindPointInWorldMap(closing.DynamicType());
    const bool hasPicture = view.Screenshot && view.Screenshot->ShownPicture();
    const bool hasGoal = icon || closing.IsA(Screen_WeaponShopView::DescribedType());
    const bool hasPanel = hasPicture || view.panel;
    if (!hasGoal || !hasPanel) return false;
    for (const auto& companion : CompanionsOf(closing)) companion->HidePanel();
    if (hasPicture) view.HidePanel();
    engine::SceneObject& shown = hasPicture ? view.Screenshot->Object() : *view.panel;
    zoom = DoAnimHide(shown, icon.Get(), finish);
    FadeAlong(zoom, view, shown);
    return true;
}

}  // namespace Orvale
