// The part of DailyQuestPanel that shows the quest pass, and the icons of experience that fly to it after a
// claim.
#include "meta/quests/daily_quest_panel.h"

#include "config/config_manager.h"
#include "config/tables/liveops/config_quest_pass.h"
#include "engine/core/random.h"
#include "game/helpers/game_text.h"
#include "game/server_config_manager.h"
#include "liveops/passes/pass_system.h"
#include "liveops/passes/screens/season_pass_view.h"
#include "terms/shared_text.h"
#include "ui/guide/qz2_tutorial_controller.h"

namespace Orvale {

namespace {
constexpr int kPassNameText = 102266;
constexpr int kIconsPerClaim = 5;
constexpr int kPooledIcons = 10;  // enough for two claims at the same time
constexpr int kIconScatter = 75;  // canvas units
}  // namespace

void DailyQuestPanel::SetActiveQuestPass(bool isActive) {
    groupQuestPass->SetActive(isActive);
    txt_PassEXP_Value->Object().Parent()->SetActive(isActive);
    for (int row = 0; row < listDailyQuestItem.Count(); ++row) {
        if (isActive)
            listDailyQuestItem[row].ShowInfoQuestPass();
        else
            listDailyQuestItem[row].HideInfoQuestPass();
    }
    if (!isActive) return;
    go_NoServerTime->SetActive(!ServerConfigManager::instance()->HaveServerTime);
    txt_PassEndTime->SetText(PassSystem::instance()->RemainText(EventID::BATTLEPASS_DAILY));
}

void DailyQuestPanel::RefreshDailyPass() {
    const UserDailyPassData& pass = PassSystem::instance()->DailyPassData();
    // The last row of the table is the experience for the big reward.
    if (const auto* bigReward = ConfigManager::instance()->configQuestPassEXP()->GetLastRecord())
        txt_PassEXP_Value->SetText(bigReward->dailyQuest_EXP);
    txt_QuestPass->SetText("{0} S{1}", DUtil::GetString(kPassNameText), pass.seasonId);
    txt_PassTier->SetText("{0} {1}", DUtil::GetString(SharedText::kTier), pass.passTier);
}

void DailyQuestPanel::OnClick_OpenQuestPass() { SeasonPassView::Open(EventID::BATTLEPASS_DAILY); }

void DailyQuestPanel::InitEffect() {
    engine::SceneObject& original = _effectPrefab->Object();
    while (std::ssize(_poolEffect) < kPooledIcons)
        _poolEffect.push_back(
            {engine::SceneObject::Clone(original, original.Parent())->Get<engine::Image>(), {}});
}

// Each icon first moves a little aside, waits for a moment, and then flies to the quest pass.
void DailyQuestPanel::ShowExpEffect(const engine::Image& from) {
    using engine::Ease, engine::Tween;
    if (!showing || QZ2TutorialController::IsRunning()) return;
    const engine::Vec3 start = from.Position();
    for (int launched = 0; launched < kIconsPerClaim; ++launched) {
        auto& [image, flight] = _poolEffect[nextEffect % _poolEffect.size()];
        ++nextEffect;
        flight.Kill();
        engine::SceneObject& icon = image->Object();
        icon.SetActive(true);
        image->SetPicture(from.ShownPicture());
        icon.SetPosition(start);
        icon.SetLocalScale(engine::Vec3::One());
        engine::Vec3 aside = start;
        aside.x += static_cast<float>(engine::Random::Range(-kIconScatter, kIconScatter));
        aside.y += static_cast<float>(engine::Random::Range(-kIconScatter, kIconScatter));
        const auto hide = [&icon] { HandleExpEffectCompleteOrKill(icon); };
        constexpr float kAsideSeconds = 0.25f, kPauseSeconds = 0.1f, kFlightSeconds = 1;
        const engine::Vec3 sizeAtPass = engine::Vec3::One() * 0.75f;
        flight = engine::Sequence(icon)
                     .Append(Tween::Move(icon, aside, kAsideSeconds).Ease(Ease::InOutCirc))
                     .AppendWait(kPauseSeconds)
                     .Append(Tween::Move(icon, icPass->Position(), kFlightSeconds).Ease(Ease::InCubic))
                     .Join(Tween::Scale(icon, sizeAtPass, kFlightSeconds).Ease(Ease::InCubic))
                     .Play()
                     .OnEnd(hide)
                     .OnKill(hide);
    }
}

// An icon hides itself when its flight is killed.
void DailyQuestPanel::HideEffect() {
    for (FlyingExperience& icon : _poolEffect) icon.flight.Kill();
}

}  // namespace Orvale
