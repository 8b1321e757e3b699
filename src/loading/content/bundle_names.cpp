#include "loading/content/bundle_names.h"

#include "core/util/skin_names.h"
#include "engine/data/resources.h"
#include "engine/text/text.h"
#include "loading/bundle_util.h"

namespace Orvale {

std::vector<std::string> ListedBundles(std::string_view list) {
    const BundleUtil::Bundle& first = BundleUtil::firstBundle();
    auto text = first ? first->Text(list) : std::nullopt;
    if (!text) text = engine::Resources::Text("Config/" + std::string(list));
    return engine::Split(engine::Replace(text.value_or(""), "\r", "\n"), "\n", engine::EmptyParts::Drop);
}

void KeepSkin(const std::string& file) {
    const std::string name = engine::Replace(file, ".qzobj", "");
    const BundleUtil::Bundle* bundle = BundleUtil::gunSkinBundles().Find(name);
    const auto picture = bundle ? BundleUtil::LoadSkinSprite(*bundle, name) : nullptr;
    if (!picture) return;
    BundleUtil::allSpriteFromCDN()[name] = picture;
    KeepSkinMaterials(**bundle, name);
}

void KeepSkinMaterials(const engine::ContentBundle& bundle, const std::string& skin) {
    DUtil::MaterialNames names = DUtil::ConvertHandSkinNameToMaterialName(skin);
    if (!names) names = DUtil::ConvertSkinNameToMaterialName(skin);
    if (!names) names = DUtil::ConvertDroneSkinNameToMaterialName(skin);
    for (const std::string& name : names.value_or(std::vector<std::string>()))
        if (const auto material = bundle.Load<engine::Material>(name))
            BundleUtil::allMaterialSkins()[name] = material;
}

}  // namespace Orvale
