#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// The scene that a card's preview shows. The game plays this scene live instead of a recorded video: one
// figure fires the effect of the card at another.

class ObliqueThrowing;
class ReflectZombie;

// How the scene shows one card.
class CardReview : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Fires the effect from the place of `from` to the position `des`.
    virtual void Play(const engine::SceneObject& from, engine::Vec3 des) = 0;
};

// A thrown card. Where it lands, the objects in `landed` appear.
class CardReviewThrown : public CardReview {
    DESCRIBED(CardReview)
public:
    void Play(const engine::SceneObject& from, engine::Vec3 des) override;

private:
    void OnFrame() override;
    void OnDestroy() override;

    engine::Ref<ObliqueThrowing> obliqueThrowing;  // moves the thrown object along an arc
    std::vector<engine::Ref<engine::SceneObject>> landed;
    bool isFlying = false;
};

// These two cards work alike. They only show different objects, which their scene chooses.
class CardReviewFireWall : public CardReviewThrown {
    DESCRIBED(CardReviewThrown)
};

class CardReviewGravityField : public CardReviewThrown {
    DESCRIBED(CardReviewThrown)
};

// The card ReflectZombie, which strikes back with a beam.
class CardReviewSpike : public CardReview {
    DESCRIBED(CardReview)
public:
    void Play(const engine::SceneObject& from, engine::Vec3 des) override;

private:
    engine::Ref<ReflectZombie> beam;
    engine::Vec3 alpha{0, 0.12f, 0};  // metres from the target's feet to the point that the beam hits
};

// Fires the chosen card, once or again and again.
class CardReviewCreative : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(CardReviewType, int, GravityField = 0, Spike = 1, FireWall = 2)

    CardReviewType cardReviewType = CardReviewType::GravityField;
    bool Run = false;  // true fires the card in the next frame
    int index = 0;     // how often a card was fired

private:
    void OnFrame() override;

    std::vector<engine::Ref<CardReview>> cardReviews;  // by type
    // The shots start at each place of `firingPoss` in turn. The target is always the first of `zombies`.
    std::vector<engine::Ref<engine::SceneObject>> firingPoss, zombies;
    float repeatAfter = 0;  // seconds; 0 if the card isn't fired again
    float counter = 0;      // seconds until the next shot
};

}  // namespace Orvale
