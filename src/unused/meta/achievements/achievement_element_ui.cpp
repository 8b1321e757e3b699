/*
 * Fills one row of the achievement list and fits it into the place it is given. Show and
 * ShowHidden both store that place in `container` first, because AnchorParent reads it, and then
 * ToggleHidden switches the row's parts between a single achievement and a count of hidden ones. A
 * click goes back to whoever passed the handler to Show.
 */
#include "unused/meta/achievements/achievement_element_ui.h"

#include <utility>

namespace Orvale {

DESCRIBE(AchievementElementUI, nameLb, descLb, percentLb, rewardLb, completedTimeLb, completedCountLb,
         hiddenCountLb, extraRoot, inProgress, completedRoot, skullRoot, skulls, claimBtn, nameAndDesc,
         OnClaimClick)

void AchievementElementUI::Show(engine::SceneObject& slot, const AchievementV2ItemData*,
                                const AchievementV2Record* record, Click onClick) {
    container = &slot;
    Record = record;
    onClickAction = std::move(onClick);
    AnchorParent();
    ToggleHidden(false);
}

void AchievementElementUI::ShowHidden(engine::SceneObject& slot, int count) {
    constexpr int kHiddenName = 28950, kHiddenDescription = 28951;
    container = &slot;
    AnchorParent();
    ToggleHidden(true);
    hiddenCountLb->SetText("+{0}", count);
    nameLb->SetTextId(kHiddenName);
    descLb->SetTextId(kHiddenDescription);
}

void AchievementElementUI::ToggleHidden(bool isHidden) {
    extraRoot->SetActive(!isHidden);
    skullRoot->SetActive(!isHidden);
    hiddenCountLb->SetActive(isHidden);
    // The third margin drops from 263 to 44 when the row stands for hidden achievements, whose
    // extraRoot is switched off.
    nameAndDesc->SetMargin({0, 0, isHidden ? 44.f : 263.f, 0});
}

void AchievementElementUI::AnchorParent() {
    Object().SetParent(container.Get());
    // The local scale is relative to the parent, so it is set after the row has moved.
    Object().SetLocalScale(engine::Vec3::One());
    // A row from the pool has been anchored before and already has its box, so none is added
    // twice.
    const auto box = Object().GetOrAdd<engine::Box>();
    box->SetAnchor(engine::Anchor::Fill());
    box->SetOffset({});
    box->SetSize({});
}

void AchievementElementUI::OnClaimClick() {
    // Calling an empty std::function throws, and a row that has only been through ShowHidden has
    // no handler.
    if (onClickAction) onClickAction(*this);
}

}  // namespace Orvale
