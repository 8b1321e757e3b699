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

// Which skin or gloves a cell shows.
class EventSkinInfo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    int GunID = 0, SkinIndex = 0;
};
class EventGloveInfo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    int handId = 0;
};

// A rank of the boss challenge, and the skin, gloves or parts of a gun that it pays.
class BossChallengeRewardItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void UpdateRewardSkin(int gunId, int skinIndex);
    void UpdateRewardGlove(int handSkinId);
    void UpdateRewardGunPiece(int gunId, int number);
    void ActiveGlovesWaiting(bool shown) { goGlovesWaiting->SetActive(shown); }
    void ActiveGlovesDownloadWarning(bool shown) { lbGlovesDownloadWarning->SetActive(shown); }

private:
    bool ShowGloves(const std::string& picture);  // if they have arrived

    engine::Ref<engine::Image> Icon;
    engine::Ref<engine::Label> Number, lbGlovesDownloadWarning;
    engine::Ref<engine::SceneObject> goGlovesWaiting;
    engine::Ref<EventSkinInfo> SkinInfo;
    engine::Ref<EventGloveInfo> GloveInfo;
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
    void OnContentEnable();  // puts the item beside its number

    // ---- The list, whose rows have one height
    static int HeightOfIndex(int row);  // to which it rolls, so that three rows above it show
    static std::vector<int> IndexesAt(int height, int rows);
    void RollToIndex(int row);

    static bool IsCachedMap(const std::string& bundle, const std::string& sceneName);  // else it says so
    static void LoadMapCDN(const std::string& sceneName);
    std::optional<engine::DateTime> endOfEvent;

private:
    void OnEnable() override { goInfoNotify->SetActive(KEY_VIEW_INFO_NOTIFY.Get() == 0); }
    void OnFrame() override;
    engine::Routine<> AlignItem();

    engine::Ref<engine::SceneObject> goInfo, goInfoNotify, goEventItemAlign;
    engine::Ref<engine::Label> lbEventTime, lbEventItem;
    bool initRankReward = true;  // without it the time and the item stay as they are
    engine::Ref<engine::Box> rankGrid;
};

}  // namespace Orvale
