#pragma once

#include <optional>

#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"
#include "terms/card_stat.h"

namespace Orvale {

// The widgets that show a card in a battle when it acts. CardBigIngame shows its large picture for a second.
// For cards whose effect lasts, sparks then fly from there to a row of small icons (CardTrailIngame), and a
// small icon of the card stays in this row until the effect ends (CardSmallIngame).

// Which card a widget shows.
struct CardPopup {
    CardStat cardStat = CardStat::FireRate;
    bool isAwaken = false;   // the widget stands for the second effect, which a card gets when it awakens
    bool isReplace = false;  // the widget stands for both effects of the card
};

// A card's picture. For an awakened effect it has the frame of an awakened card.
class CardImage : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(CardStat stat, bool isAwaken);

private:
    // `Border` is the background, which shows the card's rarity. `Frame` is that of an awakened card.
    engine::Ref<engine::Image> Icon, Border, Frame;
    engine::Ref<engine::Label> Caption;
};

// The base of the three widgets. A widget that shows nothing is free, and can be used for the next card.
class CardPopupWidget : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool IsFree() const { return !Object().IsActiveSelf(); }
    // With `immediate` false, the widget first finishes its animation.
    virtual void Hide(bool immediate);

    CardPopup card;
    bool willHide = false;  // whether Hide was called

protected:
    void Take(const CardPopup& next);  // begins to show this card
    // Lets the picture grow or shrink from one size to another; 1 is its normal size.
    void Scale(float from, float to, float seconds, engine::Ease ease);

    engine::Ref<CardImage> cardImage;
    float counter = 0;  // seconds since Take, or since the widget's last step began
};

class CardBigIngame : public CardPopupWidget {
    DESCRIBED(CardPopupWidget)
public:
    void OnShow(const engine::SceneObject& slot, const CardPopup& next);  // shows the card at this place
    bool Advance(float dt);  // returns true in the frame in which the picture disappears
    bool IsIn(const engine::SceneObject& place) const { return !IsFree() && slot == &place; }
    float Age() const { return counter; }  // seconds

private:
    float timeShow = 1;                         // seconds before the picture shrinks
    const engine::SceneObject* slot = nullptr;  // the place where the picture was shown last
};

class CardSmallIngame : public CardPopupWidget {
    DESCRIBED(CardPopupWidget)
public:
    void OnUse(const CardPopup& next);  // takes a place in the row for this card, but shows nothing yet
    void OnShow();                      // shows the icon when the sparks have arrived
    void Hide(bool immediate) override;
    void Advance(float dt);

private:
    enum class MyState { Used, Showing, Hiding };  // Used: has a place in the row, but is still invisible
    MyState myState = MyState::Used;
};

// Sparks that fly in a curve from a card's large picture to the place of its small icon.
class CardTrailIngame : public CardPopupWidget {
    DESCRIBED(CardPopupWidget)
public:
    void OnShow(const CardBigIngame& big, CardSmallIngame& small);
    void Advance(float dt);

private:
    // Waiting: the sparks don't fly yet. Hiding: the last sparks fade.
    enum class MyState { Waiting, Moving, Hiding };
    engine::Vec2 PlaceOf(const engine::Component& widget) const;  // in the coordinates of the sparks
    void NewUpdateMove(float dt);                                 // moves the sparks towards the icon

    engine::Ref<engine::CanvasParticles> trail;
    // The first and the lowest speed, in units of the canvas a second. AlphaSpeed is how much faster the
    // sparks become each second.
    float Speed = 500, MinSpeed = 300, AlphaSpeed = 300;
    // How fast the sparks turn towards the icon, in degrees a second, and how much this grows each second.
    float RotationSpeed = 500, AlphaRotationSpeed = 2500;
    float Distance = 40;  // the sparks have arrived when they are so near to the icon
    float heading = 0;    // degrees, anticlockwise from the right
    MyState myState = MyState::Waiting;
    engine::Ref<CardSmallIngame> cardSmallIngame;
};

}  // namespace Orvale
