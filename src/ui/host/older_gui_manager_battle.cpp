#include <cmath>

#include "engine/input/screen.h"
#include "engine/render/camera.h"
#include "engine/ui/image.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "player/player_controller.h"
#include "terms/damage_type.h"
#include "terms/e_show_damage.h"
#include "terms/i_show_dmg_target.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/my_progress_bar.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/overlays/show_damage_controller.h"
#include "ui/screens/hud/overlays/show_token_drop.h"

// Damage numbers, and the places of health bars.
namespace Orvale {

using engine::Vec3;

void GuiManager::ShowDamage(double damage, DamageType damType, Vec3 pos, bool toxic, bool recover,
                            IShowDmgTarget* zb, bool isMain) {
    const eShowDamage setting{GameHub::instance()->userData->showDamageType};
    // The setting IsCrit shows more than critical hits.
    const bool isSpecial = damType != DamageType::Normal || toxic || recover;
    const bool isWanted = setting == eShowDamage::Alway || (setting == eShowDamage::IsCrit && isSpecial);
    if (damage > 0 && isWanted)
        showDamageController->ShowDamage(damage, damType, pos, toxic, recover, zb, isMain);
}

void GuiManager::ShowTokenDrop(int amount, const engine::Ref<engine::Picture>& sprite, Vec3 position) {
    showTokenDropController->ShowTokenDrop(amount, sprite, position);
}

const engine::Ref<PlayerController>& GuiManager::mainPlayer() {
    if (!_player) _player = GameHub::instance()->player;
    return _player;
}

bool GuiManager::IsFrontofPlayer(const engine::SceneObject* target) {
    if (!target || !mainPlayer()) return false;
    const Vec3 forward = _player->Object().Forward();
    const Vec3 toTarget = target->Position() - _player->Position();
    return forward.x * toTarget.x + forward.z * toTarget.z > 0;
}

Vec3 GuiManager::GetHPUIPosition(Vec3 worldPosition) {
    return Vec3(mainPlayer()->mainCamera->ToScreen(worldPosition).XY());
}

Vec3 GuiManager::GetHPUIPosition(IShowDmgTarget* target, Vec3& cacheOriginPos, bool forceOnZombieHead) {
    constexpr Vec3 kOffScreen{-1000, -1000, -1000};
    cacheOriginPos = {};
    if (!target) return showHpUIPosition;  // the last result
    const auto anchor = target->ShowDmgTrans();
    const bool hasBossBar = target->BigTarget() && !forceOnZombieHead && MainUIEvent::Current() &&
                            MainUIEvent::Current()->bossHP();
    if (hasBossBar) {
        if (const auto& back = MainUIEvent::Current()->bossHP()->back)
            showHpUIPosition = Vec3(back->Position().XY());
    } else if (anchor && anchor->Get<engine::Box>()) {  // a beacon, whose bar is a part of the HUD
        showHpUIPosition = Vec3(anchor->Position().XY());
    } else if (anchor) {
        cacheOriginPos = anchor->Position();
        showHpUIPosition = IsFrontofPlayer(anchor.Get()) ? GetHPUIPosition(cacheOriginPos) : kOffScreen;
    }
    return showHpUIPosition;
}

Vec3 GuiManager::GetHPUIPosRatio(IShowDmgTarget* target, float& offsetX) {
    constexpr float kBossBarWidth = 300;  // on the canvas
    if (!target) return {};
    const float halfScreen = engine::Screen::Size().y / 2;
    Vec3 unusedOrigin;
    const Vec3 bar = GetHPUIPosition(target, unusedOrigin);
    if (target->BigTarget()) {
        const bool isTower = GameHub::instance()->missiontype() == MissionType::Extreme;
        const float rate = isTower ? target->ScaleRate() : 1;  // a factor for the width of the boss bar
        const float width = sizeMultiBoss * rate * kBossBarWidth * UIRoot().Scale().x;
        const float fromMiddle = (BossBarRatio(*target) - 0.5f) * width;
        showHpUIPositionRatio = bar + Vec3(fromMiddle, appearOffsetYBoss * halfScreen, 0);
        return showHpUIPositionRatio;
    }
    const auto now = static_cast<float>(target->CurTotalHP() / target->TotalHP());
    const auto before = static_cast<float>(std::max(target->OldCurTotalHP(), 0.0) / target->TotalHP());
    // A value below 0 is wrong, so the last right value stays. If the full health is 0, both values are NaN.
    // They are taken over, so the result is NaN, too, and no damage number appears. `now >= 0` would be false
    // for NaN.
    if (!(now < 0)) hpSliderTemp = now;
    if (!(before < 0)) oldHpSliderTemp = before;
    const float middleOfLoss = (hpSliderTemp + oldHpSliderTemp) * 0.5f;
    offsetX = sizeMulti * (middleOfLoss - 0.5f) * halfScreen;
    showHpUIPositionRatio = bar + Vec3(offsetX, appearOffsetY * halfScreen, 0);
    return showHpUIPositionRatio;
}

// The boss bar consists of several layers, which are emptied one after the other. Returns how full the
// current layer is, from 0 to 1. If the last hit has taken no health, the result is 1.
float GuiManager::BossBarRatio(const IShowDmgTarget& boss) const {
    const double health = std::max(std::min(boss.CurTotalHP(), boss.TotalHP()), 0.0);
    if (boss.OldCurTotalHP() == health) return 1;
    const int layers = MainUIEvent::Current() ? MainUIEvent::Current()->GetHPBossMul() : 1;
    const double healthOfLayer = boss.TotalHP() / layers;
    const double rest = std::fmod(health, healthOfLayer);
    return rest > 0 ? static_cast<float>(rest / healthOfLayer) : 1;
}

}  // namespace Orvale
