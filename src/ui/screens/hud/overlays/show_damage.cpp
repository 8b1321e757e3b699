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
constexpr float kCaptionSeconds = 0.7f;  // long enough to read the word "Headshot" above a number
constexpr float kCaptionAside = 180;     // pixels at 1080 lines between this word and the enemy's head
engine::PerRun<int> numbersMade;
// The number that shows the word "Headshot". While it is there, further headshots show only their numbers.
engine::PerRun<engine::Ref<ShowDamage>> captioned;
}  // namespace

void ShowDamage::OnCreate() { seed = ++*numbersMade; }

void ShowDamage::Init(std::string_view text, float size, DamageType kind, float riseFactor,
                      IShowDmgTarget* target, float sideOffset, const engine::SceneObject* movingTarget) {
    _go_BlockDamage->SetActive(kind == DamageType::Block);
    const bool isHeadShot = kind == DamageType::Headshot || kind == DamageType::CritHeadshot;
    const bool hasCaption = isHeadShot && !(*captioned && (*captioned)->Object().IsActive());
    if (hasCaption) *captioned = this;
    headShotCaption->SetActive(hasCaption);
    tmpText->SetActive(kind != DamageType::Block);
    tmpText->SetText(DUtil::MapText(text, kind));

    // Each number has a source of its own, so that numbers don't change the random numbers that the battle
    // draws.
    engine::RandomSource random(seed);
    drift = MoveXMul * random.Range(-1.0f, 1.0f);
    start = std::copysign(besideTarget, drift) + drift;  // so the numbers of one shot rarely cover each other
    rise = MoveYMul * random.Range(0.75f, 1.25f) * riseFactor;
    // The numbers of a boss begin at his bar, at the top of the screen. So they fall instead.
    if (target && target->BigTarget()) rise = -rise;
    life = timeHide * random.Range(0.75f, 1.25f);
    if (hasCaption) {
        life = kCaptionSeconds;
        // The word goes on outwards, so that it does not hide the head.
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
