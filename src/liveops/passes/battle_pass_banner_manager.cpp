#include "liveops/passes/battle_pass_banner_manager.h"

#include "config/config_manager.h"
#include "config/tables/liveops/config_battle_pass_intro.h"
#include "config/tables/liveops/config_raid_pass.h"
#include "core/is_one_of.h"
#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "game/save/stored_value.h"
#include "liveops/passes/pass_system.h"
#include "liveops/passes/raid_pass_flow.h"
#include "liveops/passes/screens/pass_banners.h"
#include "liveops/passes/tower_pass_controller.h"
#include "liveops/passes/tower_pass_flow.h"
#include "shop/offer_popups.h"
#include "ui/screens/map/flows/quest_pass_flow.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

namespace {

constexpr EventID kQuestPassId = EventID::BATTLEPASS_DAILY;
constexpr EventID kRaidPassId = EventID::BATTLEPASS_RAIDBOSS;
constexpr EventID kTowerPassId = EventID::BATTLEPASS_EXTREME;  // "Extreme" is an old name of the tower

// Raids and floors of the tower are counted in the save. Missions, which advertise the quest pass, are
// counted in members of the class, so their count begins anew with each start of the game.
// Space::Normal stands for the values of the normal game. The Outbreak, an event, has values of its own.
struct KeptMilestones {
    StoredInt battles;
    StoredJson<std::vector<int>> shown;  // the values of `battles` at which the banner was shown
};
constexpr KeptMilestones kRaidMilestones{{{"count_raid_boss_battle", Space::Normal}},
                                         {{{"milestone-raid-pass-showed", Space::Normal}}}},
    kTowerMilestones{{{"count_extreme_battle", Space::Normal}},
                     {{{"milestone-extreme-pass-showed", Space::Normal}}}};
const KeptMilestones& KeptFor(EventID pass) {
    return pass == kRaidPassId ? kRaidMilestones : kTowerMilestones;
}

// When the banner was last shown to a player who had reached the last tier. Form::Json only tells how the
// date is written.
constexpr StoredDate kRaidShownAtTop{{{"raid_pass_max_milestone", Space::Normal}}, StoredDate::Form::Json},
    kQuestShownAtTop{{{"quest_pass_max_milestone", Space::Normal}}, StoredDate::Form::Json};

// FirstShow is true until the guide introduces the pass.
bool IsPassIntroduced(EventID pass) {
    if (pass == kQuestPassId) return !QuestPassFlow::FirstShow.Get();
    if (pass == kRaidPassId) return !RaidPassFlow::FirstShow.Get();
    return !TowerPassFlow::FirstShow.Get();
}

// Whether the banner is due after this number of battles. The table lists such numbers. If it has only a
// single one, such as 7, the banner comes after every 7 battles.
bool IsPassMilestone(EventID pass, int count) {
    const auto* intro = ConfigManager::instance()->configBattlePassIntro()->GetConfigByEventID(pass);
    if (!intro || intro->PacingMission.empty()) return false;
    const std::vector<int>& pacing = intro->PacingMission;
    if (pacing.size() > 1) return IsOneOf(count, pacing);
    return pacing[0] != 0 && count % pacing[0] == 0;
}

}  // namespace

BattlePassBannerManager::BattlePassBannerManager() = default;
BattlePassBannerManager::~BattlePassBannerManager() = default;

// ---- The battles of each pass

void BattlePassBannerManager::CountMission(EventID pass) {
    if (pass == kQuestPassId)
        ++CountMainBattle;
    else
        KeptFor(pass).battles.Add(1);
}

int BattlePassBannerManager::CountOf(EventID pass) const {
    return pass == kQuestPassId ? CountMainBattle : KeptFor(pass).battles.Get();
}

std::vector<int> BattlePassBannerManager::ShownMilestones(EventID pass) const {
    return pass == kQuestPassId ? showedMilestoneQuestPass : KeptFor(pass).shown.Get();
}

void BattlePassBannerManager::PushMilestone(EventID pass) {
    std::vector<int> shown = ShownMilestones(pass);
    shown.push_back(CountOf(pass));
    if (pass == kQuestPassId)
        showedMilestoneQuestPass = shown;
    else
        KeptFor(pass).shown.Set(shown);
}

// ---- Suggesting the banners. OfferPopups decides which of all offers the player sees, and when.

bool BattlePassBannerManager::IsDue(EventID pass) const {
    const int count = CountOf(pass);
    if (count < 1 || !IsPassIntroduced(pass)) return false;
    return IsPassMilestone(pass, count) && !IsOneOf(count, ShownMilestones(pass));
}

void BattlePassBannerManager::CheckShowBanner() {
    // The quest pass isn't advertised before the game is started for the second time after its installation.
    const bool isFirstSession = DSystem::instance()->playingSession <= 1;
    if (IsDue(kQuestPassId) && !isFirstSession) ShowBannerSeasonPass(kQuestPassId);
    if (IsDue(kTowerPassId)) ShowBannerTowerPass();
    if (IsDue(kRaidPassId)) ShowBannerSeasonPass(kRaidPassId);
}

// Suggests the banner of the quest pass or the raid pass. It may open much later, when the season is over or
// the player has bought the pass. So the lambda in the call of Suggest runs when the banner is about to open.
// If this lambda returns false, the banner stays closed.
void BattlePassBannerManager::ShowBannerSeasonPass(EventID pass) {
    const auto isWanted = [pass] {
        constexpr double kLeastShare = 0.5;  // the player must still be able to reach this part of the tiers
        PassSystem& passes = *PassSystem::instance();
        return passes.SeasonOf(pass) != 0 && !passes.GetUserPassData(pass)->HasPass() &&
               passes.ShareInReach(pass) >= kLeastShare;
    };
    // This refers to a global constant, so the lambda below can keep the reference.
    const StoredDate& shownAtTop = pass == kQuestPassId ? kQuestShownAtTop : kRaidShownAtTop;
    const auto last = shownAtTop.Get();
    const engine::DateTime now = engine::WallClock::Now();
    // A date in the future comes from a wrong clock and doesn't count.
    const bool isShownToday = last && *last >= now.Date() && *last <= now;
    if (!isWanted() || isShownToday) return;
    const auto& banner = pass == kQuestPassId ? Popup_QuestPassBannerView::DescribedType()
                                              : Popup_RaidPassBannerView::DescribedType();
    OfferPopups::Suggest({OfferPopups::Name::BATTLEPASSBANNER, banner, [=, this, &shownAtTop] {
                              if (!isWanted()) return false;
                              PushMilestone(pass);
                              const int highest = PassSystem::TiersOf(pass).GetConfigHighestTier()->level;
                              if (PassSystem::instance()->GetUserPassData(pass)->passTier >= highest)
                                  shownAtTop.Set(now);
                              return true;
                          }});
}

// Suggests the banner of the tower pass, which offers the two passes of one phase. Unlike the other banners,
// it opens even if the player has bought the passes in the meantime.
void BattlePassBannerManager::ShowBannerTowerPass() {
    const int phase = GetPhaseBannerTowerPass(towerPassSelector);
    if (phase == kNoPhase) return;
    OfferPopups::Suggest(
        {OfferPopups::Name::BATTLEPASSBANNER, Popup_TowerPassBannerView::DescribedType(), [phase, this] {
             PopupTowerPassBanner::DisplayPhase = phase;  // PopupTowerPassBanner fills the banner
             PushMilestone(kTowerPassId);
             ++towerPassSelector;
             return true;
         }});
}

// A phase is complete when the player has bought both of its passes. While both phases are for sale and none
// is complete, they take turns.
int BattlePassBannerManager::GetPhaseBannerTowerPass(int turn) {
    const bool isFirstComplete = TowerPassController::HasBothPasses(1);
    const bool isSecondComplete = TowerPassController::HasBothPasses(2);
    if (!TowerPassController::IsSold(2)) return isFirstComplete ? kNoPhase : 1;
    if (isFirstComplete && isSecondComplete) return kNoPhase;
    if (!isFirstComplete && !isSecondComplete) return turn % 2 + 1;
    return isFirstComplete ? 2 : 1;
}

}  // namespace Orvale
