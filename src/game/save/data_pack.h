#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/data/value.h"

namespace Orvale {

// The save as the cloud keeps it: one JSON object, with the record and what features store beside it. The
// table in the source file has a line for each member, which packs and restores it.
class DataPack {
public:
    static DataPack Pack();  // of the game as it stands
    // Nothing, and a line in the log, when any member can't be read.
    static std::optional<DataPack> Parse(const std::string& json);
    std::string ToJson() const { return members.ToJson(); }

    // Puts this save in the place of the one in the store and in memory, in one flush. What features hold in
    // memory is still of the old one: the game starts anew, or has not begun yet.
    void UnPack() const;

    int Version() const;       // 0: of a time before they were counted
    bool IsFromHere() const;   // this device has sent it, though it may not have heard the answer
    std::string Mark() const;  // no two copies share it

    double Power() const;
    std::int64_t Gold() const { return Amount("PayMoney"); }
    std::int64_t Cash() const { return Amount("GameMoney"); }

private:
    std::int64_t Amount(const char* name) const;
    int Number(const char* name) const;  // 0 without one

    engine::Value members = engine::Value::Members();
};

}  // namespace Orvale
