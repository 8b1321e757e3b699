// The retired tab of main quests: its rows, its bar of skulls, and the strip with the rewards of the next
// level. The template of the screen has none of these widgets any more, so most functions find nothing to
// change.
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

// The numbers of groups of tweens (MyTween::tweenGroup) that start together.
constexpr std::array kIntroTweens{0, 1, 12};
constexpr int kLeaveTweens = 2, kStripTween = 100, kSkullBarTweens = 101;
constexpr float kCardWidth = 300;  // canvas units

// How many things the player gets when he reaches the level.
int CountRewardsOfLevel(int level) {
    ConfigManager& tables = *ConfigManager::instance();
    const ConfigWeapon& guns = *tables.configItem();
    int gun = 0;  // the id of the gun that the level unlocks
    // GetNextNameGunpicGunUnlock takes the level before the one that unlocks the gun. IsItemUnlockWithCash
    // is true if the player's level is already high enough for the gun.
    const bool unlocksGun = !guns.GetNextNameGunpicGunUnlock(level - 1, gun).empty() &&
                            !DSystem::instance()->IsItemUnlockWithCash(guns.GetConfigByID(gun));
    int rewards = 0;
    if (unlocksGun) ++rewards;
    if (level == DataPlayerDefault::Default_LevelGetArmor) ++rewards;
    const LevelUpConfig* gifts = tables.configLevelUp()->GetConfigByLevel(level);
    if (!gifts) return rewards;
    if (!gifts->iconName.empty() && gifts->boostNum != 0) ++rewards;
    if (gifts->payMoney != 0) ++rewards;   // gold
    if (gifts->gameMoney != 0) ++rewards;  // cash
    return rewards;
}

// The tween that moves the strip of rewards; null if the screen has no strip.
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
    ControlMapHelper::RankMoveAllIn();  // without effect, like RankMoveAllOut below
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
        strip->From = {};
        strip->To = {};
        strip->ResetToBeginning();
    }
    ShowUnlockArmor();
}

void QuestInfoView::ShowUnlockArmor() {
    if (indexRewardControl < 2) return;  // a single card needs no movement
    ++tempPosShowIndex;
    const auto strip = UnlockStripOf(Object());
    if (!strip) return;
    strip->From = strip->To;
    const int card = tempPosShowIndex % indexRewardControl;
    strip->To = {-kCardWidth * static_cast<float>(card), 0};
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

// An empty slider would still show the round end of its bar. Up to a hundred-thousandth counts as empty.
void QuestInfoView::AutoHideSlider(engine::Slider& slider) {
    slider.SetAlpha(engine::ToInt(slider.Value() * 100'000) != 0 ? 1 : 0);
}

}  // namespace Orvale
