/*
 * Composes the descriptions of gloves and looks up their rows and bonuses. A description comes
 * from a row's `detailID`, into which ValueOf puts the bonuses of the same row. The bonus getters
 * go through Stats, which needs the index from OnDataLoaded and replaces a missing row with an
 * empty record. Searches by name and those in the two smaller tables go through the rows instead.
 */
#include "config/tables/guns/config_hand_skin.h"

#include <algorithm>

#include "config/record_text.h"
#include "engine/math/numbers.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/helpers/c_debug.h"
#include "game/helpers/game_text.h"
#include "loading/bundle_util.h"

namespace Orvale {

DESCRIBE(HandSkinRecord, handID, picName, matName, index, indexInShop, nameID, hintID, detailID, numOfPart,
         inChallengeMode, clipSizeExt, criticalRateBonus, headShotRate, flashEffectColor, bulletTrailColor,
         fireRateBonus, accuracyRateBonus, iceBulletRate, freezeTime, headshotCashBonus, buffStarLevel,
         penetrateBonus, damageBonus)
DESCRIBE(HandSkinExtendRecord, handID, picName, extend)
DESCRIBE(HandSkinToxicRecord, handID, picName, damageRate, damageTime)
CONFIG_TABLE(ConfigHandSkin)
CONFIG_TABLE(ConfigHandSkinExtend)

// ---- The description of gloves

std::string HandSkinRecord::GetDetailString() const {
    std::string text;
    // Empty parts are dropped, so a semicolon at the end adds no line.
    const std::vector<std::string> lines = engine::Split(detailID, ";", engine::EmptyParts::Drop);
    for (const std::string& line : lines) {
        // A colour, a text id and perhaps the code of a bonus.
        const std::vector<std::string> parts = engine::Split(line, ":");
        const bool hasValue = parts.size() == 3;
        if (parts.size() != 2 && !hasValue) continue;
        // For "FF8000:2046:DB" and a `damageBonus` of 0.1, the result is "[FF8000]", the text
        // 2046, " +10%" and "[-]". An id that is no number counts as 0.
        text += "[" + parts[0] + "]" + DUtil::GetString(engine::ParseInt(parts[1]).value_or(0));
        if (hasValue) text += ValueOf(parts[2]);
        text += "[-]";
        // This compares addresses, so a line with the same text as the last one still gets its
        // line break. `line` must stay a reference for that.
        if (&line != &lines.back()) text += "\n";
    }
    return text;
}

// Each code consists of two letters from the name of its column, for example "DB" for `damageBonus`.
std::string HandSkinRecord::ValueOf(std::string_view code) const {
    // Takes a share, so 0.125 becomes " +12.5%". Rounding to four decimals hides the small errors
    // of float columns.
    const auto percent = [](double share) { return engine::Format(" +{0:0.####}%", share * 100); };
    if (code == "BS") return percent(buffStarLevel);
    if (code == "PB") return engine::Format(" +{0}", penetrateBonus);
    if (code == "DB") return percent(damageBonus);
    if (code == "AR") return percent(accuracyRateBonus);
    if (code == "IB") return percent(iceBulletRate);
    if (code == "CR") return percent(criticalRateBonus);
    // This column already holds per cent, so it must not go through `percent`.
    if (code == "HR") return engine::Format(" +{0}%", headShotRate);
    if (code == "FR") return percent(fireRateBonus);
    if (code == "FT") return engine::Format(" +{0}s", freezeTime);
    if (code == "CE") return engine::Format(" +{0}", clipSizeExt);
    if (code == "HC") return engine::Format(" +{0}", headshotCashBonus);
    // An unknown code adds nothing, but its line keeps the text.
    return {};
}

void HandSkinRecord::PrintDebug() const { CDebug::Log(RecordText("HandSkinRecord", *this)); }

// ---- Gloves

void ConfigHandSkin::OnDataLoaded() {
    RebuildIndexField("handID");
    for (const HandSkinRecord* skin : records) skin->PrintDebug();
}

HandSkinRecord* ConfigHandSkin::GetConfigById(int id) const {
    return FindFirst([&](const auto& skin) { return skin.handID == id; });
}

HandSkinRecord* ConfigHandSkin::GetConfigByName(std::string_view picName) const {
    return FindFirst([&](const auto& skin) { return skin.picName == picName; });
}

ConfigHandSkin::Skins ConfigHandSkin::GetIDDicSkinRecords(int handID) const {
    Skins skins;
    // If two rows share an `index`, the later one replaces the earlier.
    for (HandSkinRecord* skin : FindRecordsByIndex("handID", handID)) skins[skin->index] = skin;
    return skins;
}

ConfigHandSkin::Skins ConfigHandSkin::GetSkinRecords(std::string_view picName) const {
    Skins skins;
    for (HandSkinRecord* skin : records)
        if (skin->picName == picName) skins[skin->index] = skin;
    return skins;
}

int ConfigHandSkin::GetGlovesNameResourceId(int handID) const {
    const HandSkinRecord* skin = GetIDSkinRecords(handID);
    return skin ? skin->nameID : -1;
}

std::string ConfigHandSkin::GetHandSkinNameById(int handID) const { return Stats(handID).picName; }

std::vector<HandSkinRecord*> ConfigHandSkin::GetRanges(int startIdx, int endIdx) const {
    const int end = std::min(endIdx, count());
    // Without this check, the iterators below could lie outside the table or in the wrong order.
    // With five rows, the range from 3 to 9 gives the rows 3 and 4, and a start at 5 gives none.
    if (startIdx < 0 || startIdx >= end) return {};
    return {records.begin() + startIdx, records.begin() + end};
}

std::vector<HandSkinRecord*> ConfigHandSkin::GetRangeBaseOnDelta(int startIdx, int delta) const {
    // With ten rows, a start at 2 and a `delta` of 3 give the rows 2 to 6. A `delta` above the
    // number of rows makes the end negative, for which GetRanges returns nothing.
    return GetRanges(startIdx, count() - delta);
}

const HandSkinRecord& ConfigHandSkin::Stats(int handID) const {
    // Static, because the function returns a reference that must outlive the call. The getters'
    // zeros and the empty name come from this record's default values.
    static const HandSkinRecord none;
    const HandSkinRecord* skin = GetIDSkinRecords(handID);
    return skin ? *skin : none;
}

std::uint8_t ConfigHandSkin::GetCriticalRate(int handID, float criticalRate) const {
    // A bonus of 0.25 on a rate of 20 gives 5, without the 20 itself.
    return engine::ToInt<std::uint8_t>(GetCriticalBonus(handID) * criticalRate);
}

std::uint16_t ConfigHandSkin::GetFireRate(int handID, float fireRate) const {
    return engine::ToInt<std::uint16_t>(GetFireRateBonus(handID) * fireRate);
}

// ---- Skills of gloves

// No row adds a bundle to this list, because nothing reads the skills of gloves yet.
void ConfigHandSkinExtend::OnDataLoaded() {
    // The list belongs to BundleUtil and not to this table, so entries from before would outlast a
    // new load.
    BundleUtil::gloveHaveSkillBundle().clear();
    RebuildIndexField("handID");
}

HandSkinExtendRecord* ConfigHandSkinExtend::GetIDSkinRecords(int handID) const {
    return FindFirst([&](const auto& skin) { return skin.handID == handID; });
}

HandSkinExtendRecord* ConfigHandSkinExtend::GetConfigByName(std::string_view picName) const {
    return FindFirst([&](const auto& skin) { return skin.picName == picName; });
}

HandSkinToxicRecord* ConfigHandSkinToxic::GetIDSkinRecords(int handID) const {
    // This class builds no index on `handID`, so the search has to go through the rows.
    return FindFirst([&](const auto& skin) { return skin.handID == handID; });
}

HandSkinToxicRecord* ConfigHandSkinToxic::GetConfigByName(std::string_view picName) const {
    return FindFirst([&](const auto& skin) { return skin.picName == picName; });
}

}  // namespace Orvale
