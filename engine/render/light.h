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

    PointLight AsPoint() const;
    void Prepare(CameraShot& shot) override;
    void Draw(CameraShot& shot) override;

private:
    void OnShow() override { Shine(true); }
    void OnHide() override;
    void Shine(bool isOn);

    Colour colour = Colour::Hex(0xFFB86D);
    float strength = 1;
    float range = 10;
    // One that moves or lasts for moments only. All others reach every corner of the street, but take a
    // moment to be worked out when they change.
    bool moves = false;
    float halo = 0;             // radius of the lit air around it
    float pool = 0;             // radius of the bright ground below it
    bool isStreetLamp = false;  // throws a cone of light down, and shines on the wet road
    Ref<Visual> glass;          // dark while the light is off
};

}  // namespace engine
