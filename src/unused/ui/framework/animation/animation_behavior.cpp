/*
 * Makes a fresh set of track animations from the declared entities each time the AnimationControl
 * beside them plays. OnControlPlay clears the last set, brings the layout up to date and calls
 * SetAnimation, which walks the entities through EachEntity and passes a getter and setter for
 * each object to Animate. Animate settles start, end and delay, remembers the animation in `made`
 * and adds it to the control. The control must be there, as it is used without a check.
 */
#include "unused/ui/framework/animation/animation_behavior.h"

#include "engine/ui/canvas.h"

namespace PimLibs::UI::Animation {

DESCRIBE(AnimationBehavior, beginDelay, endDelay, animationDelay, animationDuration, function,
         customCurveAnimation, curve)
DESCRIBE(PositionEntity, TransformObject, AnimationTemplate, PositionOffset)
DESCRIBE(RotationEntity, TransformObject, AnimationTemplate, RotationOffset)
DESCRIBE(ScaleEntity, TransformObject, AnimationTemplate, TargetScale)
DESCRIBE(UIGraphicEntity, UIGraphic, AnimationTemplate, GraphicColor)
DESCRIBE(TransformAnimationEntity)
DESCRIBE(GraphicAnimationEntity)
DESCRIBE(PositionEntityAnimation, MaxEntity, AnimationTemplate, PositionOffset)
DESCRIBE(RotationEntityAnimation, MaxEntity, AnimationTemplate, RotationOffset)
DESCRIBE(ScaleEntityAnimation, MaxEntity, AnimationTemplate, TargetScale)
DESCRIBE(UIGraphicEntityAnimation, MaxEntity, AnimationTemplate, GraphicColor)
DESCRIBE(PositionAnimation, entities, entitiesPlugin)
DESCRIBE(RotationAnimation, entities, entitiesPlugin)
DESCRIBE(ScaleAnimation, entities, entitiesPlugin)
DESCRIBE(UIGraphicAnimation, entities, entitiesPlugin)

namespace {

// Calls the action for the listed and the collected ones, with the object, its number and whether it is a
// "From".
template <class Entity, class Plugin, class Action>
void EachEntity(std::vector<Entity> entities, const engine::Ref<Plugin>& plugin,
                std::vector<Entity> (Plugin::*collect)() const, Action action) {
    // The collected ones follow the listed ones, so their delays go on from there. The list is a
    // copy, and the declared one doesn't grow with each play.
    if (plugin) std::ranges::copy((*plugin.*collect)(), std::back_inserter(entities));
    for (int number = 0; const auto& [object, kind, value] : entities) {
        // A missing object or an unknown kind is passed over but still numbered, so the others
        // keep their delays: if the second of three is missing, the third still has number 2.
        if (object && (engine::Index(kind) == 0 || engine::Index(kind) == 1))
            action(*object, number, engine::Index(kind) == 0, value);
        ++number;
    }
}

engine::Vec4 Padded(engine::Vec3 v) { return {v.x, v.y, v.z, 0}; }

}  // namespace

IFunctionAnimation AnimationBehavior::GetAnimationFunction() const {
    return customCurveAnimation ? CurveFunctionAnimation(curve) : EasingFunctionAnimation(function);
}

void AnimationBehavior::ResetForPreview() {
    auto& played = Get<AnimationControl>()->OnPlay;
    // Removing first keeps a repeated call from subscribing twice, and leaves an inactive
    // component unsubscribed.
    played.Remove(this, &AnimationBehavior::OnControlPlay);
    if (IsActive()) played.Add(this, &AnimationBehavior::OnControlPlay);
}

// The new set takes the place of the last. What was still on its way in is put at rest first, or it would
// never get there.
void AnimationBehavior::OnControlPlay(IAnimationControl&) {
    for (const auto& [animation, endsAtRest] : std::exchange(made, {})) {
        if (endsAtRest && animation->IsPlaying()) animation->ShowEnd();
        Get<AnimationControl>()->Remove(*animation);
    }
    engine::Canvas::LayoutNow();  // a view that was just made has no places yet
    SetAnimation();
}

void AnimationBehavior::Animate(int entity, AnimatedValue target, const engine::Vec4& other,
                                bool comesFromOther) {
    // The rest value must be read before the object is moved away, and the move must come before
    // TrackAnimation is made, as that reads its start from the object. At x 100 with an offset of
    // 50, a "From" runs from 150 to 100 and a "To" from 100 to 150.
    const engine::Vec4 end = comesFromOther ? target.get() : other;
    if (comesFromOther) target.set(other);
    // With a beginDelay of 0 and an animationDelay of 0.1, entity 3 starts after 0.3 seconds.
    const Timing timing{animationDuration, GetAnimationFunction(),
                        beginDelay + static_cast<float>(entity) * animationDelay, endDelay};
    made.push_back({std::make_shared<TrackAnimation>(std::move(target), end, timing), comesFromOther});
    Get<AnimationControl>()->Add(made.back().animation);
}

void PositionAnimation::SetAnimation() {
    EachEntity(entities, entitiesPlugin, &PositionEntityAnimation::GetPositionEntities,
               [this](auto& object, int number, bool from, engine::Vec2 offset) {
                   Animate(number, EngineTransform(object, TransformType::Translate),
                           Padded(object.LocalPosition() + engine::Vec3(offset)), from);
               });
}

void RotationAnimation::SetAnimation() {
    EachEntity(entities, entitiesPlugin, &RotationEntityAnimation::GetRotationEntities,
               [this](auto& object, int number, bool from, engine::Vec3 offset) {
                   // Angles that are read back lie within one turn, and would go the long way round.
                   const engine::Vec3 rest = object.LocalAngles();
                   // The getter is replaced by one that gives the last angles written. From a rest
                   // of 0 with an offset of 360, the start is then 360, where the object itself
                   // might read back 0 and not turn at all.
                   AnimatedValue angles = EngineTransform(object, TransformType::Rotate);
                   const auto now = std::make_shared<engine::Vec4>(Padded(rest));
                   Animate(number,
                           {[now] { return *now; },
                            [now, set = angles.set](const engine::Vec4& v) { set(*now = v); }},
                           Padded(rest + offset), from);
               });
}

void ScaleAnimation::SetAnimation() {
    EachEntity(
        entities, entitiesPlugin, &ScaleEntityAnimation::GetScaleEntities,
        [this](auto& object, int number, bool from, engine::Vec2 scale) {
            // The scale is a target in itself, not added to the present one as the offsets are; z
            // heads for 1.
            Animate(number, EngineTransform(object, TransformType::Scale), {scale.x, scale.y, 1, 0}, from);
        });
}

void UIGraphicAnimation::SetAnimation() {
    EachEntity(entities, entitiesPlugin, &UIGraphicEntityAnimation::GetUIGraphicEntities,
               [this](engine::SceneObject& object, int number, bool from, engine::Colour c) {
                   // The widgets below one entity share its number and so start together, but each
                   // has its own colour as the other end.
                   for (const auto& widget : object.GetAllBelow<engine::ColouredWidget>())
                       Animate(number, EngineGraphic(*widget), {c.r, c.g, c.b, c.a}, from);
               });
}

}  // namespace PimLibs::UI::Animation
