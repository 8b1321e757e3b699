#include "meta/encyclopedia/zombie_category_cell.h"

#include "config/tables/enemies/config_zombie.h"
#include "config/tables/enemies/config_zombie_category.h"
#include "effects/sound_manager.h"
#include "engine/ui/palette.h"
#include "game/helpers/game_text.h"
#include "meta/encyclopedia/unlock_zombie_notifier.h"
#include "meta/encyclopedia/zombie_category_controller.h"
#include "meta/encyclopedia/zombie_category_view.h"
#include "meta/encyclopedia/zombie_portrait.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"

namespace Orvale {

namespace Palette = engine::Palette;

DESCRIBE(ZombieCategoryCell, imgFrame, imgFrame2, imgSelected, imgZB, txtDesc, questionMark, waitingSign,
         redNoti, OnButtonZombie)

namespace {

constexpr int kEntryEventText = 101144;
constexpr float kUnitsOfTable = 1.25f;  // the canvas's for one of ImageRectTransform

}  // namespace

void ZombieCategoryCell::Init(const ZombieRecord& zombie, const ConfigZombieCategoryRecord& entry) {
    zbRecord = &zombie;
    unlockDataRecord = &entry;
    Unselect();
    hasPicture = ZombiePortrait::Show(*imgZB, zombie);
    const auto [x, y, width, height] = entry.ImageRectTransform;
    imgZB->Box().SetOffset(engine::Vec2{x, y} * kUnitsOfTable);
    imgZB->Box().SetSize(engine::Vec2{width, height} * kUnitsOfTable);
    imgFrame2->SetActive(entry.BossSkill > 0);
    redNoti->SetNotiContext<UnlockZombieNotifier>().SetZombieData(entry);
    ZombieCategoryController::Instance->IsUnlock(entry) ? UnlockZombie() : LockZombie();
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
        txtDesc->SetText("{0} {1}", DUtil::GetString(SharedText::kMission), unlockDataRecord->BattleUnlock);
    txtDesc->SetColour(Palette::Ember);
    imgZB->SetColour(kSilhouette);
    questionMark->SetActive(true);
    redNoti->SetDotStatus();
}

void ZombieCategoryCell::OnFrame() {
    if (!hasPicture) hasPicture = zbRecord && ZombiePortrait::Show(*imgZB, *zbRecord);
    questionMark->SetEnabled(hasPicture);
    waitingSign->SetActive(!hasPicture);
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

}  // namespace Orvale
