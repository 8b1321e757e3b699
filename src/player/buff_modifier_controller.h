#pragma once

#include <string>
#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// Buffs that raise the player's values by a share, at most one for each source and type. Hits on enemies
// already apply the damage buffs, but nothing in the game adds any yet.
class BuffModifierController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(BuffSource, int, KillTrak = 0)
    DESCRIBED_NESTED_ENUM(BuffType, int, Bounty = 0, Damage = 1)
    struct BuffRecord {
        bool operator==(const BuffRecord&) const = default;
        std::string ToString() const;
        // "Damage +10%" in the colour of the buff's type. Older screens and newer ones (UGUI) write the
        // colour in different ways.
        std::string ToBuffString() const;
        std::string ToBuffStringUGUI() const;

        BuffSource Source = BuffSource::KillTrak;
        BuffType Type = BuffType::Bounty;
        float Value = 0;  // 0.1 adds a tenth
    };

    void AddBuff(const BuffRecord& record);  // replaces a buff of the same source and type
    void AddBuffs(const std::vector<BuffRecord>& records);
    void RemoveBuff(const BuffRecord& record) { std::erase(curBuffRecords, record); }
    int BuffCount() const { return static_cast<int>(curBuffRecords.size()); }
    float GetModifyValueByType(BuffType type) const;  // the sum of all buffs of this type
    double ApplyBuff(BuffType type, double value) const { return GetModifyValueByType(type) * value + value; }

private:
    std::vector<BuffRecord> curBuffRecords;
};

}  // namespace Orvale
