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

constexpr float kEntranceStep = 0.5f;   // seconds that a part needs to appear
constexpr float kAfterHeader = 1;       // seconds after which rewards, bonus and offer begin to appear
constexpr float kAfterAllParts = 2.5f;  // seconds after which the button for leaving appears
constexpr float kSkipSpeed = 5;         // OnButtonSkip makes everything so many times as fast
constexpr Vec3 kNoWidth{0, 1, 1}, kNoHeight{1, 0, 1};  // scales from which a part unfolds

Tween ScaleIn(SceneObject& object, Vec3 from) {
    object.SetLocalScale(from);
    return Tween::Scale(object, Vec3::One(), kEntranceStep);
}

Tween FadeIn(engine::CanvasGroup& group, float seconds) {
    group.SetAlpha(0);
    return group.FadeTo(1, seconds);
}

// The object swells a little and shrinks back, like a heartbeat.
Tween Beat(SceneObject& object) {
    constexpr float kSwelling = 0.1f, kSeconds = 1;
    return Tween::Punch(object, Tween::Of::Scale, Vec3::One() * kSwelling, kSeconds, /*vibrato=*/0,
                        /*elasticity=*/0);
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

// Types the title letter by letter. Then the lines below it unfold.
void EndBattleAnimation::PlayMissionInfoEffect() {
    const engine::Ref<engine::Label> label = panelResult->txtComplete;
    const std::string title = label->Text();
    label->SetText("");
    const auto type = [label, title](float share) {
        const auto length = static_cast<std::size_t>(share * static_cast<float>(title.size()));
        // A letter such as Ü takes several bytes of the text. NextSign finds the end of the letter, or half
        // of it would show.
        label->SetText(title.substr(0, length > 0 ? NextSign(title, length - 1) : 0));
    };
    lstSequences.push_back(
        Sequence(*this)
            .Append(Tween::Run(*this, kEntranceStep, type).OnBegin(Sounding(EffectID::UI_text_run)))
            .Append(ScaleIn(*panelResult->groupHeaderMainMissionType, kNoWidth))
            .Join(ScaleIn(*panelResult->groupHeaderRaidboss, kNoWidth))
            .Join(ScaleIn(*btnMoreInfo, kNoWidth))
            .Join(Beat(panelResult->txtRaidbossProgress->Object()))
            .Play());
}

void EndBattleAnimation::PlayMainRewardEffects() {
    lstSequences.push_back(Sequence(*this)
                               .AppendWait(kAfterHeader)
                               .AppendCall(Sounding(EffectID::UI_appear))
                               .Append(FadeIn(*rewardCanvas, kEntranceStep))
                               .Append(SlideIn(*listReward, /*from=*/300))
                               .Play());
}

void EndBattleAnimation::PlayBonusRewardEffects() {
    const engine::Ref<engine::Button> button = panelResult->btnWatchAds;
    lstSequences.push_back(Sequence(*this)
                               .AppendWait(kAfterHeader)
                               .Append(ScaleIn(*imgTextBonus, kNoHeight))
                               .AppendCall(Sounding(EffectID::UI_appear_1))
                               .Append(ScaleIn(button->Object(), kNoHeight))
                               .Join(FadeIn(*BGRight, kEntranceStep / 2))
                               .Join(SlideIn(*bonusCell, /*from=*/1500))
                               .Play()
                               .OnEnd([button] {
                                   if (button->IsInteractable())
                                       Beat(button->Object()).Loops(engine::Tween::kEndless);
                               }));
}

void EndBattleAnimation::PlayPromotionPackEffects() {
    Sequence steps(*this);
    steps.AppendWait(kAfterHeader)
        .Append(ScaleIn(*promoPackName, kNoHeight))
        .Append(ScaleIn(btnPurchase->Object(), kNoHeight))
        .Join(FadeIn(*BGLeft, kEntranceStep));
    for (const auto& offer : panelResult->Offers())
        steps.Join(SlideIn(offer->Object(), /*from=*/-1500)).Join(FadeIn(*offer, kEntranceStep / 2));
    lstSequences.push_back(
        steps.Play().OnEnd([this] { Beat(btnPurchase->Object()).Loops(engine::Tween::kEndless); }));
}

// The button with which the player claims his rewards and leaves. Sparkles or embers around the title come
// with it.
void EndBattleAnimation::PlayButtonClaim() {
    const auto showOutcome = [this] {
        const bool isWin = DSystem::instance()->isWin;
        (isWin ? WinVFX : LoseVFX)->SetActive(true);
        const float volume = isWin ? 0.1f : 1;  // the wind after a win is only faint
        SoundManager::instance()->PlayAudio2D(
            DUtil::GetPathEffByID(isWin ? EffectID::UI_LightWind : EffectID::UI_Fire), /*delay=*/0, volume);
    };
    SceneObject& button = panelResult->btnClaim->Object();
    lstSequences.push_back(Sequence(*this)
                               .AppendWait(kAfterAllParts)
                               .AppendCall(showOutcome)
                               .Append(ScaleIn(button, /*from=*/{}))
                               .Play()
                               .OnEnd([&button] {
                                   Beat(button);
                                   DSystem::instance()->autoPlay().CheckNewAction();  // the bot may leave now
                               }));
}

void EndBattleAnimation::OnButtonSkip() {
    for (Tween& sequence : lstSequences)
        if (sequence.IsRunning()) sequence.Speed(kSkipSpeed);
    panelResult->rewardBonus->SkipAnim(kSkipSpeed);
    for (const auto& cell : panelResult->lstReward) cell->SkipAnim(kSkipSpeed);
}

}  // namespace Orvale
