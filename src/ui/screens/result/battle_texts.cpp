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
            return isWin ? 101908 : 101906;
        case MissionType::RaidBoss_QZ2:
            return isWin ? 101909 : 101907;
        case MissionType::FarmMode:
            return isWin ? 102274 : 102275;
        default:
            return isWin ? 8013 : 101905;
    }
}

std::string BattleTexts::DifficultyLine(int difficulty) {
    const MissionLook* look = MissionLook::Of(difficulty);
    if (!look) return {};
    return engine::Format("{0} <color=#{1}>{2}</color>", DUtil::GetString(SharedText::kTonight),
                          engine::Colour::Hex(look->colour).ToHex().substr(0, 6),
                          engine::ToUpper(DUtil::GetString(look->nameText)));
}

std::string BattleTexts::Clock(int seconds) {
    return engine::Format("{0}:{1:00}", seconds / 60, seconds % 60);
}

engine::Tween BattleTexts::CountUp(engine::Label& label, int result, const std::string& extraText,
                                   bool isTime) {
    SoundManager::instance()->PlayAudio2D(EffectID::TitTitTit);
    return engine::Tween::Run(label, 0.25f, [=, &label](float share) {
        const int shown = engine::ToInt(static_cast<double>(result) * share);
        label.SetText(isTime ? Clock(shown) : DUtil::GetStringFormatNum(shown) + extraText);
    });
}

}  // namespace Orvale
