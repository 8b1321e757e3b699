#include "player/buff_modifier_controller.h"

#include "engine/text/format.h"
#include "game/helpers/game_text.h"

namespace Orvale {

using engine::Format, engine::ToText;

DESCRIBE(BuffModifierController)

namespace {

// By BuffType: the tag that begins the type's colour, as older and as newer screens write it.
constexpr const char* BuffColorMap[] = {"[ea2626]", "[da37cd]"};
constexpr const char* BuffColorMapUGUI[] = {"<color=#ea2626>", "<color=#da37cdff>"};

}  // namespace

std::string BuffModifierController::BuffRecord::ToString() const {
    return Format("({0}, {1}, {2})", ToText(Source), ToText(Type), Value);
}

// In the next two functions, GetString returns the name of the type unchanged, and ignores `force`.
std::string BuffModifierController::BuffRecord::ToBuffString() const {
    return Format("{0}{1} +{2}%", BuffColorMap[engine::Index(Type)],
                  DUtil::GetString(ToText(Type), /*force=*/false), Value * 100);
}

std::string BuffModifierController::BuffRecord::ToBuffStringUGUI() const {
    return Format("{0}{1} +{2}%</color>", BuffColorMapUGUI[engine::Index(Type)],
                  DUtil::GetString(ToText(Type), /*force=*/false), Value * 100);
}

void BuffModifierController::AddBuff(const BuffRecord& record) {
    for (BuffRecord& held : curBuffRecords)
        if (held.Source == record.Source && held.Type == record.Type) {
            held = record;
            return;
        }
    curBuffRecords.push_back(record);
}

void BuffModifierController::AddBuffs(const std::vector<BuffRecord>& records) {
    for (const BuffRecord& record : records) AddBuff(record);
}

float BuffModifierController::GetModifyValueByType(BuffType type) const {
    float sum = 0;
    for (const BuffRecord& held : curBuffRecords)
        if (held.Type == type) sum += held.Value;
    return sum;
}

}  // namespace Orvale
