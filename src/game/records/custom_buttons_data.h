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
        bool IsAimLeft = false;
        engine::Vec2 FireAreaAnchorsMin, FireAreaAnchorsMax, FireAreaOffsetMin, FireAreaOffsetMax;
        engine::Vec2 AimAreaAnchorsMin, AimAreaAnchorsMax, AimAreaOffsetMin, AimAreaOffsetMax;
        engine::Vec2 BtnFirePos, BtnReloadPos, BtnChangeGunPos, BtnAimDownSightsPos, BtnAimPos;

        // Ignores `Version`, and differences of up to a thousandth.
        bool operator==(const CustomButtonsDataStruct& other) const;
        std::size_t GetHashCode() const;
    };

    CustomButtonsDataStruct Data;
};

}  // namespace Orvale
