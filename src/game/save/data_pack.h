#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/data/value.h"

namespace Orvale {

// The player's save in the form that the cloud keeps. This is one JSON object, which contains the player's
// record and the values that features keep in the settings store. data_pack.cpp has a line for each member of
// the object, and that line both packs and restores the member.
class DataPack {
public:
    static DataPack Pack();  // packs the present save
    // Gives nothing, and logs a warning, if any member can't be read.
    static std::optional<DataPack> Parse(const std::string& json);
    std::string ToJson() const { return members.ToJson(); }

    // Replaces the save of this device: the settings store, in one flush, and the player's record. Features
    // may still hold old values in memory. So the game has to restart afterwards, unless it has only just
    // been started.
    void UnPack() const;

    // What CloudSave needs to compare two packs.
    int Version() const;       // each new pack has a higher number; 0 for packs of very old versions
    bool IsFromHere() const;   // whether this device has sent the pack to the cloud
    std::string Mark() const;  // a text that identifies this pack; no other has the same

    double Power() const;  // the power of the player's guns and cards, as screens show it
    std::int64_t Gold() const { return Amount("PayMoney"); }
    std::int64_t Cash() const { return Amount("GameMoney"); }

private:
    std::int64_t Amount(const char* name) const;  // of money
    int Number(const char* name) const;           // 0 if there is no such member

    engine::Value members = engine::Value::Members();
};

}  // namespace Orvale
