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
    const bool isSpecial = damType != DamageType::Normal || toxic || recover;
    if (damage > 0 && (setting == eShowDamage::Alway || (setting == eShowDamage::IsCrit && isSpecial)))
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
    const Vec3 forward = _player->Object().Forward(), way = target->Position() - _player->Position();
    return forward.x * way.x + forward.z * way.z > 0;
}

Vec3 GuiManager::GetHPUIPosition(Vec3 worldPosition) {
    return Vec3(mainPlayer()->mainCamera->ToScreen(worldPosition).XY());
}

Vec3 GuiManager::GetHPUIPosition(IShowDmgTarget* target, Vec3& cacheOriginPos, bool forceOnZombieHead) {
    constexpr Vec3 kOffScreen{-1000, -1000, -1000};
    cacheOriginPos = {};
    if (!target) return showHpUIPosition;
    const auto anchor = target->ShowDmgTrans();
    const bool hasBossBar = target->BigTarget() && !forceOnZombieHead && MainUIEvent::Current() &&
                            MainUIEvent::Current()->bossHP();
    if (hasBossBar) {
        if (const auto& back = MainUIEvent::Current()->bossHP()->back)
            showHpUIPosition = Vec3(back->Position().XY());
    } else if (anchor && anchor->Get<engine::Box>()) {  // a bar of the HUD
        showHpUIPosition = Vec3(anchor->Position().XY());
    } else if (anchor) {
        cacheOriginPos = anchor->Position();
        showHpUIPosition = IsFrontofPlayer(anchor.Get()) ? GetHPUIPosition(cacheOriginPos) : kOffScreen;
    }
    return showHpUIPosition;
}

Vec3 GuiManager::GetHPUIPosRatio(IShowDmgTarget* target, float& offsetX) {
    if (!target) return {};
    const float unit = engine::Screen::Size().y / 2;
    Vec3 origin;
    const Vec3 bar = GetHPUIPosition(target, origin);
    if (target->BigTarget()) {
        const bool isExtreme = GameHub::instance()->missiontype() == MissionType::Extreme;
        const float width = sizeMultiBoss * (isExtreme ? target->ScaleRate() : 1) * 300 * UIRoot().Scale().x;
        return showHpUIPositionRatio =
                   bar + Vec3((BossBarRatio(*target) - 0.5f) * width, appearOffsetYBoss * unit, 0);
    }
    const auto now = static_cast<float>(target->CurTotalHP() / target->TotalHP());
    const auto before = static_cast<float>(std::max(target->OldCurTotalHP(), 0.0) / target->TotalHP());
    // Without any health these are no numbers, which pass, too.
    if (!(now < 0)) hpSliderTemp = now;
    if (!(before < 0)) oldHpSliderTemp = before;
    offsetX = sizeMulti * ((hpSliderTemp + oldHpSliderTemp) * 0.5f - 0.5f) * unit;
    return showHpUIPositionRatio = bar + Vec3(offsetX, appearOffsetY * unit, 0);
}

// How full the layer of the bar is that is being emptied.
float GuiManager::BossBarRatio(const IShowDmgTarget& boss) const {
    const double health = std::max(std::min(boss.CurTotalHP(), boss.TotalHP()), 0.0);
    if (boss.OldCurTotalHP() == health) return 1;
    const double layer =
        boss.TotalHP() / (MainUIEvent::Current() ? MainUIEvent::Current()->GetHPBossMul() : 1);
    const double rest = std::fmod(health, layer);
    return rest > 0 ? static_cast<float>(rest / layer) : 1;
}

}  // namespace Orvale
