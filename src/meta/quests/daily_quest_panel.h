#pragma once

#include <string>
#include <tuple>

#include "engine/ui/widgets.h"
#include "meta/quests/daily_quest_ui.h"

namespace Orvale {

class NativeAdsDisplayObject;

// The first tab of the quest screen. It shows the daily quests, the big reward for finishing most of them,
// and the quest pass, for which they give experience. When a quest has changed, the panel only draws itself
// anew in the next frame. That sorts the list of quests, which must not happen in the middle of a claim.
class DailyQuestPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // After so many minutes the short-time event (the Outbreak) replaces its quests.
    static constexpr int MIN_TIME_RESET_SHORT_TIME_QUEST = 15;
    static inline engine::Ref<DailyQuestPanel> Instance;

    void Show(bool slidesIn = false);  // with `slidesIn` the rows come in from the right, one by one
    void RefreshTaskItem();            // sorts the quests, and draws the whole panel anew
    void UpdateRemainTask();           // shows how many finished quests are unclaimed
    // Returns `gold` in the normal game. The quests of the Outbreak pay coins or wheel tickets in place of
    // gold, so there this returns their picture.
    static engine::Ref<engine::Picture> GoldPicture(const engine::Ref<engine::Picture>& gold);
    static std::string DoublingText();  // the text on a button that doubles a reward

    // Sorts quests for display: first those that can be claimed, then the unfinished ones with the most
    // progress first, then the claimed ones.
    template <class Quest>
    static bool CompareDailyQuestData(const Quest& a, const Quest& b) {
        const auto order = [](const Quest& quest) {
            const int status = engine::Index(quest.status);
            const int percent = engine::ToInt(static_cast<float>(quest.curCounter) * 100 /
                                              static_cast<float>(quest.counterObjective));
            // NEW is 0 and DONE is 1, but finished quests come first.
            const int group = status < 2 ? 1 - status : status;
            return std::tuple(group, -percent, quest.difficulty, quest.questType);
        };
        return order(a) < order(b);
    }

    // ---- The quest pass ("daily pass" in the code): daily_quest_panel_pass.cpp
    void RefreshDailyPass();
    void OnClick_OpenQuestPass();
    // Lets icons of experience fly from `from` to the quest pass. Does nothing while the panel is hidden.
    void ShowExpEffect(const engine::Image& from);

    bool showing = false;  // whether the player sees the panel
    engine::ListOf<DailyQuestUI> listDailyQuestItem;
    engine::Ref<engine::ScrollView> TaskGrid;
    engine::Ref<engine::Image> icGold;
    engine::Ref<engine::SceneObject> groupQuestPass;

private:
    struct FlyingExperience {
        engine::Ref<engine::Image> image;
        engine::Tween flight;
    };

    void OnCreate() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnQuestChange() { isStale = true; }
    void ShowBigReward();
    void UpdateNativeAd();
    void UpdateResetQuestShortTimeEvent();   // replaces the quests of the Outbreak when it is time
    void SetActiveQuestPass(bool isActive);  // shows or hides everything about the quest pass
    void InitEffect();                       // creates the icons of experience that fly to the quest pass
    void HideEffect();
    static void HandleExpEffectCompleteOrKill(engine::SceneObject& icon) { icon.SetActive(false); }

    // "ClaimAll" claims only the big reward, and not the rewards of all quests.
    void OnButtonClaimAllClick();
    void OnButtonClaimAllX2Click();
    void OnButtonRefreshClick();
    // ClaimAllX2 and ClaimAll are static because an ad can report its reward after the screen has gone.
    // `notice` is what the player reads after the claim.
    static void ClaimAllX2();
    static void ClaimAll(bool doubled, const std::string& notice);

    int _Count = 8;  // the panel shows at most so many quests
    // `txtNotifyQuest` is the number of unclaimed quests, and `txtClaimCount` the amount of the big reward.
    engine::Ref<engine::Label> txtNotifyQuest, txtAllReward, txtClaimCount, txtBackTomorrow, txtProgress,
        _txtNewQuestShortTimeEventComing;
    // These buttons claim the big reward: once, twice at the same time, and a second time later on.
    engine::Ref<engine::Button> btnClaimAll, btnClaimAllX2, btnReclaim;
    engine::Ref<engine::Button> btnRefresh;  // a cheat: creates a new list
    engine::Ref<engine::SceneObject> InProcess, go_NoServerTime;
    engine::Ref<engine::Image> imgProgress, icExp, icPass, _effectPrefab;
    engine::Ref<engine::Label> txt_QuestPass, txt_PassEXP_Value, txt_PassTier, txt_PassEndTime;
    engine::Ref<NativeAdsDisplayObject> _nativeAdsDisplay;

    // The icons are used in turn, and `nextEffect` % their number is the next one.
    std::vector<FlyingExperience> _poolEffect;
    std::size_t nextEffect = 0;
    bool isStale = false;  // whether a quest has changed since the panel was drawn
};

}  // namespace Orvale
