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

bool IsCollecting() {
    return EventShortTimeController::Instance->CurMyState == EventShortTimeController::MyState::CollectReward;
}

const ConfigESTLeaderboard& Ranks() { return *ConfigManager::instance()->ConfigESTLeaderboard.Get(); }

GiftRewardData GiftOf(const Prize& prize) {
    using Kind = Prize::Kind;
    const auto type = prize.kind == Kind::Cash    ? GiftRewardType::GameMoney
                      : prize.kind == Kind::Gold  ? GiftRewardType::PayMoney
                      : prize.kind == Kind::Cards ? GiftRewardType::Card
                                                  : GiftRewardType::Box;
    const bool isMoney = prize.kind == Kind::Cash || prize.kind == Kind::Gold;
    return {type, prize.amount, isMoney ? prize.amount : prize.id, ""};
}

// Others may have an empty name, or one of spaces.
std::string NameAt(const UpdateScoreResponse& board, int place) {
    const std::string name(place < board.topusername_size() ? engine::Trim(board.topusername(place)) : "");
    return name.empty() ? "USER_" + board.topuserid(place) : name;
}

}  // namespace

// ---- The board

void LeaderboardPanel::OnEnable() {
    OfferName();
    txtNoInternet->SetActive(false);
    txtFirstMission->SetActive(EventScore::Now() < 1 && !IsCollecting());
    imgLoading->SetActive(true);
    rows.Clear();
    if (!EventScore::HasBoard()) return;
    EventScore::Send(this, [this](const UpdateScoreResponse* board) {
        imgLoading->SetActive(false);
        txtNoInternet->SetActive(!board);
        txtNoInternet->SetTextId(kNoBoardText);
        if (board) ShowBoard(*board);
    });
}

void LeaderboardPanel::OfferName() const {
    if (ShowChangeName.Get() == 1 || IsCollecting() ||
        ChangeNameView::IsValidName(GameHub::instance()->userData->playerName))
        return;
    ShowChangeName.Set(1);
    engine::Timer::AfterReal(
        0, [] { GUIManager::instance()->ShowView<Popup_ChangeNameView>(); }, this);
}

void LeaderboardPanel::ShowBoard(const UpdateScoreResponse& board) {
    const auto& ranks = Ranks().records;
    rows.Show(ranks, [&](RankUI& row, const auto& rank, int place) {
        const bool isTaken = rank->Top <= 10 && place < board.topuserid_size() &&
                             !board.topuserid(place).empty() && place < board.topscore_size() &&
                             board.topscore(place) > 0;
        row.SetReward(*rank);
        row.SetUserInfo(isTaken ? NameAt(board, place) : "", isTaken ? board.topscore(place) : 0);
    });
    const auto* own = Ranks().GetConfigAtRank(board.rank());
    if (!own || EventScore::Now() < 1 || board.score() <= 0 || board.rank() < 1) return;
    const int place = static_cast<int>(std::ranges::find(ranks, own) - ranks.begin());
    rows[place].SetCurrentRank(board, own->Top > 10 ? ranks[place - 1]->Top : 0);
    engine::Canvas::LayoutNow();
    scrollRect->ScrollTo(*rows[place].Get<engine::Box>(), 0.4f);
}

// ---- Its reward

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
                   [] { EventShortTimeController::CollectRewardLeaderboard.Set(1); });
        list->OnCompleteClaim = onCompleted;
    });
}

}  // namespace Orvale
