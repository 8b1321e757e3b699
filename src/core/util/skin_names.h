#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What belongs to a skin, by its name. Those of guns are made of the gun's picture name, "_" and the skin's
// own.
namespace Orvale::DUtil {

std::string ConvertSkinNameToEffectName(std::string_view skin);  // "AK47_gold" gives "AK47_effect_gold"

// The materials that a skin brings; none for an unknown gun, and for hands, which have no such list.
using MaterialNames = std::optional<std::vector<std::string>>;
MaterialNames ConvertSkinNameToMaterialName(std::string_view skin);
MaterialNames ConvertDroneSkinNameToMaterialName(std::string_view skin);
inline MaterialNames ConvertHandSkinNameToMaterialName(std::string_view) { return std::nullopt; }

}  // namespace Orvale::DUtil
