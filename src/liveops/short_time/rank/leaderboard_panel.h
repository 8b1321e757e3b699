#pragma once

#include <functional>

#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "game/save/stored_value.h"

class UpdateScoreResponse;

namespace Orvale {

class RankUI;

// Who has come furthest in the event, and what each rank gets. It asks anew whenever it shows.
class LeaderboardPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Once in a life: names appear here, so a player without one is asked for his.
    static constexpr StoredInt ShowChangeName{{"leaderboard_show_change_name", Space::Normal}};

    // Pays the player's rank, once in an event. One of the two is called.
    static void ClaimReward(engine::Ref<engine::Component> asker, std::function<void()> onCompleted,
                            std::function<void()> onFailed);

private:
    void OnEnable() override;
    void AskForName() const;  // once
    void ShowBoard(const UpdateScoreResponse& board);

    engine::Ref<engine::Label> txtNoInternet, txtFirstMission;
    engine::Ref<engine::SceneObject> imgLoading;
    engine::Ref<engine::ScrollView> scrollRect;
    engine::ListOf<RankUI> rows;
};

}  // namespace Orvale
