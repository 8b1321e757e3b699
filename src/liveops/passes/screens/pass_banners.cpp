#include "liveops/passes/screens/pass_banners.h"

#include <algorithm>
#include <utility>

#include "config/tables/liveops/config_raid_pass.h"
#include "config/tables/liveops/config_tower_pass.h"
#include "effects/sound_manager.h"
#include "engine/ui/palette.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "liveops/passes/pass_reward.h"
#include "liveops/passes/pass_system.h"
#include "liveops/passes/tower_pass_controller.h"
#include "liveops/raid_boss/raid_boss_qz2_view.h"
#include "meta/quests/daily_quest_panel.h"
#include "meta/tower/tower_info_view.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/reward_cell.h"
#include "ui/popup_controller.h"

namespace Orvale {

using Contents = std::vector<PassBannerOffer::Content>;

DESCRIBE(PassBannerOffer, txtName, imgPass, imgSkin)
DESCRIBE(PassBanner, txtSeason, offers, OnButtonClose, OnButtonGoToPass)
DESCRIBE(SeasonPassBanner, txtRemainTime)
DESCRIBE(PopupQuestPassBanner, Stripe)
DESCRIBE(PopupRaidPassBanner)
DESCRIBE(PopupTowerPassBanner)

namespace {

constexpr int kSeasonText = 102678, kTwoStarsName = 28805, kThreeStarsName = 28806, kFirstFloorsText = 28810,
              kSecondFloorsText = 28811;

// Closes the banner, and drops the offers that were to open after it.
void CloseBanner() {
    PopupController::Instance()->RemoveAllPopups();
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

// Chooses what a banner shows: each skin, the sum of all gold, and of each other kind only the last reward,
// because the rewards get better from tier to tier. Cash is left out.
std::vector<Prize> BestOf(const std::vector<PassReward>& rewards) {
    std::vector<Prize> best;
    for (const PassReward& reward : rewards) {
        const Prize prize = reward.Gives();
        if (prize.kind == Prize::Kind::Nothing || prize.kind == Prize::Kind::Cash) continue;
        const auto same = std::ranges::find(best, prize.kind, &Prize::kind);
        if (same == best.end() || prize.kind == Prize::Kind::Skin)
            best.push_back(prize);
        else if (prize.kind == Prize::Kind::Gold)
            same->amount += prize.amount;
        else
            *same = prize;
    }
    return best;
}

// ---- The ways to the passes. Each leads through another screen, which has the button of the pass.
// GuiManager opens the older screens, and GUIManager the newer ones.

// A screen that was just opened needs a few frames until it can open the pass.
engine::Routine<> FewFrames() {
    for (int frame = 0; frame < 3; ++frame) co_await engine::NextFrame();
}

engine::Routine<> ToQuestPass() {
    GuiManager::instance()->ShowQuest();
    co_await FewFrames();
    if (DailyQuestPanel::Instance) DailyQuestPanel::Instance->OnClick_OpenQuestPass();
}

engine::Routine<> ToRaidPass() {
    DSystem::instance()->SetMissiontype(MissionType::RaidBoss_QZ2);
    GUIManager::instance()->ShowView(GUIManager::GetViewTypeByMissionMode(MissionType::RaidBoss_QZ2));
    co_await FewFrames();
    const auto& room = RaidBoss_QZ2_View::Instance;  // the screen of the daily raid
    // The group with the button of the pass is hidden while no season runs.
    if (room && room->go_GroupPass->IsActive()) room->OnClick_OpenRaidPass();
}

engine::Routine<> ToTowerPass() {
    GuiManager::instance()->ShowTowerInfoView();  // opens nothing if the floors must be downloaded first
    co_await FewFrames();
    if (const auto& tower = TowerInfoView::Instance; tower && tower->IsActive()) tower->OnButtonTowerPass();
}

}  // namespace

// ---- Any banner

void PassBannerOffer::Show(const Content& content) {
    txtName->SetTextId(content.name);
    imgPass->SetPicture(GUIManager::instance()->GetSpriteRGBA(content.picture));
    imgSkin.Show(content.prizes, [](RewardCell& cell, const Prize& prize) { cell.Show(prize); });
}

void PassBanner::PreRender() {
    txtSeason->SetText(Heading());
    offers.Show(Offers(),
                [](PassBannerOffer& offer, const PassBannerOffer::Content& content) { offer.Show(content); });
}

void PassBanner::OnButtonClose() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    CloseBanner();
}

// During an introduction this button only closes the banner, because the guide then leads the player to the
// pass.
void PassBanner::OnButtonGoToPass() {
    CloseBanner();
    if (!QuickTutorial::IsPlaying()) DSystem::instance()->StartRoutine(GoToPass());
}

// ---- The banners of the quest pass and the raid pass

std::string SeasonPassBanner::Heading() const {
    return DUtil::ParseString(kSeasonText, PassSystem::instance()->GetUserPassData(pass)->seasonId);
}

void SeasonPassBanner::OnFrame() { txtRemainTime->SetText(PassSystem::instance()->RemainText(pass)); }

void PopupQuestPassBanner::PreRender() {
    using namespace engine::Palette;
    // These colours only tell the seasons apart. Their names come from other uses.
    constexpr engine::Colour kSeasonColours[] = {Plain, Easy, Hard, Boss, Medium};
    const int season = PassSystem::instance()->DailyPassData().seasonId;
    Stripe->SetColour(kSeasonColours[std::clamp<int>(season, 1, std::size(kSeasonColours)) - 1]);
    SeasonPassBanner::PreRender();
}

// If the player already owns all skins, the season has gold in their place. The banner doesn't advertise
// that.
Contents PopupQuestPassBanner::Offers() const {
    std::vector<Prize> skins = PassReward::PaidSkinsOf(pass);
    std::erase_if(skins, [](const Prize& prize) { return prize.kind != Prize::Kind::Skin; });
    return {{SharedText::kQuestPass, PassSystem::PictureOf(pass, PassPremiumType::Premium), skins}};
}

Contents PopupRaidPassBanner::Offers() const {
    std::vector<PassReward> rewards;
    for (const ConfigRaidPassRecord* tier : PassSystem::TiersOf(pass))
        rewards.push_back(PassReward::At(pass, tier->level, PassReward::kPaid));
    return {{SharedText::kRaidPass, PassSystem::PictureOf(pass, PassPremiumType::Premium), BestOf(rewards)}};
}

engine::Routine<> PopupQuestPassBanner::GoToPass() const { return ToQuestPass(); }
engine::Routine<> PopupRaidPassBanner::GoToPass() const { return ToRaidPass(); }

// ---- The tower's two passes

std::string PopupTowerPassBanner::Heading() const {
    return DUtil::GetString(DisplayPhase == 1 ? kFirstFloorsText : kSecondFloorsText);
}

Contents PopupTowerPassBanner::Offers() const {
    Contents offers;
    for (const auto& [stars, name] : {std::pair(2, kTwoStarsName), std::pair(3, kThreeStarsName)}) {
        std::vector<PassReward> rewards;
        for (const ConfigTowerPassRecord* floor : TowerPassController::RowsOf(DisplayPhase))
            rewards.push_back(PassReward::At(EventID::BATTLEPASS_EXTREME, floor->ID, stars));
        offers.push_back({name, TowerPassController::PictureOf(DisplayPhase, stars), BestOf(rewards)});
    }
    return offers;
}

engine::Routine<> PopupTowerPassBanner::GoToPass() const { return ToTowerPass(); }

}  // namespace Orvale
