#pragma once

#include "engine/render/point_light.h"
#include "engine/render/visual.h"

namespace engine {

// A lamp, a lit window, the flash of a shot: light around its object.
class Light final : public Drawable {
    DESCRIBED(Drawable)
public:
    bool IsOn() const { return IsEnabled(); }
    void SetOn(bool on) { SetEnabled(on); }
    const Colour& GetColour() const { return colour; }
    void SetColour(const Colour& next) { colour = next; }
    float Strength() const { return strength; }
    void SetStrength(float next) { strength = next; }
    float Range() const { return range; }
    void SetRange(float metres) { range = metres; }

    PointLight AsPoint() const;               // the light as the renderer needs it
    void Prepare(CameraShot& shot) override;  // adds the light that falls on things
    void Draw(CameraShot& shot) override;     // adds `halo` and `pool`, the light that is seen itself

private:
    void OnShow() override { ColourGlass(true); }
    void OnHide() override;
    void ColourGlass(bool isOn);  // makes `glass` light or dark

    Colour colour = Colour::Hex(0xFFB86D);
    float strength = 1;
    float range = 10;  // metres
    // Set this for a light that moves or lasts only a moment. All other lights are computed into the scenery,
    // which takes a moment whenever they change.
    bool moves = false;
    float halo = 0;  // metres; the radius of the lit air around the lamp
    float pool = 0;  // metres; the radius of the bright ground below the lamp
    // Adds a cone of lit air below the lamp, and its reflection in the wet road. Only works with a `halo`.
    bool isStreetLamp = false;
    Ref<Visual> glass;  // the lamp's glass, which turns dark while the light is off
};

}  // namespace engine
