/*
 * Moves a value of up to four numbers from where it is to a given end, through a getter and a
 * setter. Transforms, widgets, materials and points of a line are each wrapped as such an
 * AnimatedValue, so TrackAnimation needs to know none of them. It gives each number a track of its
 * own in one AnimationEffect, all with the same timing, and writes the four back together at each
 * Update.
 */
#include "unused/ui/framework/animation/track_animation.h"

#include "engine/render/line.h"
#include "engine/render/material.h"
#include "engine/ui/widget.h"

namespace PimLibs::UI::Animation {

using engine::Colour, engine::Ref, engine::SceneObject, engine::Vec3, engine::Vec4;

namespace {

// The fourth number is only filler: its track runs from 0 to 0, and the setters for three numbers
// ignore it.
Vec4 Numbers(Vec3 v) { return {v.x, v.y, v.z, 0}; }
Vec4 Numbers(const Colour& c) { return {c.r, c.g, c.b, c.a}; }

template <class T, class Get, class Set>
AnimatedValue ValueOf(T& owner, Get get, Set set) {
    // The getter needs a living owner, while the setter passes over one that is gone, so an
    // animation may outlast what it moves.
    return {[owner = Ref<T>(owner), get] { return Numbers(get(*owner)); },
            [owner = Ref<T>(owner), set](const Vec4& v) {
                if (owner) set(*owner, v);
            }};
}

}  // namespace

AnimatedValue EngineTransform(SceneObject& object, TransformType type) {
    // Both tables are indexed by TransformType and must keep its order.
    constexpr std::array kGet{&SceneObject::LocalPosition, &SceneObject::LocalAngles,
                              &SceneObject::LocalScale};
    constexpr std::array kSet{&SceneObject::SetLocalPosition, &SceneObject::SetLocalAngles,
                              &SceneObject::SetLocalScale};
    return ValueOf(object, std::mem_fn(kGet[engine::Index(type)]),
                   [set = kSet[engine::Index(type)]](SceneObject& it, const Vec4& v) {
                       (it.*set)({v.x, v.y, v.z});
                   });
}

AnimatedValue EngineGraphic(engine::ColouredWidget& widget) {
    return ValueOf(
        widget, [](auto& it) { return it.Colour(); },
        [](auto& it, const Vec4& v) {
            it.SetColour({v.x, v.y, v.z, v.w});
        });
}

AnimatedValue EngineMaterial(engine::Material& material, std::string name) {
    return ValueOf(
        material, [name](auto& it) { return it.Colour(name); },
        [name](auto& it, const Vec4& v) {
            it.Set(name, Colour{v.x, v.y, v.z, v.w});
        });
}

AnimatedValue LineRendererTransform(engine::Line& line, int point) {
    // Reading and writing use the same index, so the line must already have that point.
    return ValueOf(
        line, [point](auto& it) { return it.Points().at(point); },
        [point](auto& it, const Vec4& v) {
            it.SetPoint(point, {v.x, v.y, v.z});
        });
}

TrackAnimation::TrackAnimation(AnimatedValue animated, const Vec4& end, const Timing& timing)
    : target(std::move(animated)), value(end) {
    // The start is read once, here, and from `target`, since `animated` has been moved from. What
    // the object should start at must be set before this, and a later Play begins at the same
    // start again.
    const Vec4 start = target.get();
    // Added in this order the tracks get the ids 0 to 3, by which Update reads them.
    for (const auto part : {&Vec4::x, &Vec4::y, &Vec4::z, &Vec4::w})
        animEffect.AddValueAnimation(start.*part, end.*part, timing);
}

void TrackAnimation::Play() {
    // Listeners hear of the play before the tracks are put back to their start.
    OnPlay.Raise(*this);
    animEffect.Play(inverse, loop);
}

void TrackAnimation::Update() {
    if (!IsPlaying()) return;
    animEffect.Update();
    const auto now = [this](int track) { return animEffect.GetAnimationValue(track); };
    target.set({now(0), now(1), now(2), now(3)});
    // The effect may just have ended, so this asks again. The last value is already written, and
    // listeners find the object at its end.
    if (!IsPlaying()) OnFinish.Raise(*this);
}

// This and the three below only make the animation, from the target's present value; playing and
// updating it is left to the caller.
std::shared_ptr<TrackAnimation> GraphicAnimation::Color(AnimatedValue target, const Colour& colour,
                                                        const Timing& timing) {
    return std::make_shared<TrackAnimation>(std::move(target), Numbers(colour), timing);
}
std::shared_ptr<TrackAnimation> TransformAnimation::Position(SceneObject& target, Vec3 position,
                                                             const Timing& timing) {
    return std::make_shared<TrackAnimation>(EngineTransform(target, TransformType::Translate),
                                            Numbers(position), timing);
}
// The angles are blended as plain numbers, so from 350 to 10 the object turns back through 340
// degrees rather than on through 20.
std::shared_ptr<TrackAnimation> TransformAnimation::Rotation(SceneObject& target, Vec3 degrees,
                                                             const Timing& timing) {
    return std::make_shared<TrackAnimation>(EngineTransform(target, TransformType::Rotate), Numbers(degrees),
                                            timing);
}
std::shared_ptr<TrackAnimation> TransformAnimation::Scale(SceneObject& target, Vec3 scale,
                                                          const Timing& timing) {
    return std::make_shared<TrackAnimation>(EngineTransform(target, TransformType::Scale), Numbers(scale),
                                            timing);
}

}  // namespace PimLibs::UI::Animation
