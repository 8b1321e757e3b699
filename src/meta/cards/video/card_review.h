#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// The stage of the cards' videos: a figure fires a card's effect at another.

class ObliqueThrowing;
class ReflectZombie;

class CardReview : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void Play(const engine::SceneObject& from, engine::Vec3 des) = 0;
};

// Something is thrown, and where it lands something stands.
class CardReviewThrown : public CardReview {
    DESCRIBED(CardReview)
public:
    void Play(const engine::SceneObject& from, engine::Vec3 des) override;

private:
    void OnFrame() override;
    void OnDestroy() override;

    engine::Ref<ObliqueThrowing> obliqueThrowing;
    std::vector<engine::Ref<engine::SceneObject>> landed;
    bool isFlying = false;
};

class CardReviewFireWall : public CardReviewThrown {
    DESCRIBED(CardReviewThrown)
};

class CardReviewGravityField : public CardReviewThrown {
    DESCRIBED(CardReviewThrown)
};

class CardReviewSpike : public CardReview {
    DESCRIBED(CardReview)
public:
    void Play(const engine::SceneObject& from, engine::Vec3 des) override;

private:
    engine::Ref<ReflectZombie> beam;
    engine::Vec3 alpha{0, 0.12f, 0};  // from the target's feet to where it is hit
};

class CardReviewCreative : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(CardReviewType, int, GravityField = 0, Spike = 1, FireWall = 2)

    CardReviewType cardReviewType = CardReviewType::GravityField;
    bool Run = false;  // fires once
    int index = 0;     // shots so far

private:
    void OnFrame() override;

    std::vector<engine::Ref<CardReview>> cardReviews;  // by type
    std::vector<engine::Ref<engine::SceneObject>> firingPoss,
        zombies;                         // the places take turns; the first is hit
    float repeatAfter = 0, counter = 0;  // seconds; 0 for never
};

}  // namespace Orvale
