#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Finds the names of a skin's effect and materials. The name of a gun's skin consists of the gun's picture
// name, "_" and the skin's own name: "AK47_gold".
namespace Orvale::DUtil {

std::string ConvertSkinNameToEffectName(std::string_view skin);  // "AK47_gold" gives "AK47_effect_gold"

// The names of the materials in a skin's content bundle, or nothing if the skin is of another kind.
using MaterialNames = std::optional<std::vector<std::string>>;
MaterialNames ConvertSkinNameToMaterialName(std::string_view skin);       // nothing for an unknown gun
MaterialNames ConvertDroneSkinNameToMaterialName(std::string_view skin);  // a name for any skin
// Skins of hands bring no materials.
inline MaterialNames ConvertHandSkinNameToMaterialName(std::string_view) { return std::nullopt; }

}  // namespace Orvale::DUtil
