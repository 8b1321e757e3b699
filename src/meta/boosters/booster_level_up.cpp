#include "meta/boosters/booster_level_up.h"

#include "config/config_manager.h"
#include "config/tables/gear/config_supply_box.h"
#include "effects/sound_manager.h"
#include "meta/boosters/booster_look.h"
#include "terms/effect_id.h"

namespace Orvale {

DESCRIBE(BoosterLevelUp, txtHeader, imgBooster, txtLv, txtBoosterValue)

void BoosterLevelUp::Show(BoosterType type, int level, const std::function<void()>& onShow,
                          std::function<void()> onHide) {
    Object().SetActive(true);
    txtHeader->SetTextId(BoosterLook::Of(type).levelUpText);
    for (std::size_t side = 0; side < 2; ++side) {  // the old level on the left, the new one on the right
        const int shownLevel = level - 1 + static_cast<int>(side);
        imgBooster[side]->SetPicture(BoosterLook::Of(type).picture);
        txtLv[side]->SetText("Lv.{0}", shownLevel);
        BoosterLook::ShowBonus(
            *txtBoosterValue[side],
            ConfigManager::instance()->configSupplyBox()->GetConfigByBoosterType(type, shownLevel)->Value);
    }
    constexpr float kSoundDelay = 0.1f;  // seconds
    SoundManager::instance()->PlayAudio2D(EffectID::N_LevelUp_Booster, kSoundDelay);
    _onHide = std::move(onHide);
    if (onShow) onShow();
}

void BoosterLevelUp::OnDisable() {
    if (const auto onHide = std::exchange(_onHide, {})) onHide();
}

}  // namespace Orvale
