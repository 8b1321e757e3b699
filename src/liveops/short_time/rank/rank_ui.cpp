#include "liveops/short_time/rank/rank_ui.h"

#include <algorithm>

#include "config/tables/liveops/config_event_short_time_rewards.h"
#include "engine/text/text.h"
#include "engine/ui/palette.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "liveops/short_time/event_short_time_prize.h"
#include "net/messages/updateScoreResponse.pb.h"
#include "terms/shared_text.h"
#include "ui/parts/reward_cell.h"

namespace Orvale {

DESCRIBE(RankUI, frame, txtTop, txtUsername, txtUserScore, txtNextRank, txtCurrentScore, rewards)

namespace {

constexpr int kLastNamedRank = 1000;  // the row after this rank says "All others"
constexpr int kUpToRankText = 102424, kEverybodyText = 102425, kNextRankText = 102414, kOwnRankText = 102416;

}  // namespace

void RankUI::SetReward(const ConfigESTLeaderboardRecord& config) {
    if (config.Top <= kTopRanks)
        txtTop->SetText(config.Top);
    else if (config.Top <= kLastNamedRank)
        txtTop->SetTextId(kUpToRankText, config.Top);
    else
        txtTop->SetTextId(kEverybodyText);
    rewards.Show(EventShortTimePrize::Of(config),
                 [](RewardCell& cell, const Prize& prize) { cell.Show(prize); });
}

void RankUI::SetUserInfo(std::string_view username, float score) {
    frame->SetActive(false);
    txtNextRank->SetActive(false);
    txtCurrentScore->SetActive(false);
    txtUsername->SetText(username);
    txtUsername->SetColour(engine::Palette::Text);
    txtUserScore->SetText(score > 0 ? engine::Format("{0}", score) : "--");
}

void RankUI::SetCurrentRank(const UpdateScoreResponse& board, int nextRank) {
    const auto& game = *DSystem::instance();
    frame->SetActive(true);
    txtUsername->SetColour(engine::Palette::Gold);
    txtUserScore->SetText(engine::Format("{0}", board.score()));
    if (board.rank() <= kTopRanks) {
        const std::string name(engine::Trim(game.userData->playerName));
        return txtUsername->SetText(name.empty() ? "USER_" + game.GetUserId() : name);
    }
    // Such a row stands for many players, so the player's rank replaces the name.
    txtUsername->SetTextId(kOwnRankText, board.rank());
    // After the event, the player can't reach a better rank any more.
    txtNextRank->SetActive(EventShortTimeController::Instance->CurMyState !=
                           EventShortTimeController::MyState::CollectReward);
    // "Battles to rank 50: 3"
    txtNextRank->SetTextId(kNextRankText, std::max(board.nextscore() - board.score(), 0.0f), nextRank);
    txtCurrentScore->SetActive(true);
    txtCurrentScore->SetTextId(SharedText::kMissionNumber, board.score());  // the score is a battle's number
}

}  // namespace Orvale
