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

// A widget that shows nothing at present. If there is none, a new copy of the first one.
template <class Widget>
Widget& FreeOrNew(std::vector<Ref<Widget>>& widgets) {
    const auto free = std::ranges::find_if(widgets, &Widget::IsFree);
    if (free != widgets.end()) return **free;
    SceneObject& first = widgets.front()->Object();
    return *widgets.emplace_back(SceneObject::Clone(first, first.Parent())->template Get<Widget>());
}

}  // namespace

Ref<CardSystemIngame> CardSystemIngame::Instance() { return *livePopups; }

// Some cards have started before the HUD exists, for example the player's shield. They are shown now.
void CardSystemIngame::OnCreate() {
    livePopups = Ref(this);
    const auto& cards = CardSystemController::Instance();
    if (!cards) return;
    // A Family contains either all plain effects that run, or all awakened ones.
    const auto show = [this](const CardSystemController::Family& effects, bool isAwaken) {
        for (const auto& effect : effects.live) AddToQueue(effect->MyCardStat, isAwaken, /*isReplace=*/false);
    };
    show(cards->plain, /*isAwaken=*/false);
    show(cards->awakened, /*isAwaken=*/true);
}

std::vector<CardPopupWidget*> CardSystemIngame::Busy() const {
    std::vector<CardPopupWidget*> busy;
    const auto add = [&](const auto& widgets) {
        for (const auto& widget : widgets)
            if (!widget->IsFree()) busy.push_back(widget.Get());
    };
    add(cardBigIngames);
    add(cardTrailIngames);
    add(cardSmallIngames);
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
    const bool sharesSign = waiting != queue.end() && IsListed(TypeCardAwakenReplace, stat);
    if (!sharesSign) return queue.push_back({stat, isAwaken, isReplace});
    // Both effects of the card have started in the same frame, and share one picture.
    waiting->isReplace = true;
    waiting->isAwaken |= isAwaken;
}

void CardSystemIngame::OnFrame() {
    for (const CardPopup& card : std::exchange(queue, {})) CreateCard(card);
    const float dt = Time::Delta();
    for (const auto& big : cardBigIngames) {
        const bool hasJustGone = !big->IsFree() && big->Advance(dt);
        if (hasJustGone) OnHideCardBig(*big);
    }
    for (const auto& trail : cardTrailIngames)
        if (!trail->IsFree()) trail->Advance(dt);
    for (const auto& small : cardSmallIngames)
        if (!small->IsFree()) small->Advance(dt);
}

void CardSystemIngame::CreateCard(const CardPopup& card) {
    // Does nothing if the HUD already shows this effect.
    const bool hasSingleSign = IsListed(TypeCardAwakenReplace, card.cardStat);
    for (const CardPopupWidget* shown : Busy()) {
        const bool isSameCard = shown->card.cardStat == card.cardStat;
        const bool isSameEffect = isSameCard && (hasSingleSign || shown->card.isAwaken == card.isAwaken);
        if (isSameEffect && !shown->willHide) return;
    }
    // If an older picture of this card is still on its way out, it disappears at once.
    if (card.isAwaken && hasSingleSign) HideSmallCard(card.cardStat, /*isAwaken=*/false, /*immediate=*/true);

    // The new picture takes a free slot. If there is none, it covers the picture that has been shown longest.
    // One slot can hold several pictures on top of each other, so the newest of them counts.
    const auto ageOfNewestIn = [this](const Ref<SceneObject>& slot) {
        float age = kInfinity;  // stays infinite for a free slot, so that a free one is taken first
        for (const auto& big : cardBigIngames)
            if (big->IsIn(*slot)) age = std::min(age, big->Age());
        return age;
    };
    const SceneObject& slot = **std::ranges::max_element(slots, {}, ageOfNewestIn);
    CardBigIngame& big = FreeOrNew(cardBigIngames);
    // As the last sibling, the picture is drawn over all others.
    big.Object().SetPlaceAmongSiblings(big.Object().Parent()->ChildCount() - 1);
    big.OnShow(slot, card);
}

// After the large picture, the card gets a small icon if its effect lasts.
void CardSystemIngame::OnHideCardBig(CardBigIngame& big) {
    const Stats& lasting = big.card.isAwaken ? TypeCardAwakenSmall : TypeCardSmall;
    if (big.willHide || !IsListed(lasting, big.card.cardStat)) return;
    const auto small = std::ranges::find_if(cardSmallIngames, &CardSmallIngame::IsFree);
    if (small != cardSmallIngames.end()) FreeOrNew(cardTrailIngames).OnShow(big, **small);
}

// ---- Hiding

void CardSystemIngame::HideSmallCard(CardStat stat, bool isAwaken, bool immediate) {
    // A picture for both effects stays when the awakened effect ends. It disappears with the first effect.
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
    HideSmallCard(stat, /*immediate=*/true);
}

void CardSystemIngame::CacheAddToQueue(int gunID, CardStat stat) {
    const auto cached = cacheHide.extract({gunID, stat});
    if (cached) AddToQueue(stat, cached.mapped().isAwaken, cached.mapped().isReplace);
}

void CardSystemIngame::Clear() {
    for (CardPopupWidget* shown : Busy()) shown->Hide(/*immediate=*/true);
    queue.clear();
    cacheHide.clear();
}

}  // namespace Orvale
