#pragma once

#include "engine/scene/component.h"

namespace engine {

// A colour of light. Colours are squared before they are added up, and their roots are shown.
struct Shine {
    DESCRIBED_RECORD()
    Colour colour;
    float strength = 1;

    Vec3 Linear() const {
        return Vec3{colour.r * colour.r, colour.g * colour.g, colour.b * colour.b} * strength;
    }
};

// The light that comes from everywhere and the air between things: dusk, unless data says otherwise.
struct Air {
    DESCRIBED_RECORD()

    Vec3 keyFrom{-0.16f, 0.36f, 0.9f};  // the low moon behind the enemies
    Shine key{Colour::Hex(0xFFA088), 2.3f};
    Vec3 fillFrom{0.35f, 0.55f, -0.75f};  // from the player's side
    Shine fill{Colour::Hex(0x8C9CFF), 0.27f};
    Shine above{Colour::Hex(0x6468CC), 0.47f};
    Shine below{Colour::Hex(0x553A70), 0.32f};
    Shine rim{Colour::Hex(0xFFB890), 1.1f};  // edges of figures

    // What lies on all still things that face the open sky, as snow does. Its alpha is how much it hides.
    Colour cover = Colour::Clear();
    float foreground = 1;  // the light on still things around the scene's origin, where the player stands

    bool hasFog = true;
    Shine fog{Colour::Hex(0x6A4F86), 0.62f};
    Shine fogAtMoon{Colour::Hex(0xFF9A72), 0.95f};
    float fogDensity = 0.019f;
    float fogThinning = 0.1f;  // with height

    // With an end, the fog grows evenly from its start, which may lie behind the eye, and hides all from
    // there on.
    float fogStart = 0, fogEnd = 0;
    float fogFill = 0;  // how far it hides the sky, to 1
    Shine skyMiddle{Colour::Hex(0x4A3C80), 0.55f};
    Shine skyTop{Colour::Hex(0x1D1C46), 0.42f};
    Vec3 moon{-0.09f, 0.13f, 1};
    float moonSize = 1;  // 0 for none
    float clouds = 1, stars = 1;
    float wetRoad = 1;  // how much of the moon it mirrors

    float vignette = 1.25f;  // how much darker the corners of the screen are

    // What a camera sees far away in a direction, as light.
    Vec3 SkyAt(Vec3 direction) const;
};

// Light as it is shown: colours from 0 to 1.
Vec3 Developed(Vec3 light);

// The air of the scene. The active one counts; game code may change it at any time.
class Environment final : public Component {
    DESCRIBED(Component)
public:
    Air air;

    static Air& Changeable();     // a scene without one gets one
    static const Air& Current();  // the usual dusk when no scene has its own
};

}  // namespace engine
