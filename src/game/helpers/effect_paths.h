#pragma once

#include <string>
#include <string_view>

#include "terms/effect_id.h"

// The paths of effects, sounds and holes.
namespace Orvale::DUtil {

std::string GetPathEffByID(EffectID id);  // empty for an unknown id

// The templates of the holes in the ground and in ceilings through which enemies come. There are two kinds of
// each. Battles at position 145 (an idPosition of ConfigPosition) use the second kind.
constexpr bool UseHoleV2(int position) { return position == 145; }
constexpr std::string_view GetPathGroundHole(bool second) {  // `second`: the second kind
    return second ? "Prefab/EffectEnviroment/GroundHole2" : "Prefab/EffectEnviroment/GroundHole";
}
constexpr std::string_view GetPathGroundHole(int position) { return GetPathGroundHole(UseHoleV2(position)); }
constexpr std::string_view GetPathCeilingHole(int position) {
    return UseHoleV2(position) ? "Prefab/EffectEnviroment/Hole2" : "Prefab/EffectEnviroment/Hole";
}

}  // namespace Orvale::DUtil
