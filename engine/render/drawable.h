#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine {

class EffectList;
struct PointLight;
struct CameraShot;

// Something that cameras see. Without a window nobody asks it to draw.
class Drawable : public Component {
    DESCRIBED(Component)
public:
    static constexpr bool kToleratesAbsence = true;

    // Those with a higher order are drawn later, over others. Solids hide each other by where they stand.
    int Order() const { return order; }
    void SetOrder(int next) { order = next; }

    // Once for every camera and frame: first lamps and still solids tell what is new of them, then everything
    // adds what the camera sees of it.
    virtual void Prepare(CameraShot& shot) { (void)shot; }
    virtual void Draw(CameraShot& shot) { (void)shot; }
    virtual bool IsSeenBy(const CameraShot& shot) const;  // by its object's layer

    // What a clip says: a colour times its own, and how strong its light is.
    Colour keyedColour;
    float keyedLight = 1;

    // Before all that: takes over what the effects and the foreground above it say. False while they hide it.
    bool TakeFromAbove();

    // What stands on a stage is seen by the cameras of that stage alone; 0 is the world.
    std::uint64_t Stage() const { return stage; }
    void SetStage(std::uint64_t next) { stage = next; }

    static const std::vector<Drawable*>& All();  // the active ones

protected:
    Colour Shade() const { return keyedColour * effectTint; }
    bool IsInFront() const { return isInFront; }
    EffectList& EffectsOf(CameraShot& shot) const;
    void AddFlash(CameraShot& shot, const PointLight& flash) const;

    virtual void OnShow() {}
    virtual void OnHide() {}

private:
    void OnEnable() final;
    void OnDisable() final;

    int order = 0;
    bool tinted = true;  // by its effect; a white-hot core is not
    bool isInFront = false;
    Colour effectTint;
    std::uint64_t stage = 0;
};

}  // namespace engine
