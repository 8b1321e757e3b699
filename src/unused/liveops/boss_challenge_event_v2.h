#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "game/save/stored_value.h"

namespace engine {
class DateTime;
}

namespace Orvale {

// A rank of the boss challenge, and the skin or the parts of a gun that it pays.
class BossChallengeRewardItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void UpdateRewardSkin(int gunId, int skinIndex);
    void UpdateRewardGunPiece(int gunId, int number);

private:
    engine::Ref<engine::Image> Icon;
    engine::Ref<engine::Label> Number;
};

// The boss challenge's list of ranks. Nothing opens it or fills its list.
class BossChallengeEventV2 : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::PerRun<bool> isShowing;  // for the screens that lead into its battles
    static constexpr StoredInt KEY_VIEW_INFO_NOTIFY{{"viewInfoBossChallengeInfo", Space::Normal}};

    void ShowInfo();
    void HideInfo() { goInfo->SetActive(false); }
    void HideContent() { Object().SetActive(false); }

    // ---- The list, whose rows have one height
    static int HeightOfIndex(int row);  // to which it rolls, so that three rows above it show
    static std::vector<int> IndexesAt(int height, int rows);
    void RollToIndex(int row);

    static bool IsCachedMap(const std::string& bundle, const std::string& sceneName);  // else it says so
    std::optional<engine::DateTime> endOfEvent;

private:
    void OnEnable() override { goInfoNotify->SetActive(KEY_VIEW_INFO_NOTIFY.Get() == 0); }
    void OnFrame() override;

    engine::Ref<engine::SceneObject> goInfo, goInfoNotify;
    engine::Ref<engine::Label> lbEventTime;
    engine::Ref<engine::Box> rankGrid;
};

}  // namespace Orvale
