#pragma once

#include "engine/scene/asset.h"

namespace Orvale {

// The places of the controls in a battle, which the player can move. This asset holds the default layout.
class CustomButtonsData : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    static constexpr int CURRENT_VERSION = 1;

    struct CustomButtonsDataStruct {
        DESCRIBED_RECORD()
        int Version = 0;
        // Whether the player aims on the left half of the screen. The fire button is on the other half.
        bool IsAimLeft = false;
        // Anchors are parts of the screen, from 0 to 1. Offsets and positions are in units of the canvas.
        engine::Vec2 FireAreaAnchorsMin, FireAreaAnchorsMax, FireAreaOffsetMin, FireAreaOffsetMax;
        engine::Vec2 AimAreaAnchorsMin, AimAreaAnchorsMax, AimAreaOffsetMin, AimAreaOffsetMax;
        // `BtnAimPos` is the place of a mark that only the settings screen shows, in the area to aim in.
        engine::Vec2 BtnFirePos, BtnReloadPos, BtnChangeGunPos, BtnAimDownSightsPos, BtnAimPos;

        // Equal layouts can differ in `Version`, and by up to a thousandth in their numbers.
        bool operator==(const CustomButtonsDataStruct& other) const;
        std::size_t GetHashCode() const;
    };

    CustomButtonsDataStruct Data;
};

}  // namespace Orvale
