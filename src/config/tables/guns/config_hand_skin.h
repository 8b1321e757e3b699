#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"
#include "config/tables/guns/skin_skills.h"
#include "engine/core/ordered_map.h"

namespace Orvale {

// A pair of gloves, and what they add to any gun in the player's hands. The game has no gloves at present, so
// the three tables in this file are empty. The columns with bonuses mean the same as in WeaponSkinRecord.
struct HandSkinRecord {
    DESCRIBED_RECORD()
    int handID = 0;
    std::string picName;            // the gloves' name in the code, which no player sees
    std::string matName;            // the material of the gloves
    int index = 0;                  // tells several rows of one pair of gloves apart
    std::uint16_t indexInShop = 0;  // the position of the gloves in the shop
    int nameID = 0;                 // text id of the name
    int hintID = 0;                 // nothing reads this
    // One entry for each line of the description: a colour, a text id and, for some lines, the code of a
    // bonus whose value follows the text. An example is "FF8000:2045;FF8000:2046:DB".
    std::string detailID;
    std::uint16_t numOfPart = 0;       // how many parts the player must collect to own the gloves
    std::uint8_t inChallengeMode = 0;  // nothing reads this
    std::uint16_t clipSizeExt = 0;
    float criticalRateBonus = 0;
    std::uint8_t headShotRate = 0;
    std::string flashEffectColor;
    std::string bulletTrailColor;
    float fireRateBonus = 0;
    float accuracyRateBonus = 0;
    float iceBulletRate = 0;
    std::uint8_t freezeTime = 0;
    int headshotCashBonus = 0;
    std::uint8_t buffStarLevel = 0;
    std::uint8_t penetrateBonus = 0;
    double damageBonus = 0;

    std::string GetDetailString() const;  // the description, in the markup "[FF8000]text[-]"
    void PrintDebug() const;              // does nothing at present, because CDebug::Log is empty

private:
    std::string ValueOf(std::string_view code) const;  // a bonus by its code, such as " +10%" for "DB"
};

class ConfigHandSkin : public VAzaveziru::GConfigDataTable<HandSkinRecord> {
public:
    using Skins = engine::OrderedMap<int, HandSkinRecord*>;  // by index

    // Both find the same row. The second is slower, because it uses no index.
    HandSkinRecord* GetIDSkinRecords(int handID) const { return FindRecordByIndex("handID", handID); }
    HandSkinRecord* GetConfigById(int id) const;
    HandSkinRecord* GetConfigByName(std::string_view picName) const;
    // Both return all rows of a pair of gloves. They find the gloves by the id or by the name.
    Skins GetIDDicSkinRecords(int handID) const;
    Skins GetSkinRecords(std::string_view picName) const;
    int GetGlovesNameResourceId(int handID) const;      // -1 for unknown gloves
    std::string GetHandSkinNameById(int handID) const;  // the `picName`; empty for unknown gloves
    // Both return all rows of the table.
    const std::vector<HandSkinRecord*>& GetAllGloves() const { return records; }
    const std::vector<HandSkinRecord*>& GetHandSkinRecord() const { return records; }
    // Rows of the table from position `startIdx` on. The first function stops before `endIdx`, and the second
    // leaves out the last `delta` rows.
    std::vector<HandSkinRecord*> GetRanges(int startIdx, int endIdx) const;
    std::vector<HandSkinRecord*> GetRangeBaseOnDelta(int startIdx, int delta) const;
    HandSkinRecord* GetRandomForSale() const { return nullptr; }  // gloves are not sold

    // The bonuses of a pair of gloves; 0 for unknown gloves. A function with a second argument takes the
    // gun's own value there, and returns how much the gloves add to that value.
    double GetDamage(int handID, double damage) const { return GetDamageBonus(handID) * damage; }
    double GetDamageBonus(int handID) const { return Stats(handID).damageBonus; }
    std::uint16_t GetClipSize(int handID) const { return Stats(handID).clipSizeExt; }
    std::uint8_t GetCriticalRate(int handID, float criticalRate) const;
    float GetCriticalBonus(int handID) const { return Stats(handID).criticalRateBonus; }
    std::uint16_t GetFireRate(int handID, float fireRate) const;
    float GetFireRateBonus(int handID) const { return Stats(handID).fireRateBonus; }
    float GetIceBulletPercent(int handID) const { return Stats(handID).iceBulletRate; }
    float GetAccuracyRateBonus(int handID) const { return Stats(handID).accuracyRateBonus; }
    std::uint8_t GetPenetrateBonus(int handID) const { return Stats(handID).penetrateBonus; }
    std::uint8_t GetHeadshotRateBonus(int handID) const { return Stats(handID).headShotRate; }
    std::uint8_t GetFreezeTimeBonus(int handID) const { return Stats(handID).freezeTime; }
    int GetHeadshotCashBonus(int handID) const { return Stats(handID).headshotCashBonus; }

private:
    void OnDataLoaded() override;
    const HandSkinRecord& Stats(int handID) const;  // an empty record for unknown gloves
};

// The skills of a pair of gloves. All fields of the base class SkinSkills stay as they are, because nothing
// reads the column `extend` yet.
struct HandSkinExtendRecord : SkinSkills {
    DESCRIBED_RECORD()
    int handID = 0;
    std::string picName;
    std::string extend;
};

class ConfigHandSkinExtend : public VAzaveziru::GConfigDataTable<HandSkinExtendRecord> {
public:
    HandSkinExtendRecord* GetIDSkinRecords(int handID) const;
    HandSkinExtendRecord* GetConfigByName(std::string_view picName) const;

private:
    void OnDataLoaded() override;
};

// Gloves that poison enemies.
struct HandSkinToxicRecord {
    DESCRIBED_RECORD()
    int handID = 0;
    std::string picName;
    float damageRate = 0;  // nothing reads this
    float damageTime = 0;  // nothing reads this
};

class ConfigHandSkinToxic : public VAzaveziru::GConfigDataTable<HandSkinToxicRecord> {
public:
    HandSkinToxicRecord* GetIDSkinRecords(int handID) const;
    HandSkinToxicRecord* GetConfigByName(std::string_view picName) const;
};

}  // namespace Orvale
