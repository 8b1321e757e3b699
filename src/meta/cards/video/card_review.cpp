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
    // Off and on again, so that the particles start from their beginning.
    obliqueThrowing->Object().SetActive(false);
    obliqueThrowing->SetPosition(from.Position());
    obliqueThrowing->Object().SetActive(true);
    obliqueThrowing->Play(from.Position(), des);
    isFlying = true;
}

void CardReviewThrown::OnFrame() {
    if (!isFlying || obliqueThrowing->IsEnabled()) return;  // the throw switches itself off when it ends
    isFlying = false;
    obliqueThrowing->Despawn();  // makes the spline a child again
    obliqueThrowing->Object().SetActive(false);
    for (const auto& effect : landed) effect->SetPosition(obliqueThrowing->Position());
    ListExtensions::EnableAll(landed);
}

// During a throw, its path (the spline) is no child of this object. So the path has to be destroyed
// separately.
void CardReviewThrown::OnDestroy() {
    if (isFlying && obliqueThrowing && obliqueThrowing->spline) obliqueThrowing->spline->Object().Destroy();
}

void CardReviewSpike::Play(const SceneObject& from, Vec3 des) { beam->Init(from.Position(), des + alpha); }

void CardReviewCreative::OnFrame() {
    for (int i = 0; i < std::ssize(cardReviews); ++i)
        cardReviews[i]->Object().SetActive(i == Index(cardReviewType));
    if (repeatAfter > 0) {
        counter -= Time::Delta();
        if (counter <= 0) {
            Run = true;
            counter = repeatAfter;
        }
    }
    if (!Run) return;
    Run = false;
    const SceneObject& start = *firingPoss[index % firingPoss.size()];
    ++index;
    cardReviews[Index(cardReviewType)]->Play(start, zombies.front()->Position());
}

}  // namespace Orvale
