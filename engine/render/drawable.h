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
    static constexpr bool kToleratesAbsence = true;

    // Drawables with a higher order are drawn later, and so cover the others. This doesn't apply to solids,
    // of which the nearer one always covers the farther one.
    int Order() const { return order; }
    void SetOrder(int next) { order = next; }

    // Display calls Prepare and Draw in each frame, for each camera. First Prepare tells the shot about
    // lamps and still solids. Then Draw adds what the camera sees of everything else.
    virtual void Prepare(CameraShot& shot) { (void)shot; }
    virtual void Draw(CameraShot& shot) { (void)shot; }
    virtual bool IsSeenBy(const CameraShot& shot) const;  // whether the camera shows the layer of the object

    // Factors for the colour and for the strength of the light, which animation clips set.
    Colour keyedColour;
    float keyedLight = 1;

    // Looks at the Effects and the Foreground above the object. Display calls this before Prepare. The
    // result is false if an effect hides this drawable.
    bool TakeFromAbove();

    // Only the cameras of a stage see what stands on it (stage.h). 0 is the world.
    std::uint64_t Stage() const { return stage; }
    void SetStage(std::uint64_t next) { stage = next; }

    static const std::vector<Drawable*>& All();  // only the active drawables

protected:
    Colour Shade() const { return keyedColour * effectTint; }  // a factor for the drawable's own colour
    bool IsInFront() const { return isInFront; }               // whether it belongs to the foreground
    EffectList& EffectsOf(CameraShot& shot) const;             // the list that particles and lines go into
    void AddFlash(CameraShot& shot, const PointLight& flash) const;

    virtual void OnShow() {}
    virtual void OnHide() {}

private:
    void OnEnable() final;
    void OnDisable() final;

    int order = 0;
    bool tinted = true;  // whether the tint of an Effect above applies; a white-hot core keeps its own colour
    bool isInFront = false;
    Colour effectTint;
    std::uint64_t stage = 0;
};

}  // namespace engine
