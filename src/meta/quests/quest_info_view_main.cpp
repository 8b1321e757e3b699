// The retired tab of main quests: its rows, its skull bar and the strip of the next level's rewards.
#include "meta/quests/quest_info_view.h"

#include <array>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/progress/config_level_up.h"
#include "config/tables/progress/config_quest.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "meta/quests/quest_manager.h"
#include "ui/parts/my_tween.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

namespace {

constexpr std::array kIntroTweens{0, 1, 12};
constexpr int kLeaveTweens = 2, kStripTween = 100, kSkullBarTweens = 101;
constexpr float kWidthOfUnlockCard = 300;

int CountRewardsOfLevel(int level) {
    ConfigManager& tables = *ConfigManager::instance();
    const ConfigWeapon& guns = *tables.configItem();
    int gun = 0;
    const bool hasGun = !guns.GetNextNameGunpicGunUnlock(level - 1, gun).empty() &&
                        !DSystem::instance()->IsItemUnlockWithCash(guns.GetConfigByID(gun));
    const int unlocks = hasGun + (level == DataPlayerDefault::Default_LevelGetArmor);
    const LevelUpConfig* gifts = tables.configLevelUp()->GetConfigByLevel(level);
    if (!gifts) return unlocks;
    return unlocks + (!gifts->iconName.empty() && gifts->boostNum != 0) + (gifts->payMoney != 0) +
           (gifts->gameMoney != 0);
}

engine::Ref<MyTweenAnchoredPosition> UnlockStripOf(const engine::SceneObject& screen) {
    const auto tweens = MyTween::OfGroup<MyTweenAnchoredPosition>(screen, kStripTween);
    return tweens.empty() ? nullptr : tweens.front();
}

}  // namespace

int QuestInfoView::NumberOfQuestComplete() { return DSystem::instance()->questManager->CounterQuestDone(); }

bool QuestInfoView::_LoadItem() {
    return ConfigManager::instance()->configQuestMission()->GetMissionRecord(
        DSystem::instance()->levelQuestMission());
}

void QuestInfoView::MoveAllIn() {
    for (const int group : kIntroTweens) MyTween::RestartGroup(Object(), group);
    ControlMapHelper::RankMoveAllIn();
}

void QuestInfoView::MoveAllOut() {
    MyTween::RestartGroup(Object(), kLeaveTweens);
    ControlMapHelper::RankMoveAllOut();
}

void QuestInfoView::RefreshInfo(int level) {
    curLevelShow = level;
    CurrSkullChange();
    indexRewardControl = CountRewardsOfLevel(level + 1);
    if (const auto strip = UnlockStripOf(Object())) {
        strip->From = strip->To = {};
        strip->ResetToBeginning();
    }
    ShowUnlockArmor();
}

void QuestInfoView::ShowUnlockArmor() {
    if (indexRewardControl < 2) return;
    ++tempPosShowIndex;
    const auto strip = UnlockStripOf(Object());
    if (!strip) return;
    strip->From = strip->To;
    strip->To = {-kWidthOfUnlockCard * static_cast<float>(tempPosShowIndex % indexRewardControl), 0};
    strip->ResetToBeginning();
}

void QuestInfoView::CurrSkullChange() {
    if (curLevelShow != DSystem::instance()->level() || !_LoadItem()) return;
    for (const auto& tween : MyTween::OfGroup<MyTweenScale>(Object(), kSkullBarTweens)) {
        if (progressBarDur == 0) progressBarDur = tween->Duration;
        tween->Duration = progressBarDur * DSystem::factorAnimationTutorialSpeed();
        tween->ResetToBeginning();
    }
}

// An empty slider would still show the round end of its bar.
void QuestInfoView::AutoHideSlider(engine::Slider& slider) {
    slider.SetAlpha(engine::ToInt(slider.Value() * 100'000) != 0 ? 1 : 0);
}

}  // namespace Orvale
