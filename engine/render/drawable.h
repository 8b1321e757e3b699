#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine {

class EffectList;
struct PointLight;
struct CameraShot;

// Something that cameras see: a model, a light, particles. If no window is open, its Prepare and Draw are
// only called for screenshots.
class Drawable : public Component {
    DESCRIBED(Component)
public:
    static constexpr bool kToleratesAbsence = true;  // calls through an empty Ref are logged and do nothing

    // Drawables with a higher order are drawn later, and so cover the others. This doesn't apply to solids,
    // of which the nearer one always covers the farther one.
    int Order() const { return order; }
    void SetOrder(int next) { order = next; }

    // Display calls Prepare and Draw in each frame, for each camera. First Prepare adds lights and still
    // solids to the shot. Then Draw adds what the camera sees of everything else.
    virtual void Prepare(CameraShot& shot) { (void)shot; }
    virtual void Draw(CameraShot& shot) { (void)shot; }
    virtual bool IsSeenBy(const CameraShot& shot) const;  // whether the camera shows the layer of the object

    // Factors for the colour and for the strength of the light. Animation clips set them.
    Colour keyedColour;
    float keyedLight = 1;

    // Looks at the Effects and the Foreground above the object. Display calls this before Prepare. The
    // result is false if an effect hides this drawable.
    bool TakeFromAbove();

    // The number of the stage on which the drawable stands (stage.h), or 0 for the world. Only cameras with
    // the same number see the drawable (Camera::SetStage).
    std::uint64_t Stage() const { return stage; }
    void SetStage(std::uint64_t next) { stage = next; }

    static const std::vector<Drawable*>& All();  // only the active drawables

protected:
    // A factor for the drawable's own colour: the tint and the fading that clips and effects add.
    Colour Shade() const { return keyedColour * effectTint; }
    bool IsInFront() const { return isInFront; }    // whether it belongs to the foreground
    EffectList& EffectsOf(CameraShot& shot) const;  // the list that particles and lines go into
    void AddFlash(CameraShot& shot, const PointLight& flash) const;  // adds a light that moves or is brief

    // Derived classes override these instead of OnEnable and OnDisable.
    virtual void OnShow() {}
    virtual void OnHide() {}

private:
    void OnEnable() final;
    void OnDisable() final;

    int order = 0;
    bool tinted = true;  // whether an Effect above tints this; false, for example, for a white-hot core
    bool isInFront = false;
    Colour effectTint;
    std::uint64_t stage = 0;
};

}  // namespace engine
