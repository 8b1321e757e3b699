#include "meta/cards/hud/card_system_ingame.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "meta/cards/card_system_controller.h"

namespace Orvale {

using namespace engine;

DESCRIBE(CardSystemIngame, TypeCardShow, TypeCardAwakenShow, TypeCardSmall, TypeCardAwakenSmall,
         TypeCardAwakenReplace, TypeCardOnGun, slots, cardBigIngames, cardTrailIngames, cardSmallIngames)

namespace {

PerRun<Ref<CardSystemIngame>> livePopups;

bool IsListed(const std::vector<CardStat>& stats, CardStat stat) { return IsOneOf(stat, stats); }

template <class Widget>
Widget& FreeOrNew(std::vector<Ref<Widget>>& widgets) {
    if (const auto free = std::ranges::find_if(widgets, &Widget::IsFree); free != widgets.end())
        return **free;
    SceneObject& first = widgets.front()->Object();
    return *widgets.emplace_back(SceneObject::Clone(first, first.Parent())->template Get<Widget>());
}

}  // namespace

Ref<CardSystemIngame> CardSystemIngame::Instance() { return *livePopups; }

// The player is set up, with his shield and his first bullet, before his controls show.
void CardSystemIngame::OnCreate() {
    livePopups = Ref(this);
    const auto& cards = CardSystemController::Instance();
    if (!cards) return;
    for (const auto& live : cards->plain.live) AddToQueue(live->MyCardStat, false, false);
    for (const auto& live : cards->awakened.live) AddToQueue(live->MyCardStat, true, false);
}

std::vector<CardPopupWidget*> CardSystemIngame::Busy() const {
    std::vector<CardPopupWidget*> busy;
    const auto add = [&](const auto& widgets) {
        for (const auto& widget : widgets)
            if (!widget->IsFree()) busy.push_back(widget.Get());
    };
    add(cardBigIngames), add(cardTrailIngames), add(cardSmallIngames);
    return busy;
}

bool CardSystemIngame::IsCardOnGun(CardStat stat) const { return IsListed(TypeCardOnGun, stat); }

bool CardSystemIngame::IsShown(CardStat stat) const {
    return std::ranges::any_of(Busy(),
                               [&](const CardPopupWidget* widget) { return widget->card.cardStat == stat; });
}

// ---- Showing

void CardSystemIngame::AddToQueue(CardStat stat, bool isAwaken, bool isReplace) {
    if (!IsListed(isAwaken ? TypeCardAwakenShow : TypeCardShow, stat)) return;
    const auto waiting = std::ranges::find(queue, stat, &CardPopup::cardStat);
    if (waiting == queue.end() || !IsListed(TypeCardAwakenReplace, stat))
        return queue.push_back({stat, isAwaken, isReplace});
    waiting->isReplace = true;
    waiting->isAwaken |= isAwaken;
}

void CardSystemIngame::OnFrame() {
    for (const CardPopup& card : std::exchange(queue, {})) CreateCard(card);
    const float dt = Time::Delta();
    for (const auto& big : cardBigIngames)
        if (!big->IsFree() && big->Advance(dt)) OnHideCardBig(*big);
    for (const auto& trail : cardTrailIngames)
        if (!trail->IsFree()) trail->Advance(dt);
    for (const auto& small : cardSmallIngames)
        if (!small->IsFree()) small->Advance(dt);
}

void CardSystemIngame::CreateCard(const CardPopup& card) {
    const bool replaces = IsListed(TypeCardAwakenReplace, card.cardStat);
    for (const CardPopupWidget* shown : Busy())
        if (shown->card.cardStat == card.cardStat && (replaces || shown->card.isAwaken == card.isAwaken) &&
            !shown->willHide)
            return;
    if (card.isAwaken && replaces) HideSmallCard(card.cardStat, false, true);

    // A free slot, else that of the card which has been seen longest.
    const auto newestIn = [this](const Ref<SceneObject>& slot) {
        float age = kInfinity;
        for (const auto& big : cardBigIngames)
            if (big->IsIn(*slot)) age = std::min(age, big->Age());
        return age;
    };
    const SceneObject& slot = **std::ranges::max_element(slots, {}, newestIn);
    CardBigIngame& big = FreeOrNew(cardBigIngames);
    big.Object().SetPlaceAmongSiblings(big.Object().Parent()->ChildCount() - 1);
    big.OnShow(slot, card);
}

void CardSystemIngame::OnHideCardBig(CardBigIngame& big) {
    if (big.willHide || !IsListed(big.card.isAwaken ? TypeCardAwakenSmall : TypeCardSmall, big.card.cardStat))
        return;
    const auto small = std::ranges::find_if(cardSmallIngames, &CardSmallIngame::IsFree);
    if (small != cardSmallIngames.end()) FreeOrNew(cardTrailIngames).OnShow(big, **small);
}

// ---- Hiding

void CardSystemIngame::HideSmallCard(CardStat stat, bool isAwaken, bool immediate) {
    if (!immediate && isAwaken && IsListed(TypeCardAwakenReplace, stat)) return;
    for (CardPopupWidget* shown : Busy())
        if (shown->card.cardStat == stat && (shown->card.isAwaken == isAwaken || shown->card.isReplace))
            shown->Hide(immediate);
}

void CardSystemIngame::HideSmallCard(CardStat stat, bool immediate) {
    for (CardPopupWidget* shown : Busy())
        if (shown->card.cardStat == stat) shown->Hide(immediate);
}

void CardSystemIngame::CacheAndHideSmallCard(int gunID, CardStat stat) {
    for (const CardPopupWidget* shown : Busy())
        if (shown->card.cardStat == stat) cacheHide[{gunID, stat}] = shown->card;
    HideSmallCard(stat, true);
}

void CardSystemIngame::CacheAddToQueue(int gunID, CardStat stat) {
    if (const auto cached = cacheHide.extract({gunID, stat}))
        AddToQueue(stat, cached.mapped().isAwaken, cached.mapped().isReplace);
}

void CardSystemIngame::Clear() {
    for (CardPopupWidget* shown : Busy()) shown->Hide(true);
    queue.clear();
    cacheHide.clear();
}

}  // namespace Orvale
