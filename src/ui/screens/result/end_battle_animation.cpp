#include "ui/screens/result/end_battle_animation.h"

#include "debug/bot/player_auto_play.h"
#include "effects/sound_manager.h"
#include "game/d_system.h"
#include "game/helpers/effect_paths.h"
#include "ui/parts/reward_item.h"
#include "ui/parts/texts/next_sign.h"
#include "ui/screens/result/panel_battle_result.h"

namespace Orvale {

using engine::SceneObject, engine::Sequence, engine::Tween, engine::Vec3;

DESCRIBE(EndBattleAnimation, btnMoreInfo, listReward, imgTextBonus, bonusCell, promoPackName, btnPurchase,
         WinVFX, LoseVFX, BGLeft, BGRight, rewardCanvas, OnButtonSkip)

namespace {

constexpr float kEntranceStep = 0.5f;  // seconds
constexpr float kSkipSpeed = 5;        // times as fast

Tween ScaleIn(SceneObject& object, Vec3 from) {
    object.SetLocalScale(from);
    return Tween::Scale(object, Vec3::One(), kEntranceStep);
}

Tween FadeIn(engine::CanvasGroup& group, float seconds) {
    group.SetAlpha(0);
    return group.FadeTo(1, seconds);
}

Tween Beat(SceneObject& object) {
    return Tween::Punch(object, Tween::Of::Scale, Vec3::One() * 0.1f, 1, 0, 0);
}

std::function<void()> Sounding(EffectID sound) {
    return [sound] { SoundManager::instance()->PlayAudio2D(sound); };
}

}  // namespace

void EndBattleAnimation::Init(PanelBattleResult& panel) {
    panelResult = panel;
    WinVFX->SetActive(false);
    LoseVFX->SetActive(false);
}

Tween EndBattleAnimation::SlideIn(SceneObject& object, float from) const {
    engine::Box& box = *object.Get<engine::Box>();
    const engine::Vec2 rest = box.Offset();
    box.SetOffset(rest + engine::Vec2{from, 0});
    return box.SlideTo(rest, kEntranceStep);
}

void EndBattleAnimation::PlayMissionInfoEffect() {
    const engine::Ref<engine::Label> label = panelResult->txtComplete;
    const std::string title = label->Text();
    label->SetText("");
    const auto type = [label, title](float share) {
        const auto length = static_cast<std::size_t>(share * static_cast<float>(title.size()));
        label->SetText(title.substr(0, length > 0 ? NextSign(title, length - 1) : 0));  // whole letters
    };
    constexpr Vec3 kThin{0, 1, 1};
    lstSequences.push_back(
        Sequence(*this)
            .Append(Tween::Run(*this, kEntranceStep, type).OnBegin(Sounding(EffectID::UI_text_run)))
            .Append(ScaleIn(*panelResult->groupHeaderMainMissionType, kThin))
            .Join(ScaleIn(*panelResult->groupHeaderRaidboss, kThin))
            .Join(ScaleIn(*btnMoreInfo, kThin))
            .Join(Beat(panelResult->txtRaidbossProgress->Object()))
            .Play());
}

void EndBattleAnimation::PlayMainRewardEffects() {
    lstSequences.push_back(Sequence(*this)
                               .AppendWait(1)
                               .AppendCall(Sounding(EffectID::UI_appear))
                               .Append(FadeIn(*rewardCanvas, kEntranceStep))
                               .Append(SlideIn(*listReward, 300))
                               .Play());
}

void EndBattleAnimation::PlayBonusRewardEffects() {
    const engine::Ref<engine::Button> button = panelResult->btnWatchAds;
    lstSequences.push_back(Sequence(*this)
                               .AppendWait(1)
                               .Append(ScaleIn(*imgTextBonus, {1, 0, 1}))
                               .AppendCall(Sounding(EffectID::UI_appear_1))
                               .Append(ScaleIn(button->Object(), {1, 0, 1}))
                               .Join(FadeIn(*BGRight, kEntranceStep / 2))
                               .Join(SlideIn(*bonusCell, 1500))
                               .Play()
                               .OnEnd([button] {
                                   if (button->IsInteractable()) Beat(button->Object()).Loops(-1);
                               }));
}

void EndBattleAnimation::PlayPromotionPackEffects() {
    Sequence steps(*this);
    steps.AppendWait(1)
        .Append(ScaleIn(*promoPackName, {1, 0, 1}))
        .Append(ScaleIn(btnPurchase->Object(), {1, 0, 1}))
        .Join(FadeIn(*BGLeft, kEntranceStep));
    for (const auto& offer : panelResult->Offers())
        steps.Join(SlideIn(offer->Object(), -1500)).Join(FadeIn(*offer, kEntranceStep / 2));
    lstSequences.push_back(steps.Play().OnEnd([this] { Beat(btnPurchase->Object()).Loops(-1); }));
}

void EndBattleAnimation::PlayButtonClaim() {
    const auto showOutcome = [this] {
        const bool isWin = DSystem::instance()->isWin;
        (isWin ? WinVFX : LoseVFX)->SetActive(true);
        SoundManager::instance()->PlayAudio2D(
            DUtil::GetPathEffByID(isWin ? EffectID::UI_LightWind : EffectID::UI_Fire), 0, isWin ? 0.1f : 1);
    };
    SceneObject& button = panelResult->btnClaim->Object();
    lstSequences.push_back(Sequence(*this)
                               .AppendWait(2.5f)
                               .AppendCall(showOutcome)
                               .Append(ScaleIn(button, {}))
                               .Play()
                               .OnEnd([&button] {
                                   Beat(button);
                                   DSystem::instance()->autoPlay().CheckNewAction();
                               }));
}

void EndBattleAnimation::OnButtonSkip() {
    for (Tween& sequence : lstSequences)
        if (sequence.IsRunning()) sequence.Speed(kSkipSpeed);
    panelResult->rewardBonus->SkipAnim(kSkipSpeed);
    for (const auto& cell : panelResult->lstReward) cell->SkipAnim(kSkipSpeed);
}

}  // namespace Orvale
