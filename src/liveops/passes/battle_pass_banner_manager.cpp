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

constexpr EventID kOfQuests = EventID::BATTLEPASS_DAILY, kOfRaids = EventID::BATTLEPASS_RAIDBOSS,
                  kOfTower = EventID::BATTLEPASS_EXTREME;

// The main battles' are of a run, and not kept.
struct KeptMilestones {
    StoredInt battles;
    StoredJson<std::vector<int>> shown;
};
constexpr KeptMilestones kRaidMilestones{{{"count_raid_boss_battle", Space::Normal}},
                                         {{{"milestone-raid-pass-showed", Space::Normal}}}},
    kTowerMilestones{{{"count_extreme_battle", Space::Normal}},
                     {{{"milestone-extreme-pass-showed", Space::Normal}}}};
const KeptMilestones& KeptFor(EventID pass) { return pass == kOfRaids ? kRaidMilestones : kTowerMilestones; }

constexpr StoredDate kRaidShownAtTop{{{"raid_pass_max_milestone", Space::Normal}}, StoredDate::Form::Json},
    kQuestShownAtTop{{{"quest_pass_max_milestone", Space::Normal}}, StoredDate::Form::Json};

bool IsPassIntroduced(EventID pass) {
    return !(pass == kOfQuests  ? QuestPassFlow::FirstShow
             : pass == kOfRaids ? RaidPassFlow::FirstShow
                                : TowerPassFlow::FirstShow)
                .Get();
}

// One number stands for all its multiples.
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

// ---- What is counted

void BattlePassBannerManager::CountMission(EventID pass) {
    pass == kOfQuests ? void(++CountMainBattle) : KeptFor(pass).battles.Add(1);
}

int BattlePassBannerManager::CountOf(EventID pass) const {
    return pass == kOfQuests ? CountMainBattle : KeptFor(pass).battles.Get();
}

std::vector<int> BattlePassBannerManager::ShownMilestones(EventID pass) const {
    return pass == kOfQuests ? showedMilestoneQuestPass : KeptFor(pass).shown.Get();
}

void BattlePassBannerManager::PushMilestone(EventID pass) {
    std::vector<int> shown = ShownMilestones(pass);
    shown.push_back(CountOf(pass));
    pass == kOfQuests ? void(showedMilestoneQuestPass = shown) : KeptFor(pass).shown.Set(shown);
}

// ---- Showing

bool BattlePassBannerManager::IsDue(EventID pass) const {
    const int count = CountOf(pass);
    return count >= 1 && IsPassIntroduced(pass) && IsPassMilestone(pass, count) &&
           !IsOneOf(count, ShownMilestones(pass));
}

void BattlePassBannerManager::CheckShowBanner() {
    if (IsDue(kOfQuests) && DSystem::instance()->playingSession > 1) ShowBannerSeasonPass(kOfQuests);
    if (IsDue(kOfTower)) ShowBannerTowerPass();
    if (IsDue(kOfRaids)) ShowBannerSeasonPass(kOfRaids);
}

void BattlePassBannerManager::ShowBannerSeasonPass(EventID pass) {
    const auto isWanted = [pass] {
        constexpr double kLeast = 0.5;
        PassSystem& passes = *PassSystem::instance();
        return passes.SeasonOf(pass) != 0 && !passes.GetUserPassData(pass)->HasPass() &&
               passes.ShareInReach(pass) >= kLeast;
    };
    const StoredDate& shownAtTop = pass == kOfQuests ? kQuestShownAtTop : kRaidShownAtTop;
    const auto last = shownAtTop.Get();
    const engine::DateTime now = engine::WallClock::Now();
    if (!isWanted() || (last && *last >= now.Date() && *last <= now)) return;  // once a day
    const auto& banner = pass == kOfQuests ? Popup_QuestPassBannerView::DescribedType()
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

void BattlePassBannerManager::ShowBannerTowerPass() {
    const int phase = GetPhaseBannerTowerPass(towerPassSelector);
    if (phase < 1) return;
    OfferPopups::Suggest(
        {OfferPopups::Name::BATTLEPASSBANNER, Popup_TowerPassBannerView::DescribedType(), [phase, this] {
             PopupTowerPassBanner::DisplayPhase = phase;
             PushMilestone(kOfTower);
             ++towerPassSelector;
             return true;
         }});
}

// High in the tower they take turns, until one phase is bought.
int BattlePassBannerManager::GetPhaseBannerTowerPass(int turn) {
    const bool hasFirst = TowerPassController::HasBothPasses(1),
               hasSecond = TowerPassController::HasBothPasses(2);
    if (!TowerPassController::IsSold(2)) return hasFirst ? -1 : 1;
    if (!hasFirst && !hasSecond) return turn % 2 + 1;
    return !hasFirst ? 1 : !hasSecond ? 2 : -1;
}

}  // namespace Orvale
