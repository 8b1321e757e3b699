#include "liveops/short_time/rank/leaderboard_panel.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/liveops/config_event_short_time_rewards.h"
#include "engine/core/timer.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "liveops/short_time/event_short_time_prize.h"
#include "liveops/short_time/rank/event_score.h"
#include "liveops/short_time/rank/rank_ui.h"
#include "meta/profile/change_name_view.h"
#include "net/messages/updateScoreResponse.pb.h"
#include "ui/d_message_box.h"
#include "ui/dialogs/d_message_box_reward_list.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

DESCRIBE(LeaderboardPanel, txtNoInternet, txtFirstMission, imgLoading, scrollRect, rows)

namespace {

constexpr int kNoBoardText = 8004, kClaimFailedText = 102449, kRankRewardTitle = 102422,
              kRankRewardText = 102423;

// Whether the event is over, and the player can collect his rewards.
bool IsCollecting() {
    return EventShortTimeController::Instance->CurMyState == EventShortTimeController::MyState::CollectReward;
}

const ConfigESTLeaderboard& Ranks() { return *ConfigManager::instance()->ConfigESTLeaderboard.Get(); }

// The reward as DMessageBoxRewardList shows and pays it. `value` is the rarity of cards, or the id of a box.
// For money it repeats the amount.
GiftRewardData GiftOf(const Prize& prize) {
    using Kind = Prize::Kind;
    const auto type = prize.kind == Kind::Cash    ? GiftRewardType::GameMoney
                      : prize.kind == Kind::Gold  ? GiftRewardType::PayMoney
                      : prize.kind == Kind::Cards ? GiftRewardType::Card
                                                  : GiftRewardType::Box;
    return {type, prize.amount, prize.IsMoney() ? prize.amount : prize.id, /*gun=*/""};
}

// Whether a player has this place. 0 is the first place, here and in NameAt.
bool IsTaken(const UpdateScoreResponse& board, int place) {
    return place < board.topuserid_size() && !board.topuserid(place).empty() &&
           place < board.topscore_size() && board.topscore(place) > 0;
}

// Some players have no name, or one that consists of spaces.
std::string NameAt(const UpdateScoreResponse& board, int place) {
    const std::string name(place < board.topusername_size() ? engine::Trim(board.topusername(place)) : "");
    return name.empty() ? "USER_" + board.topuserid(place) : name;
}

}  // namespace

// ---- The board

void LeaderboardPanel::OnEnable() {
    AskForName();
    txtNoInternet->SetActive(false);
    txtFirstMission->SetActive(EventScore::Now() < 1 && !IsCollecting());
    imgLoading->SetActive(true);
    rows.Clear();
    if (!EventScore::HasBoard()) return;  // EventRankView doesn't show the panel then
    EventScore::Send(this, [this](const UpdateScoreResponse* board) {
        imgLoading->SetActive(false);
        txtNoInternet->SetActive(!board);
        txtNoInternet->SetTextId(kNoBoardText);
        if (board) ShowBoard(*board);
    });
}

void LeaderboardPanel::AskForName() const {
    if (ShowChangeName.Get() == 1 || IsCollecting() ||
        ChangeNameView::IsValidName(GameHub::instance()->userData->playerName))
        return;
    ShowChangeName.Set(1);
    // The popup opens in the next frame, when the screen with this panel is open.
    engine::Timer::AfterReal(
        0, [] { GUIManager::instance()->ShowView<Popup_ChangeNameView>(); }, this);
}

void LeaderboardPanel::ShowBoard(const UpdateScoreResponse& board) {
    // Only the rows of the first ten ranks show a name and a score. `Top` is the last rank of a row.
    const auto& ranks = Ranks().records;
    rows.Show(ranks, [&](RankUI& row, const auto& rank, int place) {
        const bool isTaken = rank->Top <= RankUI::kTopRanks && IsTaken(board, place);
        row.SetReward(*rank);
        row.SetUserInfo(isTaken ? NameAt(board, place) : "", isTaken ? board.topscore(place) : 0);
    });
    // Marks the row that contains the player's own rank, and scrolls to it.
    const auto* ownRow = Ranks().GetConfigAtRank(board.rank());  // null if the rank is below the last row
    const bool hasRank = ownRow && EventScore::Now() >= 1 && board.score() > 0 && board.rank() >= 1;
    if (!hasRank) return;
    const int place = static_cast<int>(std::ranges::find(ranks, ownRow) - ranks.begin());
    const int nextRank = ownRow->Top > RankUI::kTopRanks ? ranks[place - 1]->Top : 0;
    rows[place].SetCurrentRank(board, nextRank);
    engine::Canvas::LayoutNow();  // without this, the new rows have no positions to scroll to
    constexpr float kScrollSeconds = 0.4f;
    scrollRect->ScrollTo(*rows[place].Get<engine::Box>(), kScrollSeconds);
}

// ---- The reward for the player's rank

void LeaderboardPanel::ClaimReward(engine::Ref<engine::Component> asker, std::function<void()> onCompleted,
                                   std::function<void()> onFailed) {
    EventScore::Send(asker, [onCompleted, onFailed](const UpdateScoreResponse* board) {
        if (!board) {
            DMessageBox::Tell(kClaimFailedText);
            return onFailed();
        }
        const auto* rank = Ranks().GetConfigAtRank(board->rank());
        std::vector<GiftRewardData> gifts;
        if (rank && board->score() > 0 && board->rank() > 0)
            for (const Prize& prize : EventShortTimePrize::Of(*rank)) gifts.push_back(GiftOf(prize));
        if (gifts.empty()) return onCompleted();
        const auto list = DMessageBoxRewardList::instance();
        list->Show(engine::ToUpper(DUtil::ParseString(kRankRewardTitle, board->rank())),
                   DUtil::GetString(kRankRewardText), gifts,
                   // This runs in the same trade as the gifts, so the rank can't be paid twice.
                   [] { EventShortTimeController::CollectRewardLeaderboard.Set(1); });
        list->OnCompleteClaim = onCompleted;
    });
}

}  // namespace Orvale
