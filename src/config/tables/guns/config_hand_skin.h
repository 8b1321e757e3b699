#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"
#include "config/tables/guns/skin_skills.h"
#include "engine/core/ordered_map.h"

namespace Orvale {

// Gloves, and what they add to the guns that they hold. The game has none at present: these tables are empty.
struct HandSkinRecord {
    DESCRIBED_RECORD()
    int handID = 0;
    std::string picName;
    std::string matName;
    int index = 0;
    std::uint16_t indexInShop = 0;
    int nameID = 0;  // of its text
    int hintID = 0;
    std::string detailID;  // "FF8000:2045;FF8000:2046:DB": colours, texts and values, see GetDetailString
    std::uint16_t numOfPart = 0;
    std::uint8_t inChallengeMode = 0;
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

    std::string GetDetailString() const;  // a line for each thing that they do
    void PrintDebug() const;

private:
    std::string ValueOf(std::string_view code) const;
};

class ConfigHandSkin : public VAzaveziru::GConfigDataTable<HandSkinRecord> {
public:
    using Skins = engine::OrderedMap<int, HandSkinRecord*>;  // by index

    HandSkinRecord* GetIDSkinRecords(int handID) const { return FindRecordByIndex("handID", handID); }
    HandSkinRecord* GetConfigById(int id) const;
    HandSkinRecord* GetConfigByName(std::string_view picName) const;
    Skins GetIDDicSkinRecords(int handID) const;
    Skins GetSkinRecords(std::string_view picName) const;
    int GetGlovesNameResourceId(int handID) const;      // -1 for unknown gloves
    std::string GetHandSkinNameById(int handID) const;  // empty for unknown gloves
    const std::vector<HandSkinRecord*>& GetAllGloves() const { return records; }
    const std::vector<HandSkinRecord*>& GetHandSkinRecord() const { return records; }
    std::vector<HandSkinRecord*> GetRanges(int startIdx, int endIdx) const;  // without the one at `endIdx`
    std::vector<HandSkinRecord*> GetRangeBaseOnDelta(int startIdx, int delta) const;
    HandSkinRecord* GetRandomForSale() const { return nullptr; }  // gloves are not sold

    // What gloves add; nothing for unknown ones.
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
    const HandSkinRecord& Stats(int handID) const;
};

// Skills of gloves. Nothing reads `extend` yet.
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

struct HandSkinToxicRecord {
    DESCRIBED_RECORD()
    int handID = 0;
    std::string picName;
    float damageRate = 0;
    float damageTime = 0;
};

class ConfigHandSkinToxic : public VAzaveziru::GConfigDataTable<HandSkinToxicRecord> {
public:
    HandSkinToxicRecord* GetIDSkinRecords(int handID) const;
    HandSkinToxicRecord* GetConfigByName(std::string_view picName) const;
};

}  // namespace Orvale
