#pragma once

#include <functional>

#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "game/save/stored_value.h"

class UpdateScoreResponse;

namespace Orvale {

class RankUI;

// The event's leaderboard: the ten best players, and the rewards of all ranks. The panel asks the server for
// the current ranks each time when it opens.
class LeaderboardPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // 1 when the panel has asked the player for a name. The leaderboard shows the names of players, so the
    // panel asks players without a valid name, but only once.
    static constexpr StoredInt ShowChangeName{{"leaderboard_show_change_name", Space::Normal}};

    // Pays the reward for the player's rank. `onFailed` is called if the server can't tell the rank, and
    // `onCompleted` in all other cases, also if the rank has no reward. The caller makes sure that this
    // happens once in an event.
    static void ClaimReward(engine::Ref<engine::Component> asker, std::function<void()> onCompleted,
                            std::function<void()> onFailed);

private:
    void OnEnable() override;
    void AskForName() const;
    void ShowBoard(const UpdateScoreResponse& board);

    engine::Ref<engine::Label> txtNoInternet;
    engine::Ref<engine::Label> txtFirstMission;  // tells a player without a score to win a battle
    engine::Ref<engine::SceneObject> imgLoading;
    engine::Ref<engine::ScrollView> scrollRect;
    engine::ListOf<RankUI> rows;
};

}  // namespace Orvale
