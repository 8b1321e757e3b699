#include "ui/screens/result/battle_texts.h"

#include "effects/sound_manager.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "ui/screens/map/mission_look.h"

namespace Orvale {

int BattleTexts::Outcome(MissionType type, bool isWin) {
    switch (type) {
        case MissionType::Extreme:
            return isWin ? 101908 : 101906;  // "Floor cleared", "Floor lost"
        case MissionType::RaidBoss_QZ2:
            return isWin ? 101909 : 101907;  // "Raid complete", "Raid over"
        case MissionType::FarmMode:
            return isWin ? 102274 : 102275;  // "Hijack won", "Hijack lost"
        default:
            return isWin ? 8013 : 101905;  // "Mission complete", "Mission failed"
    }
}

std::string BattleTexts::DifficultyLine(int difficulty) {
    const MissionLook* look = MissionLook::Of(difficulty);
    if (!look) return {};
    constexpr int kDigitsOfRgb = 6;  // ToHex also gives the opacity, in two more digits
    return engine::Format("{0} <color=#{1}>{2}</color>", DUtil::GetString(SharedText::kTonight),
                          engine::Colour::Hex(look->colour).ToHex().substr(0, kDigitsOfRgb),
                          engine::ToUpper(DUtil::GetString(look->nameText)));
}

std::string BattleTexts::Clock(int seconds) {
    return engine::Format("{0}:{1:00}", seconds / 60, seconds % 60);
}

engine::Tween BattleTexts::CountUp(engine::Label& label, int result, const std::string& extraText,
                                   bool isTime) {
    constexpr float kSeconds = 0.25f;
    SoundManager::instance()->PlayAudio2D(EffectID::TitTitTit);
    return engine::Tween::Run(label, kSeconds, [=, &label](float share) {
        const int shown = engine::ToInt(static_cast<double>(result) * share);
        label.SetText(isTime ? Clock(shown) : DUtil::GetStringFormatNum(shown) + extraText);
    });
}

}  // namespace Orvale
