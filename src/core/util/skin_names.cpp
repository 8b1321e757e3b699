#include "core/util/skin_names.h"

#include "engine/text/text.h"
#include "terms/gun_id.h"

namespace Orvale {

std::string DUtil::ConvertSkinNameToEffectName(std::string_view skin) {
    const auto parts = engine::Split(skin, "_");
    return parts.size() == 2 ? parts[0] + "_effect_" + parts[1] : std::string(skin) + "_effect";
}

DUtil::MaterialNames DUtil::ConvertSkinNameToMaterialName(std::string_view skin) {
    const auto parts = engine::Split(skin, "_");
    const std::string* gunMaterials =
        parts.size() == 2 ? GunInfos::gunMaterialDefine.Find(parts[0]) : nullptr;
    if (!gunMaterials) return std::nullopt;
    auto names = engine::Split(*gunMaterials, ";");
    for (std::string& name : names) name += "_" + parts[1];
    return names;
}

DUtil::MaterialNames DUtil::ConvertDroneSkinNameToMaterialName(std::string_view skin) {
    return {{"Diff" + std::string(skin)}};
}

}  // namespace Orvale
