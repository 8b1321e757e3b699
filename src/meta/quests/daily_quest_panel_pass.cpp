// The strip of the quest pass, and the experience that flies to it.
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
constexpr int kPooledExperience = 10, kExperienceIcons = 5, kExperienceScatter = 75;
}  // namespace

void DailyQuestPanel::SetActiveQuestPass(bool isActive) {
    groupQuestPass->SetActive(isActive);
    txt_PassEXP_Value->Object().Parent()->SetActive(isActive);
    for (int row = 0; row < listDailyQuestItem.Count(); ++row)
        isActive ? listDailyQuestItem[row].ShowInfoQuestPass() : listDailyQuestItem[row].HideInfoQuestPass();
    if (!isActive) return;
    go_NoServerTime->SetActive(!ServerConfigManager::instance()->HaveServerTime);
    txt_PassEndTime->SetText(PassSystem::instance()->RemainText(EventID::BATTLEPASS_DAILY));
}

void DailyQuestPanel::RefreshDailyPass() {
    const UserDailyPassData& pass = PassSystem::instance()->DailyPassData();
    if (const auto* bigReward = ConfigManager::instance()->configQuestPassEXP()->GetLastRecord())
        txt_PassEXP_Value->SetText(bigReward->dailyQuest_EXP);
    txt_QuestPass->SetText("{0} S{1}", DUtil::GetString(kPassNameText), pass.seasonId);
    txt_PassTier->SetText("{0} {1}", DUtil::GetString(SharedText::kTier), pass.passTier);
}

void DailyQuestPanel::OnClick_OpenQuestPass() { SeasonPassView::Open(EventID::BATTLEPASS_DAILY); }

void DailyQuestPanel::InitEffect() {
    engine::SceneObject& pattern = _effectPrefab->Object();
    while (std::ssize(_poolEffect) < kPooledExperience)
        _poolEffect.push_back(
            {engine::SceneObject::Clone(pattern, pattern.Parent())->Get<engine::Image>(), {}});
}

void DailyQuestPanel::ShowExpEffect(const engine::Image& from) {
    using engine::Ease, engine::Tween;
    if (!showing || QZ2TutorialController::IsRunning()) return;
    const engine::Vec3 start = from.Position();
    for (int launched = 0; launched < kExperienceIcons; ++launched) {
        auto& [image, flight] = _poolEffect[nextEffect++ % _poolEffect.size()];
        flight.Kill();
        engine::SceneObject& icon = image->Object();
        icon.SetActive(true);
        image->SetPicture(from.ShownPicture());
        icon.SetPosition(start);
        icon.SetLocalScale(engine::Vec3::One());
        engine::Vec3 aside = start;
        aside.x += static_cast<float>(engine::Random::Range(-kExperienceScatter, kExperienceScatter));
        aside.y += static_cast<float>(engine::Random::Range(-kExperienceScatter, kExperienceScatter));
        const auto hide = [&icon] { HandleExpEffectCompleteOrKill(icon); };
        flight = engine::Sequence(icon)
                     .Append(Tween::Move(icon, aside, 0.25f).Ease(Ease::InOutCirc))
                     .AppendWait(0.1f)
                     .Append(Tween::Move(icon, icPass->Position(), 1).Ease(Ease::InCubic))
                     .Join(Tween::Scale(icon, engine::Vec3::One() * 0.75f, 1).Ease(Ease::InCubic))
                     .Play()
                     .OnEnd(hide)
                     .OnKill(hide);
    }
}

void DailyQuestPanel::HideEffect() {
    for (FlyingExperience& icon : _poolEffect) icon.flight.Kill();
}

}  // namespace Orvale
