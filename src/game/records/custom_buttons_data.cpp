#include "game/records/custom_buttons_data.h"

#include <algorithm>
#include <cmath>

#include "engine/math/numbers.h"

namespace Orvale {

DESCRIBE(CustomButtonsData::CustomButtonsDataStruct, Version, IsAimLeft, FireAreaAnchorsMin,
         FireAreaAnchorsMax, FireAreaOffsetMin, FireAreaOffsetMax, AimAreaAnchorsMin, AimAreaAnchorsMax,
         AimAreaOffsetMin, AimAreaOffsetMax, BtnFirePos, BtnReloadPos, BtnChangeGunPos, BtnAimDownSightsPos,
         BtnAimPos)
DESCRIBE(CustomButtonsData, Data)

namespace {

using ButtonPlaces = CustomButtonsData::CustomButtonsDataStruct;
constexpr engine::Vec2 ButtonPlaces::*kLayoutVectors[] = {
    &ButtonPlaces::FireAreaAnchorsMin, &ButtonPlaces::FireAreaAnchorsMax, &ButtonPlaces::FireAreaOffsetMin,
    &ButtonPlaces::FireAreaOffsetMax,  &ButtonPlaces::AimAreaAnchorsMin,  &ButtonPlaces::AimAreaAnchorsMax,
    &ButtonPlaces::AimAreaOffsetMin,   &ButtonPlaces::AimAreaOffsetMax,   &ButtonPlaces::BtnFirePos,
    &ButtonPlaces::BtnReloadPos,       &ButtonPlaces::BtnChangeGunPos,    &ButtonPlaces::BtnAimDownSightsPos,
    &ButtonPlaces::BtnAimPos};
// Places that don't differ by more than this, in units of the canvas, are equal.
constexpr float kSamePlace = 0.001f;

}  // namespace

bool ButtonPlaces::operator==(const ButtonPlaces& other) const {
    for (const auto field : kLayoutVectors) {
        const engine::Vec2 apart = this->*field - other.*field;
        if (std::max(std::abs(apart.x), std::abs(apart.y)) > kSamePlace) return false;
    }
    return IsAimLeft == other.IsAimLeft;
}

std::size_t ButtonPlaces::GetHashCode() const {
    std::size_t hash = IsAimLeft;
    for (const auto field : kLayoutVectors)
        for (const float length : {(this->*field).x, (this->*field).y})
            hash = hash * 31 + static_cast<std::size_t>(engine::RoundToInt(length / kSamePlace));
    return hash;
}

}  // namespace Orvale
