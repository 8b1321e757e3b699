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
    Icon->SetPicture(Cards::GetSpriteCard(card->Image));
    Border->SetPicture(Cards::GetSpriteBGCard(card->CardRarity));
    CardFace::ShowFrame(*Frame, isAwaken ? Cards::AwakenLevel(card->ID, level) : 0);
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

// ---- Big

void CardBigIngame::OnShow(const SceneObject& place, const CardPopup& next) {
    Take(next);
    slot = &place;
    Get<Box>()->SetOffset(place.Get<Box>()->Offset());
    Scale(0.3f, 1, 0.25f, Ease::OutBack);
}

bool CardBigIngame::Advance(float dt) {
    constexpr float kHiding = 0.2f;  // seconds
    if (counter < timeShow && counter + dt >= timeShow) Scale(1, 0, kHiding, Ease::InBack);
    if ((counter += dt) < timeShow + kHiding) return false;
    Object().SetActive(false);
    return true;
}

// ---- Small

void CardSmallIngame::OnUse(const CardPopup& next) {
    Take(next);
    myState = MyState::Used;
    Object().SetPlaceAmongSiblings(Object().Parent()->ChildCount() - 1);
    Scale(0, 0, 0, Ease::Linear);
}

void CardSmallIngame::OnShow() {
    if (IsFree() || myState != MyState::Used) return;
    myState = MyState::Showing;
    Scale(1.6f, 1, 0.25f, Ease::OutQuad);
}

void CardSmallIngame::Hide(bool immediate) { CardPopupWidget::Hide(immediate || myState == MyState::Used); }

void CardSmallIngame::Advance(float dt) {
    constexpr float kHiding = 0.5f;  // seconds
    if (myState == MyState::Showing && willHide) {
        myState = MyState::Hiding;
        Scale(1, 0, kHiding, Ease::InBack);
    }
    if (myState == MyState::Hiding && (counter += dt) >= kHiding) Object().SetActive(false);
}

// ---- The way between them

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
    const Vec2 way = PlaceOf(small) - trail->origin;
    const auto swerve = static_cast<float>(Random::Range(45, 90));
    heading = std::atan2(way.y, way.x) * kDegreesPerRadian + (Random::Value() > 0.5f ? -swerve : swerve);
}

void CardTrailIngame::Advance(float dt) {
    counter += dt;
    if (myState == MyState::Moving) return NewUpdateMove(dt);
    if (myState == MyState::Hiding && counter >= 0.5f) return Object().SetActive(false);
    if (myState == MyState::Waiting && counter >= 0.25f) myState = MyState::Moving, counter = 0;
}

void CardTrailIngame::NewUpdateMove(float dt) {
    constexpr float kLongestFlight = 1.5f;  // however it circles
    const Vec2 way = PlaceOf(*cardSmallIngame) - trail->origin;
    if (way.Length() < Distance || counter > kLongestFlight) {
        trail->Stop();
        if (!willHide) cardSmallIngame->OnShow();
        willHide = true;
        myState = MyState::Hiding;
        counter = 0;
        return;
    }
    heading = MoveTowardsAngle(heading, std::atan2(way.y, way.x) * kDegreesPerRadian,
                               (RotationSpeed + AlphaRotationSpeed * counter) * dt);
    const float step = std::max(Speed + AlphaSpeed * counter, MinSpeed) * dt;
    trail->origin = trail->origin +
                    Vec2{std::cos(heading / kDegreesPerRadian), std::sin(heading / kDegreesPerRadian)} * step;
}

}  // namespace Orvale
