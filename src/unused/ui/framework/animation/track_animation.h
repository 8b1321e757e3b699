/*
 * Drives a change of up to four numbers through a getter and a setter, so the animation needs no
 * knowledge of the object behind them. The free functions take a scene object, widget, material or
 * line, and TrackAnimation sees just the resulting pair. Stop, Pause, Resume and IsPlaying go
 * straight to the effect that it owns, while the inverse and loop modes are flags kept beside it.
 */
#pragma once

#include "ui/framework/animation/animation_control.h"
#include "unused/ui/framework/animation/animation_effect.h"

namespace engine {
class ColouredWidget;
class Line;
class Material;
}  // namespace engine

namespace PimLibs::UI::Animation {

// Up to four numbers of something: a colour, a position, angles, a scale. Once it is gone, writing does
// nothing.
struct AnimatedValue {
    // An empty std::function throws std::bad_function_call when called, so ShowEnd() needs a
    // target whose set is filled.
    std::function<engine::Vec4()> get;
    std::function<void(const engine::Vec4&)> set;
};

enum class TransformType { Translate, Rotate, Scale };
AnimatedValue EngineTransform(engine::SceneObject& object, TransformType type);  // local
AnimatedValue EngineGraphic(engine::ColouredWidget& widget);
AnimatedValue EngineMaterial(engine::Material& material, std::string colourName);
AnimatedValue LineRendererTransform(engine::Line& line, int point);

// Moves a value from where it is when this is made to another.
class TrackAnimation : public IAnimationControl {
public:
    TrackAnimation(AnimatedValue target, const engine::Vec4& end, const Timing& timing);

    void Play() override;
    void Stop() override { animEffect.Stop(); }  // where it is
    void Pause() override { animEffect.Pause(); }
    void Resume() override { animEffect.Resume(); }
    // Stores the flag and nothing more: this call doesn't tell the effect, even while it is
    // playing.
    void SetInverseMode(bool next) override { inverse = next; }
    void SetLoopMode(bool next) override { loop = next; }
    bool IsInverseSupport() const override { return true; }
    bool IsLoopSupport() const override { return true; }
    bool IsPlaying() const override { return animEffect.IsPlaying(); }
    void Update() override;
    // Writes past the effect, which is neither stopped nor told, so IsPlaying() answers the same
    // before and after.
    void ShowEnd() { target.set(value); }

private:
    AnimatedValue target;
    engine::Vec4 value;
    AnimationEffect animEffect;
    bool inverse = false, loop = false;
};

namespace GraphicAnimation {
std::shared_ptr<TrackAnimation> Color(AnimatedValue target, const engine::Colour& colour,
                                      const Timing& timing);
}

namespace TransformAnimation {
std::shared_ptr<TrackAnimation> Position(engine::SceneObject& target, engine::Vec3 position,
                                         const Timing& timing);
std::shared_ptr<TrackAnimation> Rotation(engine::SceneObject& target, engine::Vec3 degrees,
                                         const Timing& timing);
std::shared_ptr<TrackAnimation> Scale(engine::SceneObject& target, engine::Vec3 scale, const Timing& timing);
}  // namespace TransformAnimation

}  // namespace PimLibs::UI::Animation
