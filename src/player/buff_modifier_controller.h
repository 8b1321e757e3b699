#pragma once

#include <string>
#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// Shares that are added to the player's values, at most one for each source and type. Nothing brings any yet.
class BuffModifierController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(BuffSource, int, KillTrak = 0)
    DESCRIBED_NESTED_ENUM(BuffType, int, Bounty = 0, Damage = 1)
    struct BuffRecord {
        bool operator==(const BuffRecord&) const = default;
        std::string ToString() const;
        std::string ToBuffString() const;  // "Damage +10%", in its type's colour
        std::string ToBuffStringUGUI() const;

        BuffSource Source = BuffSource::KillTrak;
        BuffType Type = BuffType::Bounty;
        float Value = 0;  // 0.1 adds a tenth
    };

    void AddBuff(const BuffRecord& record);
    void AddBuffs(const std::vector<BuffRecord>& records);
    void RemoveBuff(const BuffRecord& record) { std::erase(curBuffRecords, record); }
    int BuffCount() const { return static_cast<int>(curBuffRecords.size()); }
    float GetModifyValueByType(BuffType type) const;
    double ApplyBuff(BuffType type, double value) const { return GetModifyValueByType(type) * value + value; }

private:
    std::vector<BuffRecord> curBuffRecords;
};

}  // namespace Orvale
