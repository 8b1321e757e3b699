#include "meta/encyclopedia/zombie_category_cell.h"

#include "config/config_manager.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/enemies/config_zombie_category.h"
#include "config/tables/gear/config_equipment.h"
#include "effects/sound_manager.h"
#include "engine/ui/palette.h"
#include "game/helpers/game_text.h"
#include "meta/encyclopedia/zombie_category_controller.h"
#include "meta/encyclopedia/zombie_category_view.h"
#include "meta/encyclopedia/zombie_portrait.h"
#include "ui/gui_manager.h"
#include "ui/reward_received_manager.h"
#include "ui/screens/wrappers/top_bars.h"
#include "ui/top_persistent_hud.h"

namespace Orvale {

namespace Palette = engine::Palette;

DESCRIBE(ZombieCategoryCell, imgFrame, imgFrame2, imgSelected, imgZB, txtDesc, questionMark, redNoti,
         OnButtonZombie)
DESCRIBE(ZombieCategoryDetail, groupStatsZombieNormal, groupStatsZombieBoss, imgZB, txtZombieName, txtDesc,
         txtStat1Value, txtStat2Value, txtStat3Value, txtBossStat, btnClaim, redNoti, OnButtonClaimReward)

namespace {

constexpr int kEntryEventText = 101144, kEntryMissionText = 101681, kWinInEventText = 104061,
              kWinMissionText = 104052;
constexpr int kUnknownSkillText = 28704, kEntryClaimText = 101860, kEntryClaimedText = 101865;
constexpr float kUnitsOfTable = 1.25f;  // the canvas's for one of ImageRectTransform
constexpr engine::Colour kSilhouette{0.0555f, 0.0555f, 0.0555f, 1};
constexpr const char* kUnknown = "???";

ZombieCategoryController& Encyclopedia() { return *ZombieCategoryController::Instance; }

}  // namespace

bool UnlockZombieNotifier::IsHaveNoti() {
    if (entry) return Encyclopedia().CanClaim(*entry);
    return ConfigManager::instance()->configZombieCategory()->FindFirst(
        [](const auto& any) { return Encyclopedia().CanClaim(any); });
}

// ---- The cell

void ZombieCategoryCell::Init(const ZombieRecord& zombie, const ConfigZombieCategoryRecord& entry) {
    zbRecord = &zombie;
    unlockDataRecord = &entry;
    Unselect();
    hasPicture = ZombiePortrait::Show(*imgZB, zombie);
    const auto [x, y, width, height] = entry.ImageRectTransform;
    imgZB->Box().SetOffset(engine::Vec2{x, y} * kUnitsOfTable);
    imgZB->Box().SetSize(engine::Vec2{width, height} * kUnitsOfTable);
    imgFrame2->SetActive(entry.BossSkill > 0);
    redNoti->SetNotiContext<UnlockZombieNotifier>().entry = &entry;
    Encyclopedia().IsUnlock(entry) ? UnlockZombie() : LockZombie();
}

void ZombieCategoryCell::UnlockZombie() {
    imgFrame->SetColour(unlockDataRecord->BossSkill > 0 ? Palette::Boss : Palette::Common);
    txtDesc->SetText(ZombiePortrait::NameOf(*zbRecord));
    txtDesc->SetColour(Palette::Text);
    imgZB->SetColour(engine::Colour::White());
    questionMark->SetActive(false);
    redNoti->SetDotStatus();
}

void ZombieCategoryCell::LockZombie() {
    imgFrame->SetColour(Palette::Plain);
    if (unlockDataRecord->InEvent)
        txtDesc->SetTextId(kEntryEventText);
    else
        txtDesc->SetText("{0} {1}", DUtil::GetString(kEntryMissionText), unlockDataRecord->BattleUnlock);
    txtDesc->SetColour(Palette::Ember);
    imgZB->SetColour(kSilhouette);
    questionMark->SetActive(true);
}

void ZombieCategoryCell::OnFrame() {
    if (!hasPicture) hasPicture = zbRecord && ZombiePortrait::Show(*imgZB, *zbRecord);
    questionMark->SetEnabled(hasPicture);
}

void ZombieCategoryCell::Select() { fade = imgSelected->FadeTo(1, 0.3f); }

void ZombieCategoryCell::Unselect() {
    fade.Kill();
    imgSelected->SetAlpha(0);
}

void ZombieCategoryCell::OnButtonZombie() {
    SoundManager::instance()->PlayAudio2D(EffectID::TechClick);
    Object().GetAbove<ZombieCategoryView>()->ShowDetailZombie(*this);
}

// ---- The detail

void ZombieCategoryDetail::ShowDetailZombie(ZombieCategoryCell& chosen) {
    cell = chosen;
    const ConfigZombieCategoryRecord& entry = *chosen.unlockDataRecord;
    const bool isUnlocked = Encyclopedia().IsUnlock(entry), isBoss = entry.BossSkill > 0;
    Object().SetActive(true);
    hasPicture = ZombiePortrait::Show(*imgZB, *chosen.zbRecord);
    imgZB->SetColour(isUnlocked ? engine::Colour::White() : kSilhouette);
    txtZombieName->SetText(isUnlocked ? ZombiePortrait::NameOf(*chosen.zbRecord) : kUnknown);
    txtDesc->SetTextId(isUnlocked      ? entry.Description
                       : entry.InEvent ? kWinInEventText
                                       : kWinMissionText,
                       entry.BattleUnlock);
    txtDesc->SetColour(isUnlocked ? Palette::QuietText : Palette::Ember);
    btnClaim->SetActive(isUnlocked);
    ShowClaimButton();
    groupStatsZombieNormal->SetActive(!isBoss);
    groupStatsZombieBoss->SetActive(isBoss);
    isBoss ? ShowDetailZombieBoss(isUnlocked) : ShowDetailZombieNormal(isUnlocked);
}

void ZombieCategoryDetail::OnFrame() {
    if (!hasPicture) hasPicture = cell && ZombiePortrait::Show(*imgZB, *cell->zbRecord);
}

void ZombieCategoryDetail::ShowDetailZombieBoss(bool isUnlocked) {
    txtBossStat->SetTextId(isUnlocked ? cell->unlockDataRecord->BossSkill : kUnknownSkillText);
}

void ZombieCategoryDetail::ShowDetailZombieNormal(bool isUnlocked) {
    const ZombieRecord& zombie = *cell->zbRecord;
    float damage = zombie.damage, milliseconds = static_cast<float>(zombie.attackSpeed),
          speed = zombie.zombieSpeed;
    for (const int id : zombie.EquipmentIDs) {
        const EquipmentItemNew& gear =
            *ConfigManager::instance()->configEquipmentNew()->GetEquipmentItemNew(id);
        damage += static_cast<float>(gear.Damage);
        milliseconds += gear.AttackSpeed;
        speed += gear.MoveSpeed;
    }
    const auto rate = [&](engine::Label& label, ZombieCategoryStats stat, float value) {
        const auto rating = ConfigManager::instance()->configZombieCategoryStats()->GetStatValue(stat, value);
        label.SetText(isUnlocked ? rating.value_or("") : kUnknown);
    };
    rate(*txtStat1Value, ZombieCategoryStats::Toughness, zombie.totalHP);
    rate(*txtStat2Value, ZombieCategoryStats::Damage, damage / milliseconds * 1000);
    rate(*txtStat3Value, ZombieCategoryStats::Speed, speed);
}

void ZombieCategoryDetail::ShowClaimButton() {
    const bool waits = Encyclopedia().CanClaim(*cell->unlockDataRecord);
    btnClaim->SetInteractable(waits);
    btnClaim->SetIcon(waits ? engine::Assets::Load<engine::Picture>("Icons/Gold") : nullptr);
    if (waits)
        btnClaim->SetText("{0} +{1}", DUtil::GetString(kEntryClaimText), cell->unlockDataRecord->rewardGold);
    else
        btnClaim->SetTextId(kEntryClaimedText);
    redNoti->SetNotiContext<ClaimNotifier>();
    redNoti->SetDotStatus();
}

void ZombieCategoryDetail::OnButtonClaimReward() {
    constexpr float kBarSeconds = 2.5f;
    const ConfigZombieCategoryRecord& entry = *cell->unlockDataRecord;
    if (!Encyclopedia().Claim(entry)) return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Claim_Quest);
    GUIManager::instance()->SetActivePersistent(Top_HUDView::DescribedType(), true);
    if (const auto& bar = TopPersistentHUD::Instance()) bar->SetActiveDelay(kBarSeconds, false);
    RewardReceivedManager::instance()->AddGold(entry.rewardGold, btnClaim->Position(), true);
    ShowClaimButton();
    cell->redNoti->SetDotStatus();
}

}  // namespace Orvale
