#pragma once

#include <optional>

#include "engine/ui/widgets.h"
#include "game/records/daily_quest_data.h"
#include "meta/quests/daily_quest_manager.h"

namespace Orvale {

class NotificationDot;

// One row of the day's quests.
class DailyQuestUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(DailyQuestData& quest);  // lowers its gold to what the table says now
    void Show(NewQuestData& quest);    // of the older pass; it must outlive the row
    void ShowInfoQuestPass();
    void HideInfoQuestPass() { go_PassEXP->SetActive(false); }
    void PlayAppearAnim(float delay);

    engine::Ref<engine::Button> btnClaim, btnClaimX2, btnGo;

private:
    void OnCreate() override;
    void ShowProgress(std::string description, int counter, int objective, DailyQuestStatus status);
    void ShowRewards(int gold, int cash);
    DailyQuestData* Quest() const;

    void OnButtonClaimRewardClick();
    void OnButtonClaimDoubleRewardClick();
    void OnButtonGoClick();
    static void ClaimReward(DailyQuestManager::Key key, DailyQuestStatus upTo,
                            const engine::Ref<DailyQuestUI>& row);

    engine::Ref<engine::Box> content;
    engine::Ref<engine::SceneObject> imgBGHighlight, groupReward, groupProcess, reward02, imgTick, go_PassEXP;
    engine::Ref<engine::Image> reward01Icon, imgProgress, icExp;
    engine::Ref<engine::Label> txtDesc, txt_Reward, txtReward01Number, txtReward02Number, txt_PassEXP;
    engine::Ref<NotificationDot> notiDot;

    DailyQuestManager::Key data;
    NewQuestData* data_battlepass = nullptr;
};

}  // namespace Orvale
