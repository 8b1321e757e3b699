#pragma once

#include "engine/scene/component.h"

namespace engine {

// The colour and strength of a light. Lights are added up as squares of colours, which Linear returns.
// Developed turns the sum back into a colour.
struct Shine {
    DESCRIBED_RECORD()
    Colour colour;
    float strength = 1;

    Vec3 Linear() const {
        return Vec3{colour.r * colour.r, colour.g * colour.g, colour.b * colour.b} * strength;
    }
};

// The light of a place, except for its lamps, and the fog and sky. The defaults are a dusk with a low moon.
struct Air {
    DESCRIBED_RECORD()

    Vec3 keyFrom{-0.16f, 0.36f, 0.9f};  // towards the main ("key") light, which is behind the enemies
    Shine key{Colour::Hex(0xFFA088), 2.3f};
    Vec3 fillFrom{0.35f, 0.55f, -0.75f};  // towards a weaker light, on the player's side
    Shine fill{Colour::Hex(0x8C9CFF), 0.27f};
    Shine above{Colour::Hex(0x6468CC), 0.47f};  // on surfaces that face up
    Shine below{Colour::Hex(0x553A70), 0.32f};  // on surfaces that face down
    Shine rim{Colour::Hex(0xFFB890), 1.1f};     // on the edges of figures

    // The weather can cover all still things that face the open sky, for example with snow. The alpha is how
    // much this colour hides.
    Colour cover = Colour::Clear();
    // A factor for the light on still things near the scene's origin, where the player stands. It has nothing
    // to do with the component Foreground.
    float foreground = 1;

    bool hasFog = true;
    Shine fog{Colour::Hex(0x6A4F86), 0.62f};
    Shine fogAtMoon{Colour::Hex(0xFF9A72), 0.95f};  // the fog's light in the direction of the moon
    float fogDensity = 0.019f;                      // more fog for each metre from the eye
    float fogThinning = 0.1f;                       // how fast the fog gets thinner with the height

    // Metres from the eye. If `fogEnd` isn't 0, these replace `fogDensity` and `fogThinning`: the fog grows
    // evenly from `fogStart` on, and hides everything from `fogEnd` on. A negative `fogStart` means that
    // there is fog right before the eye.
    float fogStart = 0, fogEnd = 0;
    float fogFill = 0;  // how much of the sky the fog hides, from 0 to 1
    Shine skyMiddle{Colour::Hex(0x4A3C80), 0.55f};
    Shine skyTop{Colour::Hex(0x1D1C46), 0.42f};
    Vec3 moon{-0.09f, 0.13f, 1};  // the direction in which the moon stands
    float moonSize = 1;           // 0 for no moon
    float clouds = 1, stars = 1;  // how visible they are; 0 for none
    float wetRoad = 1;            // how clearly the road mirrors the moon

    float vignette = 1.25f;  // how much darker the corners of the screen are; 0 for no difference

    // The linear light of the sky in a direction.
    Vec3 SkyAt(Vec3 direction) const;
};

// Turns linear light of any strength into a colour for the screen, with values from 0 to 1.
Vec3 Developed(Vec3 light);

// Holds the air of a scene.
class Environment final : public Component {
    DESCRIBED(Component)
public:
    Air air;

    // The air of the active Environment, which game code may change at any time. If there is no Environment,
    // this adds one to the scene.
    static Air& Changeable();
    static const Air& Current();  // if there is no Environment, the default dusk
};

}  // namespace engine
