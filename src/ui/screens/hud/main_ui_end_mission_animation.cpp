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

constexpr float kLine = 0.04f;  // the banner comes as a line, and then opens

}  // namespace

void MainUIEndMissionAnimation::SetDefault() {
    for (const auto& part : lst_DisableGO) part->SetActive(true);
    img_OverLay->SetActive(false);
    img_BGEndMission->SetActive(false);
    txt_EndMissionText->SetActive(false);
    btnSpeedUp->SetActive(false);
}

// ---- The slow motion. However it ends, time goes on and the result stops waiting.

void MainUIEndMissionAnimation::SlowMotionEndMission() {
    if (IsActive() && !isEndSlowMotion) StartRoutine(IE_SlowMotionEndMission());
}

engine::Routine<> MainUIEndMissionAnimation::IE_SlowMotionEndMission() {
    struct Ending {
        engine::Ref<MainUIEndMissionAnimation> animation;
        ~Ending() {
            if (animation) animation->EndSlowMotion();
        }
    } ending{this};

    isEndSlowMotion = true;
    for (const auto& part : lst_DisableGO) part->SetActive(false);
    if (const auto hud = MainUIEvent::Current()) hud->SimulateFireButtonFressed(false, *hud->playerCtrl);
    if (const auto film = FallFilm::Current()) film->Begin();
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

void MainUIEndMissionAnimation::PlayAnimEndMission() {
    const bool isWin = GameHub::instance()->isWin;
    FilmTitle::Hide();
    crosshair->SetActive(false);
    img_OverLay->SetActive(true);
    img_BGEndMission->SetActive(true);
    txt_EndMissionText->SetActive(false);
    ShowOutcome(isWin);

    engine::SceneObject &band = img_BGEndMission->Object(), &text = txt_EndMissionText->Object();
    band.SetLocalScale({0, kLine, 1});
    text.SetLocalScale(Vec3::One() * (isWin ? 4 : 1));
    const auto bounce = [&band](float t) {
        band.Get<engine::Box>()->SetOffset({0, 50 * (1 - t) * std::sin(t * 6 * std::numbers::pi_v<float>)});
    };
    engine::Sequence(*this)
        .Append(Tween::Scale(band, {1, kLine, 1}, 0.25f))
        .AppendWait(0.15f)
        .Append(Tween::Scale(band, Vec3::One(), 0.15f))
        .AppendWait(0.15f)
        .AppendCall([this] { txt_EndMissionText->SetActive(true); })
        .Append(isWin ? Tween::Scale(text, Vec3::One(), 0.1f).Ease(engine::Ease::InExpo)
                      : Tween::Punch(text, Tween::Of::Scale, Vec3::One() * 1.5f, 0.15f, 10, 0))
        .AppendWait(0.05f)
        .Append(Tween::Run(band, 0.25f, bounce).Ease(engine::Ease::Linear))
        .Play(true);
}

void MainUIEndMissionAnimation::OnSpeedUpAnimation() {
    if (ControlResult::Instance) ControlResult::Instance->OnClickSpeedUp();
}

}  // namespace Orvale
