#include "ui/screens/hud/main_ui_end_mission_animation.h"

#include <numbers>

#include "battle/film/fall_film.h"
#include "battle/film/film_title.h"
#include "effects/sound_manager.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/result/battle_texts.h"
#include "ui/screens/result/control_result.h"

namespace Orvale {

using engine::Seconds, engine::Tween, engine::Vec3;

DESCRIBE(MainUIEndMissionAnimation, img_BGEndMission, img_OverLay, txt_EndMissionText, colorFailMission,
         colorCompleteMission, lst_DisableGO, crosshair, btnSpeedUp, OnSpeedUpAnimation, PlayAnimEndMission)

namespace {

// The banner appears as a thin line, which then opens to its full height. This is the line's share of it.
constexpr float kThinLine = 0.04f;

}  // namespace

void MainUIEndMissionAnimation::SetDefault() {
    for (const auto& part : lst_DisableGO) part->SetActive(true);
    img_OverLay->SetActive(false);
    img_BGEndMission->SetActive(false);
    txt_EndMissionText->SetActive(false);
    btnSpeedUp->SetActive(false);
}

// ---- The slow motion after a win

void MainUIEndMissionAnimation::SlowMotionEndMission() {
    if (IsActive() && !isEndSlowMotion) StartRoutine(IE_SlowMotionEndMission());
}

// The waits are in game time, so that slow motion makes them longer for the player:
// 1. For 0.5 seconds the game runs at its usual speed, while the view flies to the enemy who fell last.
// 2. For 0.5 seconds it runs at a quarter of this speed, which takes 2 seconds.
// 3. For 1.5 seconds it runs at half the speed, which takes 3 seconds. The banner shows.
engine::Routine<> MainUIEndMissionAnimation::IE_SlowMotionEndMission() {
    // Also ends the slow motion if this routine is broken off. Otherwise the game would stay slow, and the
    // result screen would wait for ever.
    struct Ending {
        engine::Ref<MainUIEndMissionAnimation> animation;
        ~Ending() {
            if (animation) animation->EndSlowMotion();
        }
    } ending{this};

    isEndSlowMotion = true;
    for (const auto& part : lst_DisableGO) part->SetActive(false);
    // Releases the trigger, so that the player fires no more.
    if (const auto hud = MainUIEvent::Current())
        hud->SimulateFireButtonFressed(/*isPressed=*/false, *hud->playerCtrl);
    if (const auto film = FallFilm::Current()) film->Begin();  // the view flies to the last enemy
    co_await Seconds(0.5f);
    slowMotion.Set(0.25f);
    co_await Seconds(0.5f);
    GameHub::instance()->isGameEnded = true;
    slowMotion.Set(0.5f);
    PlayAnimEndMission();
    btnSpeedUp->SetActive(true);
    co_await Seconds(1.5f);
}

void MainUIEndMissionAnimation::EndSlowMotion() {
    slowMotion.End();
    isEndSlowMotion = false;
}

// ---- The banner

void MainUIEndMissionAnimation::ShowOutcome(bool isWin) {
    SoundManager::instance()->PlayAudio2D(isWin ? EffectID::P_Winner : EffectID::P_Defeat);
    const engine::Colour& colour = isWin ? colorCompleteMission : colorFailMission;
    img_BGEndMission->SetColour(colour);
    txt_EndMissionText->SetColour(colour);
    txt_EndMissionText->SetTextId(BattleTexts::Outcome(GameHub::instance()->missiontype(), isWin));
}

// The banner appears as a line that grows from the middle to both sides. Then the line opens to its full
// height, the text appears, and the banner swings.
void MainUIEndMissionAnimation::PlayAnimEndMission() {
    const bool isWin = GameHub::instance()->isWin;
    FilmTitle::Hide();  // a message about a beaten boss can still be there
    crosshair->SetActive(false);
    img_OverLay->SetActive(true);
    img_BGEndMission->SetActive(true);
    txt_EndMissionText->SetActive(false);
    ShowOutcome(isWin);

    engine::SceneObject &band = img_BGEndMission->Object(), &text = txt_EndMissionText->Object();
    // After a win the text falls onto the banner: it begins four times as large. After a defeat it only
    // jolts.
    band.SetLocalScale({0, kThinLine, 1});
    text.SetLocalScale(Vec3::One() * (isWin ? 4 : 1));
    // The banner swings up and down three times, at first by up to 50 pixels, and less each time.
    const auto swing = [&band](float t) {
        band.Get<engine::Box>()->SetOffset({0, 50 * (1 - t) * std::sin(t * 6 * std::numbers::pi_v<float>)});
    };
    constexpr bool kInRealTime = true;  // the game still runs slowly
    engine::Sequence(*this)
        .Append(Tween::Scale(band, {1, kThinLine, 1}, 0.25f))
        .AppendWait(0.15f)
        .Append(Tween::Scale(band, Vec3::One(), 0.15f))
        .AppendWait(0.15f)
        .AppendCall([this] { txt_EndMissionText->SetActive(true); })
        .Append(isWin ? Tween::Scale(text, Vec3::One(), 0.1f).Ease(engine::Ease::InExpo)
                      : Tween::Punch(text, Tween::Of::Scale, Vec3::One() * 1.5f, 0.15f, /*vibrato=*/10,
                                     /*elasticity=*/0))
        .AppendWait(0.05f)
        .Append(Tween::Run(band, 0.25f, swing).Ease(engine::Ease::Linear))
        .Play(kInRealTime);
}

void MainUIEndMissionAnimation::OnSpeedUpAnimation() {
    if (ControlResult::Instance) ControlResult::Instance->OnClickSpeedUp();
}

}  // namespace Orvale
