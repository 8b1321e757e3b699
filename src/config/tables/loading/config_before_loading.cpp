#include "config/tables/loading/config_before_loading.h"

#include "engine/core/error.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale {

// In a pair such as (ZombieID, "0"), the text is the value of an empty cell.
DESCRIBE(ConfigBeforeLoadingRecord, BattleInfoID, (UseConfigAfterLoading, "0"), (ZombieID, "0"), Position,
         Rotation, Scale, StrongPoint1, WeakPoint1, StrongPoint2, WeakPoint2, StrongPoint3, WeakPoint3)
CONFIG_TABLE(ConfigBeforeLoading)

namespace {

// Splits a cell such as "1|Chest|27190". A cell that doesn't have three parts gives three empty texts.
std::vector<std::string> ThreeParts(std::string_view cell) {
    std::vector<std::string> parts = engine::Split(cell, "|");
    if (parts.size() != 3) parts.assign(3, "");
    return parts;
}

engine::Vec3 VectorIn(std::string_view cell) {
    const std::vector<std::string> parts = engine::Split(cell, "|");
    if (parts.size() != 3) return {};
    const auto number = [&](int i) {
        const auto value = engine::ParseReal(parts[i]);
        if (!value) throw engine::Error("\"" + parts[i] + "\" is not a number");
        return static_cast<float>(*value);
    };
    return {number(0), number(1), number(2)};
}

}  // namespace

engine::Vec3 ConfigBeforeLoadingRecord::VecPosition() const { return VectorIn(Position); }
engine::Vec3 ConfigBeforeLoadingRecord::VecRotation() const { return VectorIn(Rotation); }
engine::Vec3 ConfigBeforeLoadingRecord::VecScale() const { return VectorIn(Scale); }

std::string_view ConfigBeforeLoadingRecord::Point(int index) const {
    const std::string* const points[] = {&StrongPoint1, &WeakPoint1,   &StrongPoint2,
                                         &WeakPoint2,   &StrongPoint3, &WeakPoint3};
    return index >= 0 && index < std::ssize(points) ? *points[index] : std::string_view();
}

bool ConfigBeforeLoadingRecord::IndexAvaliable(int index) const { return !Point(index).empty(); }

int ConfigBeforeLoadingRecord::GetLeftOrRightByIndex(int index) const { return GetLeftOrRight(Point(index)); }
std::string ConfigBeforeLoadingRecord::GetZombieBoneNameByIndex(int index) const {
    return GetZombieBoneName(Point(index));
}
int ConfigBeforeLoadingRecord::GetKeyResourceStringByIndex(int index) const {
    return GetKeyResourceString(Point(index));
}

int ConfigBeforeLoadingRecord::GetLeftOrRight(std::string_view input) {
    return engine::ParseInt(ThreeParts(input)[0]).value_or(0);
}
std::string ConfigBeforeLoadingRecord::GetZombieBoneName(std::string_view input) {
    return ThreeParts(input)[1];
}
int ConfigBeforeLoadingRecord::GetKeyResourceString(std::string_view input) {
    return engine::ParseInt(ThreeParts(input)[2]).value_or(0);
}

void ConfigBeforeLoading::OnDataLoaded() { RebuildIndexField("BattleInfoID"); }

ConfigBeforeLoadingRecord* ConfigBeforeLoading::GetConfigBeforeLoadingByID(int ID) const {
    return FindRecordByIndex("BattleInfoID", ID);
}

ConfigBeforeLoadingRecord* ConfigBeforeLoading::GetConfigBeforeLoadingByZombieIDID(int zombieID) const {
    ConfigBeforeLoadingRecord* found = FindFirst([&](const auto& row) { return row.ZombieID == zombieID; });
    if (found || records.empty()) return found;
    return records.front();
}

}  // namespace Orvale
