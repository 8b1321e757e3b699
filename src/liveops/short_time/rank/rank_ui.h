#pragma once

#include <string_view>

#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"

class UpdateScoreResponse;

namespace Orvale {

class RewardCell;
struct ConfigESTLeaderboardRecord;

// A row of the event's leaderboard. Each of the first ten ranks has a row of its own. Every other row stands
// for several ranks with the same rewards, for example those from 11 to 50, and is named after the last of
// them.
class RankUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int kTopRanks = 10;  // ranks with a row of their own

    void SetReward(const ConfigESTLeaderboardRecord& config);
    void SetUserInfo(std::string_view username, float score);  // a score of 0 shows as "--"
    // Marks the row that contains the player's own rank. `nextRank` is the last rank of the row above, which
    // he can reach next. It is 0 for the first ten ranks, which don't show it.
    void SetCurrentRank(const UpdateScoreResponse& board, int nextRank);

private:
    engine::Ref<engine::SceneObject> frame;  // marks the player's own row
    engine::Ref<engine::Label> txtTop, txtUsername, txtUserScore;
    // Only the player's own row shows these, and only if he is not among the first ten.
    engine::Ref<engine::Label> txtNextRank, txtCurrentScore;
    engine::ListOf<RewardCell> rewards;
};

}  // namespace Orvale
