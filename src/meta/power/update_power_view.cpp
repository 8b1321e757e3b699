#include "meta/power/update_power_view.h"

#include "core/double_extensions.h"
#include "effects/sound_manager.h"
#include "engine/ui/motion.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "terms/effect_id.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

using engine::Tween;

DESCRIBE_WRAPPER(Static_UpdatePowerView, animAppear, groupAudio, panel, txtAllGunPowerUp, counter, duration,
                 OnButtonSpeedUp)

namespace {

constexpr int kAllGunsPowerUpText = 5;
constexpr float kPowerPunch = 0.15f;  // how much the number grows for a moment, as a part of its size
// The height of the numbers over the middle of the screen. If a screen presents new guns or cards there, the
// numbers appear below them.
constexpr float kHeight = 60, kBelowNewThings = -410;

engine::PerRun<double> powerBefore, powerAfter;

}  // namespace

double& Static_UpdatePowerView::OldPower() { return *powerBefore; }
double& Static_UpdatePowerView::NewPower() { return *powerAfter; }

void Static_UpdatePowerView::CacheOldPower(std::optional<double> power) {
    OldPower() = power ? *power : GunSystem::instance()->GetFirePowerUI();
}

bool Static_UpdatePowerView::IsApplyEffect() { return !EventShortTimeController::IsInSpecialSpace(); }

bool Static_UpdatePowerView::ShowRise() {
    const auto overlay = Live();
    return overlay && IsApplyEffect() && overlay->PlayEffect();
}

void Static_UpdatePowerView::InitUI() {
    BaseView::InitUI();
    panel->SetAlpha(0);
    LetTouch(false);
    animAppear->SetActive(false);
}

// While the overlay is visible, no touch reaches the screens below. A tap on the power speeds the overlay up.
void Static_UpdatePowerView::LetTouch(bool touchable) {
    panel->SetInteractable(touchable);
    panel->SetBlocksTouches(touchable);
}

bool Static_UpdatePowerView::PlayEffect(std::optional<double> oldPower, std::optional<double> newPower) {
    txtAllGunPowerUp->SetTextId(kAllGunsPowerUpText);
    if (oldPower) OldPower() = *oldPower;
    NewPower() = newPower ? *newPower : GunSystem::instance()->GetFirePowerUI();
    const bool hasRisen = NewPower() > OldPower();
    if (!hasRisen || QZ2TutorialController::IsRunning()) return false;

    tweenHide.Kill();
    sequenceUpdatePower.Kill();
    speedScale = 1;
    elapsedTime = 0;
    panel->SetAlpha(1);
    LetTouch(true);
    engine::Box& box = *counter->Get<engine::Box>();
    const bool showsNewThings =
        Screen_ReceiveWeaponView::Live() || Popup_BoxGachaView::Live() || Popup_UpgradeCardView::Live();
    box.SetOffset({box.Offset().x, showsNewThings ? kBelowNewThings : kHeight});
    PowerCounter::Reappear(*animAppear);

    PowerCounter& c = *counter;
    c.txtUserPower->Object().SetLocalScale({1, 1, 1});
    sequenceUpdatePower =
        engine::Sequence(*this)
            .AppendWait(c.kWait)
            .AppendCall([] { SoundManager::instance()->PlayAudio2D(EffectID::TitTitTit); })
            .Append(c.Count(OldPower(), NewPower(), NewPower() - OldPower(),
                            &DoubleExtensions::ConvertNumericOutBattleWithOutDot))
            .Join(c.txtPowerIncrease->ColourTo(engine::Colour::White(), c.kCount).Ease(engine::Ease::InCirc))
            .Append(c.txtPowerIncrease->FadeTo(0, c.kFade))
            .Append(Tween::Punch(c.txtUserPower->Object(), Tween::Of::Scale,
                                 Object().LocalScale() * kPowerPunch, c.kFade, /*vibrato=*/0,
                                 /*elasticity=*/0))
            .Join(c.imgIconIncrease->FadeTo(0, c.kFade))
            .Play();
    OldPower() = NewPower();
    return true;
}

void Static_UpdatePowerView::OnButtonSpeedUp(float scale) {
    speedScale = scale;
    for (const auto& motion : animAppear->GetAllBelow<engine::Motion>()) motion->SetSpeed(scale);
    if (sequenceUpdatePower.IsRunning()) sequenceUpdatePower.Speed(scale);
}

void Static_UpdatePowerView::UpdateView() {
    BaseView::UpdateView();
    if (GameHub::instance()) groupAudio->SetActive(GameHub::instance()->userData->isEnableSoundEffect());
    if (!PowerCounter::RunsOut(elapsedTime, duration / speedScale)) return;
    LetTouch(false);
    tweenHide = panel->FadeTo(0, PowerCounter::kFade).OnEnd([this] { animAppear->SetActive(false); });
}

}  // namespace Orvale
