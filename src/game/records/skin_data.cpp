#include "game/records/skin_data.h"

#include <algorithm>
#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/save/save_text.h"

namespace Orvale {

void SkinData::Init(int gunid, int currentIndex, engine::OrderedMap<int, int> partInfo) {
    *this = {gunid, currentIndex, std::move(partInfo)};
}

int SkinData::GetPart(int skinIndex) const {
    const int* parts = PartInfo.Find(skinIndex);
    return parts ? *parts : 0;
}

std::string SkinData::ToString() const {
    std::string text = engine::Format("{0};{1};", GunID, CurrentIndex);
    for (const auto& [skin, parts] : PartInfo) text += engine::Format("{0}:{1}:", skin, parts);
    return text;
}

SkinData SkinData::Parse(std::string_view text) {
    const auto pieces = engine::Split(text, ";");
    if (pieces.size() < 3) throw engine::Error("\"" + std::string(text) + "\" is not a skin record");
    SkinData skins{SaveText::Number<int>(pieces[0]), SaveText::Number<int>(pieces[1]), {}};
    const auto parts = engine::Split(pieces[2], ":");
    for (std::size_t i = 0; i + 1 < parts.size(); i += 2)
        skins.SetPart(SaveText::Number<int>(parts[i]), SaveText::Number<int>(parts[i + 1]));
    return skins;
}

bool SkinData::Equal(const SkinData& other) const {
    return GunID == other.GunID && CurrentIndex == other.CurrentIndex &&
           std::ranges::is_permutation(PartInfo, other.PartInfo);
}

bool SkinData::IsEnable(int skinIndex) const {
    const ConfigWeapon* guns = ConfigManager::instance()->configItem();
    const ItemConfig* gun = guns ? guns->GetConfigByID(GunID) : nullptr;
    if (!gun) return false;
    const auto skins = ConfigManager::instance()->configItemSkin()->GetSkinRecords(gun->picName);
    const auto* skin = skins.Find(skinIndex);
    const int* parts = PartInfo.Find(skinIndex);
    // Skin 0 is the gun's own look. The player has it even if the table or his record doesn't know it.
    return skin && parts ? *parts >= (*skin)->numOfPart : skinIndex == 0;
}

}  // namespace Orvale
