#include "ui/screens/hud/overlays/show_damage.h"

#include <cmath>

#include "core/util/markup.h"
#include "engine/core/per_run.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "game/game_hub.h"
#include "terms/i_show_dmg_target.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/overlays/on_screen.h"
#include "ui/screens/hud/overlays/show_damage_controller.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(ShowDamage, tmpText, _go_BlockDamage, headShotCaption, fader, scaleCurve, alphaCurve, moveYVecCurve,
         MoveYMul, MoveXMul, besideTarget, offsetY, timeHide, _movingCurve, _movingTime)

namespace {
constexpr float kCaptionSeconds = 0.7f;
constexpr float kCaptionAside = 180;  // pixels at 1080 lines
engine::PerRun<int> numbersMade;
engine::PerRun<engine::Ref<ShowDamage>> captioned;  // in a burst, only the first headshot says so
}  // namespace

void ShowDamage::OnCreate() { seed = ++*numbersMade; }

void ShowDamage::Init(std::string_view text, float size, DamageType kind, float riseFactor,
                      IShowDmgTarget* target, float sideOffset, const engine::SceneObject* movingTarget) {
    _go_BlockDamage->SetActive(kind == DamageType::Block);
    const bool isHeadShot = kind == DamageType::Headshot || kind == DamageType::CritHeadshot;
    const bool isFirst = isHeadShot && !(*captioned && (*captioned)->Object().IsActive());
    if (isFirst) *captioned = this;
    headShotCaption->SetActive(isFirst);
    tmpText->SetActive(kind != DamageType::Block);
    tmpText->SetText(DUtil::MapText(text, kind));

    engine::RandomSource chance(seed);  // its own: what is only seen changes nothing else
    drift = MoveXMul * chance.Range(-1.0f, 1.0f);
    start = std::copysign(besideTarget, drift) + drift;  // those of one blow lie beside each other
    rise = MoveYMul * chance.Range(0.75f, 1.25f) * riseFactor;
    if (target && target->BigTarget()) rise = -rise;  // the boss bar lies at the top of the screen
    life = timeHide * chance.Range(0.75f, 1.25f);
    if (isFirst) {  // its words stay long enough to be read, on the side that is not the head's
        life = kCaptionSeconds;
        engine::Box& caption = *headShotCaption->Get<engine::Box>();
        caption.SetOffset({std::copysign(kCaptionAside, start), caption.Offset().y});
    }
    counter = 0;
    scale = size;
    offsetX = sideOffset;
    originPos = Position();
    const auto anchor = target && !target->BigTarget() ? target->ShowDmgTrans() : nullptr;
    root = anchor ? std::optional(anchor->Position()) : std::nullopt;
    _movingTargetPosition = movingTarget ? std::optional(movingTarget->Position()) : std::nullopt;
    Show(0);
}

void ShowDamage::OnLateFrame() {
    counter += engine::Time::Delta();
    if (counter >= life) return Despawn();
    Show(counter / life);
    if (_movingTargetPosition) UpdateTextPosition();
}

void ShowDamage::UpdateTextPosition() {
    const GameHub& game = *GameHub::instance();
    SetPosition(engine::Lerp(originPos, *_movingTargetPosition, _movingCurve.At(counter / _movingTime)));
    if (counter >= _movingTime || game.IsGameEnd() || game.endBattle) Despawn();
}

void ShowDamage::OnShowUI(bool isShow) {
    if (isShow) Despawn();
}

void ShowDamage::Show(float lived) {
    const float size = scaleCurve.At(lived) * scale;
    Object().SetLocalScale({size, size, 1});
    fader->SetAlpha(alphaCurve.At(lived));
    const engine::Vec2 moved{start + lived * drift, moveYVecCurve.At(lived) * rise + (root ? offsetY : 0)};
    PutOnScreen(Object(), root ? ScreenPointOf(*root) + Vec3{offsetX, 0, 0} : originPos, moved);
}

void ShowDamage::Despawn() { GuiManager::instance()->showDamageController->Despawn(Object()); }

}  // namespace Orvale
