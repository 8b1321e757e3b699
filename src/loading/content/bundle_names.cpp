#include "loading/content/bundle_names.h"

#include "core/util/skin_names.h"
#include "engine/data/resources.h"
#include "engine/text/text.h"
#include "loading/bundle_util.h"
#include "terms/gun_id.h"

namespace Orvale {

std::vector<std::string> ListedBundles(std::string_view list) {
    const BundleUtil::Bundle& first = BundleUtil::firstBundle();
    auto text = first ? first->Text(list) : std::nullopt;
    if (!text) text = engine::Resources::Text("Config/" + std::string(list));
    return engine::Split(engine::Replace(text.value_or(""), "\r", "\n"), "\n", engine::EmptyParts::Drop);
}

namespace {

// Whether a bundle with this name, such as "AK47_2", belongs to a gun.
bool IsOfAGun(const std::string& name) {
    const std::string beforeSkin = name.substr(0, name.find('_'));
    return GunInfos::gunMaterialDefine.Find(beforeSkin);
}

}  // namespace

void KeepSkin(const std::string& file) {
    const std::string name = engine::Replace(file, ".qzobj", "");
    const BundleUtil::Bundle* bundle = BundleUtil::gunSkinBundles().Find(name);
    if (!bundle || !IsOfAGun(name)) return;
    if (const auto picture = BundleUtil::LoadSkinSprite(*bundle, name))
        BundleUtil::allSpriteFromCDN()[name] = picture;
    KeepSkinMaterials(**bundle, name);
}

// The skin may belong to hands, to a gun or to a drone. Each function has a result only for skins of its
// kind, except the last one, which has a result for all skins.
void KeepSkinMaterials(const engine::ContentBundle& bundle, const std::string& skin) {
    DUtil::MaterialNames names = DUtil::ConvertHandSkinNameToMaterialName(skin);
    if (!names) names = DUtil::ConvertSkinNameToMaterialName(skin);
    if (!names) names = DUtil::ConvertDroneSkinNameToMaterialName(skin);
    for (const std::string& name : names.value_or(std::vector<std::string>()))
        if (const auto material = bundle.Load<engine::Material>(name))
            BundleUtil::allMaterialSkins()[name] = material;
}

}  // namespace Orvale
