#include "liveops/passes/screens/season_pass_view.h"

#include "config/tables/liveops/config_quest_pass.h"
#include "config/tables/liveops/config_raid_pass.h"
#include "engine/data/wall_clock.h"
#include "game/game_hub.h"
#include "game/helpers/game_text.h"
#include "liveops/passes/pass_system.h"
#include "liveops/passes/screens/pass_last_reward.h"
#include "liveops/passes/screens/pass_track.h"
#include "liveops/passes/screens/purchase_pass_view.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

DESCRIBE(SeasonView)
DESCRIBE(SeasonPassView, track, lastReward, txt_Title, txt_CurrentEXP, txtEndTime, img_EXP_ProgressValue,
         img_CurrentPass, go_GroupUnlock, go_GroupLock_Pass, OnClick_OpenPurchasePassView)
DESCRIBE(QuestPassView)
DESCRIBE(RaidPassView)

namespace {

// The length of the progress line, in rows. It reaches the middle of the row with the player's tier. From
// there it grows with his experience, up to the middle of the next row.
float LineOf(const UserPassData& player, const ConfigRaidPassRecord* next) {
    if (!next) return static_cast<float>(player.passTier);  // all rows, to the end of the last one
    const float share =
        next->exp > 0 ? static_cast<float>(player.currentEXP) / static_cast<float>(next->exp) : 0;
    return static_cast<float>(player.passTier) - 0.5f + engine::Clamp01(share);
}

}  // namespace

// ---- Any screen about a season

// The server may answer late, when the player is already in a battle. So the screen only opens on the map.
void SeasonView::OpenIn(EventID pass, const engine::TypeInfo& screen) {
    if (PassSystem::instance()->SeasonOf(pass) == 0) return TellThatNoneRuns();
    if (GameHub::instance()->gameCurState == GameState::GAME_STATE_MAP)
        GUIManager::instance()->ShowView(screen);
}

// Usually the game knows no season because the server hasn't answered. So the message asks the player to
// check his connection.
void SeasonView::TellThatNoneRuns() {
    if (GameHub::instance()->gameCurState == GameState::GAME_STATE_MAP)
        DMessageBox::Tell(SharedText::kDownloadFailed);
}

void SeasonView::Watch(EventID pass) {
    eventId = pass;
    season = PassSystem::instance()->SeasonOf(pass);
}

bool SeasonView::IsOver() const { return season == 0 || PassSystem::instance()->SeasonOf(eventId) != season; }

// BlockBack is true while something plays that must not be interrupted.
void SeasonView::OnFrame() {
    if (IsActive() && !GUIManager::BlockBack() && IsOver())
        GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

// ---- The pass

void SeasonPassView::Open(EventID pass) {
    const auto open = [pass] {
        OpenIn(pass, pass == EventID::BATTLEPASS_DAILY ? Screen_QuestPassView::DescribedType()
                                                       : Screen_RaidPassView::DescribedType());
    };
    PassSystem::instance()->HasPassEvent(pass, open, TellThatNoneRuns);
}

void SeasonPassView::PreRender() {
    Watch(eventId);
    ReportVisit();
    std::vector<int> tiers;
    for (const ConfigRaidPassRecord* tier : PassSystem::TiersOf(eventId)) tiers.push_back(tier->level);
    track->Show(eventId, tiers);
    const ConfigPassLoopRewardRecord* loop = PassSystem::LoopRewardOf(eventId);
    lastReward->Object().SetActive(loop != nullptr);
    if (loop) lastReward->Setup(*loop, eventId);
    // The seasons of the raid pass are counted from the first day of the calendar, so their numbers tell the
    // player nothing.
    if (eventId == EventID::BATTLEPASS_RAIDBOSS) return txt_Title->SetTextId(SharedText::kRaidPass);
    txt_Title->SetText("{0} S{1}", DUtil::GetString(SharedText::kQuestPass),
                       PassSystem::instance()->GetUserPassData(eventId)->seasonId);
}

// Reports the visit to analytics, but only once a day.
void SeasonPassView::ReportVisit() {
    UserPassData& player = *PassSystem::instance()->GetUserPassData(eventId);
    const std::int64_t now = engine::WallClock::Now().Ticks();
    player.hasOpenedPass = true;
    if (now - player.lastTimeOpenPass >= engine::TimeSpan::kDay) {
        AppsflyerEventTracking::TrackEventEnterPass(eventId, player.seasonId);
        player.lastTimeOpenPass = now;
    }
    PassSystem::instance()->SaveData(eventId);
}

void SeasonPassView::Show() {
    SeasonView::Show();
    track->ScrollToClaimableOrCurrentReward(PassSystem::instance()->GetUserPassData(eventId)->passTier);
}

void SeasonPassView::Render(UIState*) {
    const UserPassData& player = *PassSystem::instance()->GetUserPassData(eventId);
    track->Refresh(LineOf(player, PassSystem::TiersOf(eventId).GetConfigNextTier(eventId)));
    lastReward->UpdateInfo();
    RefreshEXP();
    SetStatusPremium();
}

void SeasonPassView::RefreshEXP() {
    const UserPassData& player = *PassSystem::instance()->GetUserPassData(eventId);
    const int needed = PassSystem::instance()->NeededEXP(eventId);
    if (needed > 0) {
        img_EXP_ProgressValue->SetAmount(static_cast<float>(player.currentEXP) / static_cast<float>(needed));
        txt_CurrentEXP->SetText("{0}/{1}", player.currentEXP, needed);
    } else {
        img_EXP_ProgressValue->SetAmount(1);
        txt_CurrentEXP->SetTextId(SharedText::kFull);
    }
}

void SeasonPassView::SetStatusPremium() {
    const UserPassData& player = *PassSystem::instance()->GetUserPassData(eventId);
    go_GroupLock_Pass->SetActive(!player.HasPass());
    go_GroupUnlock->SetActive(player.HasPass());
    const PassPremiumType type =
        player.HasPremiumPlus() ? PassPremiumType::Premium_Plus : PassPremiumType::Premium;
    img_CurrentPass->SetPicture(GUIManager::instance()->GetSpriteRGBA(PassSystem::PictureOf(eventId, type)));
}

void SeasonPassView::OnFrame() {
    txtEndTime->SetText(PassSystem::instance()->RemainText(eventId));
    SeasonView::OnFrame();
}

void SeasonPassView::OnClick_OpenPurchasePassView() { PurchasePassview::Open(eventId); }

}  // namespace Orvale
