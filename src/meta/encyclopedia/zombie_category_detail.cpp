#include "meta/encyclopedia/zombie_category_detail.h"

#include "config/config_manager.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/enemies/config_zombie_category.h"
#include "config/tables/gear/config_equipment.h"
#include "effects/sound_manager.h"
#include "engine/ui/palette.h"
#include "game/helpers/game_text.h"
#include "meta/encyclopedia/zombie_category_controller.h"
#include "meta/encyclopedia/zombie_portrait.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "ui/gui_manager.h"
#include "ui/reward_received_manager.h"
#include "ui/screens/wrappers/top_bars.h"
#include "ui/top_persistent_hud.h"

namespace Orvale {

namespace Palette = engine::Palette;

DESCRIBE(ZombieCategoryDetail, groupStatsZombieNormal, groupStatsZombieBoss, bgDescBoss, waitingSign, imgZB,
         txtZombieName, txtDesc, txtStat1, txtStat2, txtStat3, txtStat1Value, txtStat2Value, txtStat3Value,
         txtBossStat, btnClaim, redNoti, OnButtonClaimReward)

namespace {

constexpr int kWinInEventText = 104061, kWinMissionText = 104052, kUnknownSkillText = 28704;
constexpr int kToughnessText = 8047, kEntrySpeedText = 8043;
constexpr const char* kUnknown = "???";
// Enemies are rated by their damage per second. Some of them have a first attack that does far more damage
// than all later ones. Their rating counts only this attack, as if they repeated it after so many seconds.
constexpr float kSecondsPerHeavyBlow = 3;

}  // namespace

void ZombieCategoryDetail::ShowDetailZombie(ZombieCategoryCell& chosen) {
    cell = chosen;
    const ConfigZombieCategoryRecord& entry = *chosen.unlockDataRecord;
    const bool isUnlocked = ZombieCategoryController::Instance->IsUnlock(entry);
    const bool isBoss = entry.BossSkill > 0;  // only bosses have a text about their skill
    const int howToUnlockText = entry.InEvent ? kWinInEventText : kWinMissionText;
    Object().SetActive(true);
    hasPicture = ZombiePortrait::Show(*imgZB, *chosen.zbRecord);
    imgZB->SetColour(isUnlocked ? engine::Colour::White() : ZombieCategoryCell::kSilhouette);
    txtZombieName->SetText(isUnlocked ? ZombiePortrait::NameOf(*chosen.zbRecord) : kUnknown);
    txtDesc->SetTextId(isUnlocked ? entry.Description : howToUnlockText, entry.BattleUnlock);
    txtDesc->SetColour(isUnlocked ? Palette::QuietText : Palette::Ember);
    btnClaim->SetActive(isUnlocked);
    ShowClaimButton();
    groupStatsZombieNormal->SetActive(!isBoss);
    groupStatsZombieBoss->SetActive(isBoss);
    bgDescBoss->SetActive(isBoss);
    if (isBoss)
        ShowDetailZombieBoss(isUnlocked);
    else
        ShowDetailZombieNormal(isUnlocked);
}

void ZombieCategoryDetail::OnFrame() {
    // The picture can only be shown when its bundles are downloaded.
    if (!hasPicture) hasPicture = cell && ZombiePortrait::Show(*imgZB, *cell->zbRecord);
    waitingSign->SetActive(!hasPicture);
}

void ZombieCategoryDetail::ShowDetailZombieBoss(bool isUnlocked) {
    txtBossStat->SetTextId(isUnlocked ? cell->unlockDataRecord->BossSkill : kUnknownSkillText);
}

void ZombieCategoryDetail::ShowDetailZombieNormal(bool isUnlocked) {
    const ZombieRecord& zombie = *cell->zbRecord;
    float damage = zombie.damage;
    float milliseconds = static_cast<float>(zombie.attackSpeed);  // between two attacks
    float speed = zombie.zombieSpeed;
    // Some enemies carry gear, which changes these values.
    for (const int id : zombie.EquipmentIDs) {
        const EquipmentItemNew& gear =
            *ConfigManager::instance()->configEquipmentNew()->GetEquipmentItemNew(id);
        damage += static_cast<float>(gear.Damage);
        milliseconds += gear.AttackSpeed;
        speed += gear.MoveSpeed;
    }
    // Shows a word instead of the number, for example "fast".
    const auto rate = [&](engine::Label& label, ZombieCategoryStats stat, float value) {
        const auto rating = ConfigManager::instance()->configZombieCategoryStats()->GetStatValue(stat, value);
        label.SetText(isUnlocked ? rating.value_or("") : kUnknown);
    };
    txtStat1->SetTextId(kToughnessText);
    txtStat2->SetTextId(SharedText::kDamage);
    txtStat3->SetTextId(kEntrySpeedText);
    rate(*txtStat1Value, ZombieCategoryStats::Toughness, zombie.totalHP);
    const float damagePerSecond =
        zombie.StrikesHardOnce() ? zombie.firstdamage / kSecondsPerHeavyBlow : damage / milliseconds * 1000;
    rate(*txtStat2Value, ZombieCategoryStats::Damage, damagePerSecond);
    rate(*txtStat3Value, ZombieCategoryStats::Speed, speed);
}

void ZombieCategoryDetail::ShowClaimButton() {
    const bool canClaim = ZombieCategoryController::Instance->CanClaim(*cell->unlockDataRecord);
    btnClaim->SetInteractable(canClaim);
    btnClaim->SetIcon(canClaim ? engine::Assets::Load<engine::Picture>("Icons/Gold") : nullptr);
    if (canClaim)
        btnClaim->SetText("{0} +{1}", DUtil::GetString(SharedText::kClaim),
                          cell->unlockDataRecord->rewardGold);
    else
        btnClaim->SetTextId(SharedText::kClaimed);
    redNoti->SetNotiContext<ClaimNotifier>();  // the dot shows while the button can be pressed
    redNoti->SetDotStatus();
}

void ZombieCategoryDetail::OnButtonClaimReward() {
    constexpr float kBarSeconds = 2.5f;  // the top bar appears for so long, and the gold flies into it
    const ConfigZombieCategoryRecord& entry = *cell->unlockDataRecord;
    if (!ZombieCategoryController::Instance->Claim(entry)) return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Claim_Quest);
    GUIManager::instance()->SetActivePersistent(Top_HUDView::DescribedType(), true);
    if (const auto& bar = TopPersistentHUD::Instance()) bar->SetActiveDelay(kBarSeconds, /*isActive=*/false);
    // With `pending`, the gold flies at the next opportunity, without a call of ShowReward.
    RewardReceivedManager::instance()->AddGold(entry.rewardGold, btnClaim->Position(), /*pending=*/true);
    ShowClaimButton();
    cell->redNoti->SetDotStatus();
}

}  // namespace Orvale
