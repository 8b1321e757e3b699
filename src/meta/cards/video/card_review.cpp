#include "meta/cards/video/card_review.h"

#include "core/list_extensions.h"
#include "core/paths/oblique_throwing.h"
#include "engine/core/time.h"
#include "meta/cards/battle/striking_cards.h"

namespace Orvale {

using namespace engine;

DESCRIBE(CardReview)
DESCRIBE(CardReviewThrown, obliqueThrowing, landed)
DESCRIBE(CardReviewFireWall)
DESCRIBE(CardReviewGravityField)
DESCRIBE(CardReviewSpike, beam, alpha)
DESCRIBE(CardReviewCreative, cardReviewType, Run, index, cardReviews, firingPoss, zombies, repeatAfter)

void CardReviewThrown::Play(const SceneObject& from, Vec3 des) {
    ListExtensions::DisableAll(landed);
    obliqueThrowing->Object().SetActive(false);
    obliqueThrowing->SetPosition(from.Position());
    obliqueThrowing->Object().SetActive(true);
    obliqueThrowing->Play(from.Position(), des);
    isFlying = true;
}

void CardReviewThrown::OnFrame() {
    if (!isFlying || obliqueThrowing->IsEnabled()) return;
    isFlying = false;
    obliqueThrowing->Despawn();
    obliqueThrowing->Object().SetActive(false);
    for (const auto& effect : landed) effect->SetPosition(obliqueThrowing->Position());
    ListExtensions::EnableAll(landed);
}

// During a throw its path stands in the scene by itself.
void CardReviewThrown::OnDestroy() {
    if (isFlying && obliqueThrowing && obliqueThrowing->spline) obliqueThrowing->spline->Object().Destroy();
}

void CardReviewSpike::Play(const SceneObject& from, Vec3 des) { beam->Init(from.Position(), des + alpha); }

void CardReviewCreative::OnFrame() {
    for (int i = 0; i < std::ssize(cardReviews); ++i)
        cardReviews[i]->Object().SetActive(i == Index(cardReviewType));
    if (repeatAfter > 0 && (counter -= Time::Delta()) <= 0) Run = true, counter = repeatAfter;
    if (std::exchange(Run, false))
        cardReviews[Index(cardReviewType)]->Play(*firingPoss[index++ % firingPoss.size()],
                                                 zombies.front()->Position());
}

}  // namespace Orvale
