/*
 * Lets a template list the objects to animate, name a collector that finds them, or both, for
 * position, rotation, scale or colour. The common base holds the timing and listens to the
 * control, while a kind adds its SetAnimation, which calls Animate for its objects. Collectors are
 * asked anew at each play, so objects marked since the last one are taken in. The entity records
 * keep the order object, kind, value, because EachEntity unpacks them and EntityCollector fills
 * them by position.
 */
#pragma once

#include "unused/ui/framework/animation/track_animation.h"

// Animations as templates declare them, beside an AnimationControl. Whenever that plays, each moves its
// objects one after the other: "From" kinds from elsewhere to where they are, "To" kinds away from there.
namespace PimLibs::UI::Animation {

class AnimationBehavior : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The curve goes before `function` if customCurveAnimation is set. It is copied into the
    // result, so a change to it shows from the next play on.
    IFunctionAnimation GetAnimationFunction() const;
    // Subscribes to the control or leaves it, by whether the component is active at that moment;
    // call it again after a change.
    void ResetForPreview();

protected:
    // Called after the last set is off the control and the layout is done, so that an override can
    // take the objects' present values as their rest.
    virtual void SetAnimation() = 0;
    // For the entity of this number: between the value that is there and `other`.
    void Animate(int entity, AnimatedValue target, const engine::Vec4& other, bool comesFromOther);

private:
    // endsAtRest marks a "From" animation, whose end is the value the object had before. If one
    // from 150 to 100 were cut short at 120 and not put at its end, the next play would take 120
    // for the rest.
    struct Made {
        std::shared_ptr<TrackAnimation> animation;
        bool endsAtRest;
    };
    void OnCreate() override { ResetForPreview(); }
    void OnControlPlay(IAnimationControl&);

    // animationDelay lies between the starts of neighbours, not between one's end and the next
    // one's start. With these defaults the first entity moves from 0 to 0.3 seconds and the second
    // from 0.1 to 0.4.
    float beginDelay = 0, endDelay = 0, animationDelay = 0.1f, animationDuration = 0.3f;
    EasingFunction::Ease function = EasingFunction::Ease::EaseOutCubic;
    bool customCurveAnimation = false;
    engine::Curve curve;
    std::vector<Made> made;  // for the last play
};

// ---- What is moved, and how

DESCRIBED_ENUM(PositionAnimationType, int, FromPos, ToPos)
struct PositionEntity {
    DESCRIBED_RECORD()
    engine::Ref<engine::SceneObject> TransformObject;
    // The "From" kind must stay first in the enum, here and in the three below, since EachEntity
    // tells the kinds apart by index.
    PositionAnimationType AnimationTemplate{};
    // Relative to the local position at the time of the play.
    engine::Vec2 PositionOffset;
};

DESCRIBED_ENUM(RotationAnimationType, int, FromRotation, ToRotation)
struct RotationEntity {
    DESCRIBED_RECORD()
    engine::Ref<engine::SceneObject> TransformObject;
    RotationAnimationType AnimationTemplate{};
    // Added to the local angles and not cut to one turn, so 720 turns the object twice.
    engine::Vec3 RotationOffset;
};

DESCRIBED_ENUM(ScaleAnimationType, int, FromScale, ToScale)
struct ScaleEntity {
    DESCRIBED_RECORD()
    engine::Ref<engine::SceneObject> TransformObject;
    ScaleAnimationType AnimationTemplate{};
    // A scale, not a factor: an object at 2 with a target of 0.5 goes to 0.5, not to 1.
    engine::Vec2 TargetScale;
};

DESCRIBED_ENUM(UIGraphicAnimationType, int, FromGraphic, ToGraphic)
struct UIGraphicEntity {
    DESCRIBED_RECORD()
    engine::Ref<engine::SceneObject> UIGraphic;  // with all below it
    UIGraphicAnimationType AnimationTemplate{};
    // Replaces the whole colour, alpha included, rather than tinting it.
    engine::Colour GraphicColor;
};

// ---- Collectors make an entity of each active object below them that has a mark.

class TransformAnimationEntity : public engine::Component {
    DESCRIBED(engine::Component)
};
class GraphicAnimationEntity : public engine::Component {
    DESCRIBED(engine::Component)
};

template <class Entity, class Mark, class Kind, class Value>
class EntityCollector : public engine::Component {
public:
    // Zero means no limit too, as Collect tests for anything above it.
    int MaxEntity = -1;  // no limit
    Kind AnimationTemplate{};

protected:
    // The order in which the marks are found becomes the order of the starts, and a limit keeps
    // the first ones.
    std::vector<Entity> Collect(const Value& value) const {
        std::vector<Entity> entities;
        for (const auto& mark : Object().template GetAllBelow<Mark>())
            if (MaxEntity <= 0 || std::ssize(entities) < MaxEntity)
                entities.push_back({mark->Object(), AnimationTemplate, value});
        return entities;
    }
};

class PositionEntityAnimation
    : public EntityCollector<PositionEntity, TransformAnimationEntity, PositionAnimationType, engine::Vec2> {
    // The template between has no description of its own, so engine::Component is named as the
    // base, and MaxEntity and AnimationTemplate are listed with this class's own field in its
    // DESCRIBE.
    DESCRIBED(engine::Component)
    std::vector<PositionEntity> GetPositionEntities() const { return Collect(PositionOffset); }
    engine::Vec2 PositionOffset;
};
class RotationEntityAnimation
    : public EntityCollector<RotationEntity, TransformAnimationEntity, RotationAnimationType, engine::Vec3> {
    DESCRIBED(engine::Component)
    std::vector<RotationEntity> GetRotationEntities() const { return Collect(RotationOffset); }
    engine::Vec3 RotationOffset;
};
class ScaleEntityAnimation
    : public EntityCollector<ScaleEntity, TransformAnimationEntity, ScaleAnimationType, engine::Vec2> {
    DESCRIBED(engine::Component)
    std::vector<ScaleEntity> GetScaleEntities() const { return Collect(TargetScale); }
    engine::Vec2 TargetScale;
};
class UIGraphicEntityAnimation : public EntityCollector<UIGraphicEntity, GraphicAnimationEntity,
                                                        UIGraphicAnimationType, engine::Colour> {
    DESCRIBED(engine::Component)
    std::vector<UIGraphicEntity> GetUIGraphicEntities() const { return Collect(GraphicColor); }
    engine::Colour GraphicColor;
};

// ---- The four kinds

class PositionAnimation : public AnimationBehavior {
    DESCRIBED(AnimationBehavior)
    void SetAnimation() override;
    std::vector<PositionEntity> entities;
    // Optional: without it only the listed entities move.
    engine::Ref<PositionEntityAnimation> entitiesPlugin;
};
class RotationAnimation : public AnimationBehavior {
    DESCRIBED(AnimationBehavior)
    void SetAnimation() override;
    std::vector<RotationEntity> entities;
    engine::Ref<RotationEntityAnimation> entitiesPlugin;
};
class ScaleAnimation : public AnimationBehavior {
    DESCRIBED(AnimationBehavior)
    void SetAnimation() override;
    std::vector<ScaleEntity> entities;
    engine::Ref<ScaleEntityAnimation> entitiesPlugin;
};
class UIGraphicAnimation : public AnimationBehavior {
    DESCRIBED(AnimationBehavior)
    void SetAnimation() override;
    std::vector<UIGraphicEntity> entities;
    engine::Ref<UIGraphicEntityAnimation> entitiesPlugin;
};

}  // namespace PimLibs::UI::Animation
