/*
 * Keeps a long list cheap by giving rows only to the places between two markers.
 * UpdateListForPerformance walks the places, sends rows that have left the sight to poolQueue, and
 * puts pooled or newly cloned rows into places that have come into it. Hide takes this apart in a
 * fixed order: places, tabs, then the pooled rows. The tabs are handled apart from the rows, with
 * currentTab holding the selected one.
 */
#include "unused/meta/achievements/achievement_view.h"

#include <limits>

#include "game/game_hub.h"

namespace Orvale {

DESCRIBE(AchievementView, typeListContainer, achievementContainer, topMarker, bottomMarker, poolContainer,
         rewardArea, scrollView, typeTemplate, elementTemplate, containerTemplate, totalProgressLb,
         typeProgressLb, typeProgressBar, typeImage, rewardBtn, serviceLoginBtn, serviceAchievementsBtn,
         normalColor, highlightColor, OnClaimGroupReward)

void AchievementView::ContainerData::Show(engine::SceneObject& container, AchievementElementUI& element,
                                          AchievementElementUI::Click onClick) {
    IsActive = true;
    Item = &element;
    // A place for hidden achievements gets no click handler, and its record is not used.
    if (hiddenCount > 0) return element.ShowHidden(container, hiddenCount);
    element.Show(container, GetData(), record, std::move(onClick));
}

void AchievementView::ContainerData::Hide() {
    IsActive = false;
    Item = nullptr;
}

void AchievementView::Show() {
    View::Show();
    GameHub::instance()->SetSubMapState(SubMapState::MAP_STATE_ACHIEVEMENT);
    // ClearTypeList destroys the tabs on Hide, so the one held from the last time must not be
    // deselected by the next OnTypeClick.
    currentTab = nullptr;
}

void AchievementView::Hide() {
    View::Hide();
    ClearItems();
    ClearTypeList();
    // ClearItems has just moved the shown rows into the pool, so this loop reaches them as well as
    // the spare ones. It has to come after it.
    for (const auto& element : poolQueue) element->Object().Destroy();
    poolQueue.clear();
    GameHub& game = *GameHub::instance();
    // If another state has been set in the meantime, it is left alone.
    if (game.subMapState() == SubMapState::MAP_STATE_ACHIEVEMENT)
        game.SetSubMapState(SubMapState::MAP_STATE_NONE);
}

// Keeps isSetup true for two frames, during which UpdateListForPerformance ignores calls without a
// limit.
engine::Routine<> AchievementView::Setup() {
    isSetup = true;
    co_await engine::NextFrame();
    co_await engine::NextFrame();
    isSetup = false;
}

void AchievementView::UpdateListForPerformance(int max, bool force) {
    // The largest int means no limit. Only such a call is held back during Setup; one with a `max`
    // of 10 still runs and may fill places 0 to 9.
    if (max == std::numeric_limits<int>::max() && isSetup) return;
    for (int i = 0; i < std::ssize(containerList); ++i) {
        ContainerData& slot = containerList[i];
        const float y = slot.transform->Position().y;
        // Only the place's own position is tested, not its height, and both ends count as in
        // sight.
        const bool isInSight = y >= bottomMarker->Position().y && y <= topMarker->Position().y;
        if (slot.IsActive && !isInSight) RemoveAchievementElement(slot);
        // `max` limits the index of the places that may be filled, not the number of rows added;
        // rows past it are still removed above. With `force` a place out of sight gets a row too,
        // which the next call takes away again if the place is still out of sight.
        if (i < max && !slot.IsActive && (force || isInSight))
            slot.Show(*slot.transform, *CreateAchievementElement(),
                      [this](AchievementElementUI& row) { OnClaimAchievement(row); });
    }
}

engine::Ref<AchievementElementUI> AchievementView::CreateAchievementElement() {
    // The clone starts under poolContainer, and AnchorParent moves it to its place once it is
    // shown.
    if (poolQueue.empty()) return elementTemplate->Clone(poolContainer.Get())->Get<AchievementElementUI>();
    const auto element = poolQueue.front();
    poolQueue.pop_front();
    return element;
}

void AchievementView::RemoveAchievementElement(ContainerData& slot) {
    poolQueue.push_back(slot.Item);
    // The row leaves its place here because ClearItems destroys the place straight afterwards,
    // while the row is to be used again.
    slot.Item->Object().SetParent(poolContainer.Get());
    // Last, since it empties Item, which the lines above still need.
    slot.Hide();
}

void AchievementView::ClearItems() {
    for (ContainerData& slot : containerList) {
        if (slot.IsActive) RemoveAchievementElement(slot);
        slot.transform->Destroy();
    }
    containerList.clear();
}

void AchievementView::ClearTypeList() {
    // Counting down keeps the next index valid even if a destroyed child leaves the list at once:
    // three children go as 2, 1, 0.
    for (int i = typeListContainer->ChildCount(); i-- > 0;) typeListContainer->Child(i).Destroy();
}

void AchievementView::OnTypeClick(AchievementTypeUI& tab) {
    // The old tab goes off before the new one goes on, so a click on the current tab leaves it
    // selected.
    if (currentTab) currentTab->SetSelected(false);
    currentTab = &tab;
    tab.SetSelected(true);
}

void AchievementView::UpdateProgressBar(float share) {
    typeProgressLb->SetText("{0:0}%", share * 100);
    // The share is used directly as the bar's horizontal scale, so it should lie between 0 and 1.
    // A share of 0.4 gives 40% in normalColor, and 0.5 already takes highlightColor.
    typeProgressBar->Object().SetLocalScale({share, 1, 1});
    typeProgressBar->SetColour(share >= 0.5f ? highlightColor : normalColor);
}

}  // namespace Orvale
