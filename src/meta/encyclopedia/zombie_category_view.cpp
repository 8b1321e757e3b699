#include "meta/encyclopedia/zombie_category_view.h"

#include <algorithm>
#include <cmath>

#include "config/config_manager.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/enemies/config_zombie_category.h"
#include "effects/sound_manager.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/ui/canvas.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/parts/back_hw_ugui.h"
#include "ui/parts/introductory_scroll.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/wrappers/top_bars.h"
#include "ui/top_persistent_hud.h"

namespace Orvale {

DESCRIBE(ZombieCategoryView, scrollRect, content, allZombies, zombieDetail, scrollTutorial, txtTittle,
         btnBack, redNotiScrollUp, redNotiScrollDown, OnButtonBack)

namespace {

constexpr float kGridSide = 30, kGridHead = 12;  // padding, in units of the canvas
constexpr engine::Vec2 kSmallestEntry{210, 300};
// The room below the grid, so that the details of an enemy cover no cell.
constexpr struct { float withoutDetail, withDetail; } bottonPadding{90, 400};

}  // namespace

void ZombieCategoryView::Show() {
    View::Show();
    // Top_HUDView is the top bar. If this screen was open already, it has hidden the bar before.
    if (!isHUBShowing) isHUBShowing = GUIManager::IsHUBActive();
    GUIManager::instance()->SetActivePersistent(Top_HUDView::DescribedType(), false);
    FillGrid();
    HideDetailZombie();
}

void ZombieCategoryView::Hide() {
    View::Hide();
    if (const auto wasShowing = std::exchange(isHUBShowing, std::nullopt))
        GUIManager::instance()->SetActivePersistent(Top_HUDView::DescribedType(), *wasShowing);
}

void ZombieCategoryView::FillGrid() {
    std::vector<std::pair<const ConfigZombieCategoryRecord*, const ZombieRecord*>> entries;
    for (const auto* entry : *ConfigManager::instance()->configZombieCategory()) {
        if (const auto* zombie = ConfigManager::instance()->configZombie()->GetConfigByZombieModel(
                entry->ZombieModel, entry->Level))
            entries.emplace_back(entry, zombie);
        else
            engine::log::Error(engine::Format("Null zombie {0} level {1}", entry->ZombieModel, entry->Level));
    }
    // The enemies of the event come last, because they have missions of their own.
    std::ranges::stable_sort(entries, {}, [](const auto& pair) {
        return std::pair(pair.first->InEvent, pair.first->BattleUnlock);
    });

    std::vector<engine::Ref<engine::SceneObject>> cells;
    std::vector<engine::Ref<NotificationDot>> dots;
    allZombies.Show(entries, [&](ZombieCategoryCell& cell, const auto& pair) {
        cell.Init(*pair.second, *pair.first);
        cells.push_back(cell.Object());
        dots.push_back(cell.redNoti);
    });
    scrollTutorial->SetItems(std::move(cells));
    // At the upper and lower edge, a dot says that there is unclaimed gold further up or down. For this, the
    // dot only looks at the first cell in its list that has unclaimed gold. So the list has to begin with the
    // cells that are farthest away.
    constexpr engine::Vec2 kUp{0, 1}, kDown{0, -1};
    redNotiScrollUp->SetNotiContext<ScrollNotifier>().Init(dots, kUp);
    std::ranges::reverse(dots);
    redNotiScrollDown->SetNotiContext<ScrollNotifier>().Init(dots, kDown);
}

void ZombieCategoryView::ShowDetailZombie(ZombieCategoryCell& cell) {
    zombieDetail->ShowDetailZombie(cell);
    if (SelectedCell) SelectedCell->Unselect();
    SelectedCell = cell;
    cell.Select();
    LeaveRoomBelow(bottonPadding.withDetail);
    // The details would cover the last row, so the list scrolls to its end.
    constexpr engine::Vec2 kEnd{0, 0};
    for (int index = 0; index < allZombies.Count(); ++index)
        if (&allZombies[index] == &cell && IsLastRow(index)) scrollRect->ScrollTo(kEnd, 0.25f);
}

bool ZombieCategoryView::IsLastRow(int index) {
    return std::abs(allZombies[index].Position().y - allZombies[allZombies.Count() - 1].Position().y) < 1;
}

void ZombieCategoryView::HideDetailZombie() {
    zombieDetail->HideDetailZombie();
    LeaveRoomBelow(bottonPadding.withoutDetail);
}

void ZombieCategoryView::LeaveRoomBelow(float height) {
    content->SetPadding({kGridSide, height, kGridSide, kGridHead});  // left, bottom, right, top
    engine::Canvas::LayoutNow();
}

void ZombieCategoryView::OnFrame() {
    if (allZombies.Count() == 0) return;
    ResizeContentToFitWidth();
    CheckHideTittle();
}

// The grid makes its cells wider until they fill the row. This function then makes them higher, so that they
// keep their shape.
void ZombieCategoryView::ResizeContentToFitWidth() {
    const float width = allZombies[0].Get<engine::Box>()->Area().width;
    if (width < kSmallestEntry.x || width == fitWidth) return;
    fitWidth = width;
    content->SetCell({kSmallestEntry.x, kSmallestEntry.y * width / kSmallestEntry.x});
}

// The grid scrolls up behind the title and the back button. While a cell is there, the title fades out, and
// the button becomes faint. Both are hidden completely while the top bar is visible.
void ZombieCategoryView::CheckHideTittle() {
    constexpr float kFadeSeconds = 0.5f;
    constexpr float kFadedButton = 0.4f;  // opacity
    const engine::Rect first = allZombies[0].Get<engine::Box>()->AreaOnScreen();
    const bool isCovered = first.y + first.height > txtTittle->Box().AreaOnScreen().y;
    const float direction = isCovered ? -1 : 1;
    const float alpha =
        engine::Clamp01(txtTittle->Colour().a + direction * engine::Time::UnscaledDelta() / kFadeSeconds);
    txtTittle->SetAlpha(alpha);
    btnBack->SetAlpha(engine::Lerp(kFadedButton, 1, alpha));

    const bool hasBar = TopPersistentHUD::Instance() && TopPersistentHUD::Instance()->Object().IsActive();
    const bool isLesson =
        QuickTutorial::IsPlaying() && QuickTutorial::CurrentPriority() == TutorialPriority::ZombieCategory;
    txtTittle->SetActive(!hasBar);
    btnBack->SetActive(!hasBar && !isLesson);
}

void ZombieCategoryView::OnButtonBack() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    StartRoutine(DelayBack());
}

// Goes back after two frames, unless the map ignores clicks at that time. BackUGUI does the same as the
// device's back key.
engine::Routine<> ZombieCategoryView::DelayBack() {
    co_await engine::NextFrame();
    co_await engine::NextFrame();
    const bool countsClicks = *ControlMapView::countFrameClick < engine::Time::Frame();
    if (IsActive() && countsClicks) Get<BackHWUGUI>()->BackUGUI();
}

}  // namespace Orvale
