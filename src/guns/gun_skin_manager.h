#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/ordered_map.h"

namespace Orvale {

struct WeaponSkinRecord;

// Tells which skins the player's guns wear, and the names, pictures and descriptions of skins. A skin index
// of -1 means the skin that the gun wears now, and 0 the gun's own look without a skin. For guns and skins
// that the tables don't have, the functions return 0 or an empty text.
class GunSkinManager {
public:
    static constexpr float SkinEffectScale = 1;  // nothing uses this
    static constexpr int kWornSkin = -1;         // as a skin index: the skin that the gun wears now

    // ---- The worn skin
    static int GetCurSkinIndex(int gunId);       // never -1
    static float GetFreezeTime(int gunId);       // seconds for which enemies stay frozen
    static int GetHeadShotCashBonus(int gunId);  // additional cash for each headshot
    static int GetBuffStarLevel(int gunId);      // nothing uses this

    // ---- Names and pictures
    static std::string LookName(std::string_view picName, int skinIndex);        // "AK47_3", and "AK47" for 0
    static std::pair<std::string, int> GunAndSkinOf(std::string_view lookName);  // the reverse of LookName
    static int GetNameID(int gunId, int skinIndex);  // the text id of the skin's name
    static int GetNameID(std::string_view picName, int skinIndex);
    // The name of the picture. If the player doesn't own the gun, this is the picture without a skin.
    static std::string GetSpriteName(int gunId, int skinIndex);
    static std::string GetSpriteName(std::string_view picName, int skinIndex);

    // ---- Choosing skins
    static bool CheckGunHaveSkin(int gunId);
    // The skins that a loot box can contain: those of guns that the player owns, or has the level for.
    static std::vector<WeaponSkinRecord*> GetListGunSkinCanRandomInLootBox();
    // Of the skins that the player doesn't own, chooses the one with the most detail lines. If several skins
    // have as many, chooses a random one of them. If he owns all skins, chooses any.
    static WeaponSkinRecord* GetBestSkinForSale(const engine::OrderedMap<int, WeaponSkinRecord*>& skins);

    // ---- The description of a skin, with a coloured line for each of its effects
    // (gun_skin_manager_details.cpp)
    static std::string GetSkinDetailUGUI(std::string_view picName, int skinIndex);
    // The same in the older markup, "[FFCB45]…[-]". The placeholders for numbers are not filled in.
    static std::string GetSkinDetail(std::string_view picName, int skinIndex);
    static std::string GetDetailLines(std::string_view detailID);  // the same for the `detailID` of a skin
    // Fills the values of the skin's skill into the text of one line. `detailIndex` is the number of this
    // line.
    static std::string GetSkinDetailContent(const std::string& format, std::string_view picName,
                                            int skinIndex, int detailIndex);
};

// Names the pictures of drones with their skins.
class DroneSkinManager {
public:
    static std::string GetSpriteName(int droneId, int skinIndex);
};

}  // namespace Orvale
