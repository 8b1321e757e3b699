#pragma once

#include <string>

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "game/records/daily_quest_data.h"
#include "meta/quests/daily_quest_manager.h"

namespace Orvale {

class NotificationDot;

// A row of the quest screen. It shows a daily quest, or a quest of the older daily pass, whose screen is in
// src/unused.
class DailyQuestUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::PerRun<bool>
        ReclaimAds;  // whether the next doubling needs no ad; only tests set this

    // An old save may promise more gold for a quest than ConfigDailyQuest pays now. Then this function also
    // lowers the quest's `rewardGold`.
    void Show(DailyQuestData& quest);
    // For a quest of the older pass. The row keeps a pointer, so `quest` must outlive the row.
    void Show(NewQuestData& quest);
    void ShowInfoQuestPass();  // the experience that the quest gives for the quest pass
    void HideInfoQuestPass() { go_PassEXP->SetActive(false); }
    void PlayAppearAnim(float delay);  // slides in from the right after `delay` seconds

    engine::Ref<engine::Button> btnClaim, btnClaimX2, btnGo;

private:
    void OnCreate() override;
    void ShowBackground(bool isOfPass);
    void ShowRewards(int gold, int cash);
    void ShowProgress(const std::string& description, int counter, int objective);
    void ShowStatus(DailyQuestStatus status, DailyQuestType type);
    // How a row looks when its quest is finished, when the reward was claimed, and when it was claimed twice.
    void SetToUnclaim();
    void SetToClaimed();
    void SetToClaimedX2() { imgTick->SetActive(true); }
    // The daily quest. Null for a quest of the older pass, and after a new list of quests has replaced the
    // one that the row shows.
    DailyQuestData* Quest() const;

    void OnButtonClaimRewardClick();
    void OnButtonClaimDoubleRewardClick();
    void OnButtonGoClick();

    // These functions are static, because after an ad the row may show another quest, or be gone. The key
    // says which quest is claimed, and `row` is only the place from which the gold flies.
    using Row = engine::Ref<DailyQuestUI>;
    static void ClaimReward(DailyQuestManager::Key key, const Row& row);
    static void ClaimRewardDouble(DailyQuestManager::Key key, const Row& row);
    static void ClaimUpTo(DailyQuestStatus status, DailyQuestManager::Key key, const Row& row);

    engine::Ref<engine::Box> content;
    // `groupProcess` contains the progress bar, and `go_PassEXP` the experience for the quest pass.
    engine::Ref<engine::SceneObject> imgBGNormal, imgBGHighlight, imgDoneRim, groupReward, groupProcess,
        imgTick, go_PassEXP;
    engine::Ref<engine::Image> reward01Icon, reward02Icon, imgProgress, icExp;
    engine::Ref<engine::Label> txtDesc, txt_Reward, txtReward01Number, txtReward02Number, txt_PassEXP;
    engine::Ref<engine::Picture> sprGold, sprMoney;
    engine::Ref<NotificationDot> notiDot;

    // What the row shows: the quest `data_battlepass` of the older pass, or the daily quest with the key
    // `data` if `data_battlepass` is null.
    DailyQuestManager::Key data;
    NewQuestData* data_battlepass = nullptr;
};

}  // namespace Orvale
