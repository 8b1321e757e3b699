#pragma once

#include <string>

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "game/records/daily_quest_data.h"
#include "meta/quests/daily_quest_manager.h"

namespace Orvale {

class NotificationDot;

// One row of the day's quests.
class DailyQuestUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::PerRun<bool> ReclaimAds;  // the next doubling needs no ad

    void Show(DailyQuestData& quest);  // lowers its gold to what the table says now
    void Show(NewQuestData& quest);    // of the older pass; it must outlive the row
    void ShowInfoQuestPass();
    void HideInfoQuestPass() { go_PassEXP->SetActive(false); }
    void PlayAppearAnim(float delay);

    engine::Ref<engine::Button> btnClaim, btnClaimX2, btnGo;

private:
    void OnCreate() override;
    void ShowBackground(bool isOfPass);
    void ShowRewards(int gold, int cash);
    void ShowProgress(const std::string& description, int counter, int objective);
    void ShowStatus(DailyQuestStatus status, DailyQuestType type);
    void SetToUnclaim();
    void SetToClaimed();
    void SetToClaimedX2() { imgTick->SetActive(true); }
    DailyQuestData* Quest() const;

    void OnButtonClaimRewardClick();
    void OnButtonClaimDoubleRewardClick();
    void OnButtonGoClick();

    // The row is only where the gold flies from: after an ad it may show another quest, or be gone.
    using Row = engine::Ref<DailyQuestUI>;
    static void ClaimReward(DailyQuestManager::Key key, const Row& row);
    static void ClaimRewardDouble(DailyQuestManager::Key key, const Row& row);
    static void ClaimUpTo(DailyQuestStatus status, DailyQuestManager::Key key, const Row& row);

    engine::Ref<engine::Box> content;
    engine::Ref<engine::SceneObject> imgBGNormal, imgBGHighlight, imgDoneRim, groupReward, groupProcess,
        imgTick, go_PassEXP;
    engine::Ref<engine::Image> reward01Icon, reward02Icon, imgProgress, icExp;
    engine::Ref<engine::Label> txtDesc, txt_Reward, txtReward01Number, txtReward02Number, txt_PassEXP;
    engine::Ref<engine::Picture> sprGold, sprMoney;
    engine::Ref<NotificationDot> notiDot;

    DailyQuestManager::Key data;
    NewQuestData* data_battlepass = nullptr;
};

}  // namespace Orvale
