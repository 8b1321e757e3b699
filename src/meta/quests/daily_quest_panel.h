#pragma once

#include <string>
#include <tuple>

#include "engine/ui/widgets.h"
#include "meta/quests/daily_quest_ui.h"

namespace Orvale {

class NativeAdsDisplayObject;

// The quest screen's first tab: the rows, the big reward for all of them, and the quest pass that they feed.
// It draws itself anew in the frame after a quest has changed, so a claim never sorts the list under its
// feet.
class DailyQuestPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int MIN_TIME_RESET_SHORT_TIME_QUEST = 15;
    static inline engine::Ref<DailyQuestPanel> Instance;

    void Show(bool slidesIn = false);
    void RefreshTaskItem();
    void UpdateRemainTask();
    // In the event's space its currency takes the place of gold.
    static engine::Ref<engine::Picture> GoldPicture(const engine::Ref<engine::Picture>& gold);
    static std::string DoublingText();

    // What can be claimed comes first, then what is nearest to it.
    template <class Quest>
    static bool CompareDailyQuestData(const Quest& a, const Quest& b) {
        const auto order = [](const Quest& quest) {
            const int status = engine::Index(quest.status);
            const int percent = engine::ToInt(static_cast<float>(quest.curCounter) * 100 /
                                              static_cast<float>(quest.counterObjective));
            return std::tuple(status < 2 ? 1 - status : status, -percent, quest.difficulty, quest.questType);
        };
        return order(a) < order(b);
    }

    // ---- The quest pass: daily_quest_panel_pass.cpp
    void RefreshDailyPass();
    void OnClick_OpenQuestPass();
    void ShowExpEffect(const engine::Image& from);  // while the panel is seen

    bool showing = false;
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
    void UpdateResetQuestShortTimeEvent();
    void SetActiveQuestPass(bool isActive);
    void InitEffect();
    void HideEffect();
    static void HandleExpEffectCompleteOrKill(engine::SceneObject& icon) { icon.SetActive(false); }

    void OnButtonClaimAllClick();
    void OnButtonClaimAllX2Click();
    void OnButtonRefreshClick();
    static void ClaimAllX2();  // after a late ad the screen may be gone
    static void ClaimAll(bool doubled, const std::string& notice);

    int _Count = 8;  // rows at most
    engine::Ref<engine::Label> txtNotifyQuest, txtAllReward, txtClaimCount, txtBackTomorrow, txtProgress,
        _txtNewQuestShortTimeEventComing;
    engine::Ref<engine::Button> btnClaimAll, btnClaimAllX2, btnReclaim, btnRefresh;
    engine::Ref<engine::SceneObject> InProcess, go_NoServerTime;
    engine::Ref<engine::Image> imgProgress, icExp, icPass, _effectPrefab;
    engine::Ref<engine::Label> txt_QuestPass, txt_PassEXP_Value, txt_PassTier, txt_PassEndTime;
    engine::Ref<NativeAdsDisplayObject> _nativeAdsDisplay;

    std::vector<FlyingExperience> _poolEffect;  // taken in turn
    std::size_t nextEffect = 0;
    bool isStale = false;
};

}  // namespace Orvale
