#pragma once

#include <string_view>

#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"

class UpdateScoreResponse;

namespace Orvale {

class RewardCell;
struct ConfigESTLeaderboardRecord;

// A row of the event's leaderboard: a rank of the first ten, or all ranks up to a mark.
class RankUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int kTopRanks = 10;  // those with a row each

    void SetReward(const ConfigESTLeaderboardRecord& config);
    void SetUserInfo(std::string_view username, float score);
    // It is the player's own. `nextRank` is the mark above it; 0 among the first ten.
    void SetCurrentRank(const UpdateScoreResponse& board, int nextRank);

private:
    engine::Ref<engine::SceneObject> frame;
    engine::Ref<engine::Label> txtTop, txtUsername, txtUserScore;
    engine::Ref<engine::Label> txtNextRank, txtCurrentScore;  // of the player's row beyond the first ten
    engine::ListOf<RewardCell> rewards;
};

}  // namespace Orvale
