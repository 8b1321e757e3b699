#include "meta/cards/hud/card_popups.h"

#include <cmath>

#include "config/config_manager.h"
#include "config/tables/cards/config_card.h"
#include "engine/core/random.h"
#include "engine/core/tween.h"
#include "meta/cards/card_system_controller.h"
#include "meta/cards/screens/card_face.h"

namespace Orvale {

using namespace engine;

DESCRIBE(CardImage, Icon, Border, Frame, Caption)
DESCRIBE(CardPopupWidget, cardImage)
DESCRIBE(CardBigIngame, timeShow)
DESCRIBE(CardSmallIngame)
DESCRIBE(CardTrailIngame, trail, Speed, MinSpeed, AlphaSpeed, RotationSpeed, AlphaRotationSpeed, Distance)

void CardImage::Init(CardStat stat, bool isAwaken) {
    using Cards = CardSystemController;
    const ConfigCardRecord* card = ConfigManager::instance()->ConfigCard()->GetCardByStat(stat);
    if (!card) return;
    const int level = Cards::Instance()->GetCardInfoByID(card->ID).Level;
    constexpr int kNoFrame = 0;
    Icon->SetPicture(Cards::GetSpriteCard(card->Image));
    Border->SetPicture(Cards::GetSpriteBGCard(card->CardRarity));
    CardFace::ShowFrame(*Frame, isAwaken ? Cards::AwakenLevel(card->ID, level) : kNoFrame);
    if (Caption) Caption->SetText(Cards::NameOf(*card));
}

void CardPopupWidget::Take(const CardPopup& next) {
    card = next;
    willHide = false;
    counter = 0;
    Object().SetActive(true);
    if (cardImage) cardImage->Init(card.cardStat, card.isAwaken);
}

void CardPopupWidget::Hide(bool immediate) {
    willHide = true;
    if (immediate) Object().SetActive(false);
}

void CardPopupWidget::Scale(float from, float to, float seconds, Ease ease) {
    SceneObject& picture = cardImage->Object();
    Tween::KillAllOf(picture);
    picture.SetLocalScale(Vec3::One() * from);
    Tween::Scale(picture, Vec3::One() * to, seconds).Ease(ease);
}

// ---- The large picture

void CardBigIngame::OnShow(const SceneObject& place, const CardPopup& next) {
    Take(next);
    slot = &place;
    Get<Box>()->SetOffset(place.Get<Box>()->Offset());
    Scale(0.3f, 1, 0.25f, Ease::OutBack);
}

bool CardBigIngame::Advance(float dt) {
    constexpr float kHiding = 0.2f;  // seconds
    const bool beginsToHide = counter < timeShow && counter + dt >= timeShow;
    if (beginsToHide) Scale(1, 0, kHiding, Ease::InBack);
    counter += dt;
    if (counter < timeShow + kHiding) return false;
    Object().SetActive(false);
    return true;
}

// ---- The small icon

// The last of the siblings is the last icon in the row.
void CardSmallIngame::OnUse(const CardPopup& next) {
    Take(next);
    myState = MyState::Used;
    Object().SetPlaceAmongSiblings(Object().Parent()->ChildCount() - 1);
    Scale(0, 0, 0, Ease::Linear);  // the icon stays invisible until OnShow
}

void CardSmallIngame::OnShow() {
    if (IsFree() || myState != MyState::Used) return;
    myState = MyState::Showing;
    Scale(1.6f, 1, 0.25f, Ease::OutQuad);
}

void CardSmallIngame::Hide(bool immediate) {
    const bool isVisible = myState != MyState::Used;
    CardPopupWidget::Hide(immediate || !isVisible);
}

void CardSmallIngame::Advance(float dt) {
    constexpr float kHiding = 0.5f;  // seconds
    if (myState == MyState::Showing && willHide) {
        myState = MyState::Hiding;
        Scale(1, 0, kHiding, Ease::InBack);
    }
    if (myState != MyState::Hiding) return;
    counter += dt;
    if (counter >= kHiding) Object().SetActive(false);
}

// ---- The sparks from the large picture to the small icon

Vec2 CardTrailIngame::PlaceOf(const Component& widget) const {
    return Object().ToLocal(widget.Position()).XY();
}

void CardTrailIngame::OnShow(const CardBigIngame& big, CardSmallIngame& small) {
    Take(big.card);
    small.OnUse(big.card);
    cardSmallIngame = small;
    myState = MyState::Waiting;
    trail->origin = PlaceOf(big);
    trail->Play();
    // The sparks start 45 to 90 degrees beside the straight line to the icon, so that they fly in a curve.
    const Vec2 toIcon = PlaceOf(small) - trail->origin;
    const auto swerve = static_cast<float>(Random::Range(45, 90));
    const bool isClockwise = Random::Value() > 0.5f;
    heading = std::atan2(toIcon.y, toIcon.x) * kDegreesPerRadian + (isClockwise ? -swerve : swerve);
}

void CardTrailIngame::Advance(float dt) {
    constexpr float kWaiting = 0.25f, kHiding = 0.5f;  // seconds; the last sparks fade while the widget hides
    counter += dt;
    if (myState == MyState::Moving) return NewUpdateMove(dt);
    if (myState == MyState::Hiding && counter >= kHiding) return Object().SetActive(false);
    if (myState == MyState::Waiting && counter >= kWaiting) {
        myState = MyState::Moving;
        counter = 0;
    }
}

void CardTrailIngame::NewUpdateMove(float dt) {
    constexpr float kLongestFlight = 1.5f;  // seconds; ends the flight if the sparks circle around the icon
    const Vec2 toIcon = PlaceOf(*cardSmallIngame) - trail->origin;
    if (toIcon.Length() < Distance || counter > kLongestFlight) {
        trail->Stop();
        // If the card's effect has ended during the flight, Hide has set willHide, and the icon doesn't
        // appear.
        if (!willHide) cardSmallIngame->OnShow();
        willHide = true;  // the sparks no longer count as a sign of the card
        myState = MyState::Hiding;
        counter = 0;
        return;
    }
    const float turn = (RotationSpeed + AlphaRotationSpeed * counter) * dt;
    heading = MoveTowardsAngle(heading, std::atan2(toIcon.y, toIcon.x) * kDegreesPerRadian, turn);
    const float step = std::max(Speed + AlphaSpeed * counter, MinSpeed) * dt;
    trail->origin = trail->origin +
                    Vec2{std::cos(heading / kDegreesPerRadian), std::sin(heading / kDegreesPerRadian)} * step;
}

}  // namespace Orvale
