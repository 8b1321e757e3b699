#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/ordered_map.h"

namespace Orvale {

struct WeaponSkinRecord;

// Which skins the player's guns wear, and what skins are called. A skin index of -1 is the skin that the gun
// wears, 0 the gun's own look. What the tables lack gives 0 or an empty text.
class GunSkinManager {
public:
    static constexpr float SkinEffectScale = 1;

    // ---- The worn skin
    static int GetCurSkinIndex(int gunId);  // 0 for none
    static float GetFreezeTime(int gunId);  // seconds
    static int GetHeadShotCashBonus(int gunId);
    static int GetBuffStarLevel(int gunId);

    // ---- Names and pictures
    static std::string LookName(std::string_view picName, int skinIndex);  // "AK47_3", and "AK47" for 0
    static std::pair<std::string, int> GunAndSkinOf(std::string_view lookName);
    static int GetNameID(int gunId, int skinIndex);
    static int GetNameID(std::string_view picName, int skinIndex);
    static std::string GetSpriteName(int gunId, int skinIndex);  // the plain gun while he doesn't own it
    static std::string GetSpriteName(std::string_view picName, int skinIndex);

    // ---- Choosing skins
    static bool CheckGunHaveSkin(int gunId);
    static std::vector<WeaponSkinRecord*> GetListGunSkinCanRandomInLootBox();
    // By chance, one of those with the most detail lines that he doesn't own; any, when he owns all.
    static WeaponSkinRecord* GetBestSkinForSale(const engine::OrderedMap<int, WeaponSkinRecord*>& skins);

    // ---- A coloured line for each thing that a skin does (gun_skin_manager_details.cpp)
    static std::string GetSkinDetailUGUI(std::string_view picName, int skinIndex);
    // In the older markup, "[FFCB45]…[-]", and without the numbers.
    static std::string GetSkinDetail(std::string_view picName, int skinIndex);
    static std::string GetDetailLines(std::string_view detailID);
    // One line's text with the values of its skill.
    static std::string GetSkinDetailContent(const std::string& format, std::string_view picName,
                                            int skinIndex, int detailIndex);
};

class DroneSkinManager {
public:
    static std::string GetSpriteName(int droneId, int skinIndex);
};

}  // namespace Orvale
