#pragma once

#include "engine/scene/asset.h"

namespace Orvale {

// Where the battle's controls lie. The asset holds the layout that the game comes with.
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

        bool operator==(const CustomButtonsDataStruct& other) const;  // to a thousandth, whatever the version
        std::size_t GetHashCode() const;
    };

    CustomButtonsDataStruct Data;
};

}  // namespace Orvale
