#pragma once

#include <optional>

#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"
#include "terms/card_stat.h"

namespace Orvale {

// The widgets with which a card shows itself in a battle: big at first, then a trail to a small icon.

// Which card a widget stands for.
struct CardPopup {
    CardStat cardStat = CardStat::FireRate;
    bool isAwaken = false;
    bool isReplace = false;  // it stands for the plain card and its awakening at once
};

// A card's picture, in a plain border or in the frame of its awakening.
class CardImage : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(CardStat stat, bool isAwaken);

private:
    engine::Ref<engine::Image> Icon, Border, Frame;
    engine::Ref<engine::Label> Caption;
};

class CardPopupWidget : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool IsFree() const { return !Object().IsActiveSelf(); }
    virtual void Hide(bool immediate);  // else as soon as it is done with what it shows

    CardPopup card;
    bool willHide = false;

protected:
    void Take(const CardPopup& next);
    void Scale(float from, float to, float seconds, engine::Ease ease);

    engine::Ref<CardImage> cardImage;
    float counter = 0;
};

class CardBigIngame : public CardPopupWidget {
    DESCRIBED(CardPopupWidget)
public:
    void OnShow(const engine::SceneObject& slot, const CardPopup& next);
    bool Advance(float dt);  // true when it has just gone
    bool IsIn(const engine::SceneObject& place) const { return !IsFree() && slot == &place; }
    float Age() const { return counter; }

private:
    float timeShow = 1;
    const engine::SceneObject* slot = nullptr;
};

class CardSmallIngame : public CardPopupWidget {
    DESCRIBED(CardPopupWidget)
public:
    void OnUse(const CardPopup& next);  // takes its place in the row, unseen
    void OnShow();
    void Hide(bool immediate) override;
    void Advance(float dt);

private:
    enum class MyState { Used, Showing, Hiding };
    MyState myState = MyState::Used;
};

// Sparks that swerve from a big card to its small icon.
class CardTrailIngame : public CardPopupWidget {
    DESCRIBED(CardPopupWidget)
public:
    void OnShow(const CardBigIngame& big, CardSmallIngame& small);
    void Advance(float dt);

private:
    enum class MyState { Waiting, Moving, Hiding };
    engine::Vec2 PlaceOf(const engine::Component& widget) const;
    void NewUpdateMove(float dt);

    engine::Ref<engine::CanvasParticles> trail;
    float Speed = 500, MinSpeed = 300, AlphaSpeed = 300, RotationSpeed = 500, AlphaRotationSpeed = 2500,
          Distance = 40;
    float heading = 0;  // degrees, anticlockwise from the right
    MyState myState = MyState::Waiting;
    engine::Ref<CardSmallIngame> cardSmallIngame;
};

}  // namespace Orvale
