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
// The column ImageRectTransform, which places the picture in the cell, has larger units than the canvas.
constexpr float kCanvasPerTableUnit = 1.25f;

}  // namespace

void ZombieCategoryCell::Init(const ZombieRecord& zombie, const ConfigZombieCategoryRecord& entry) {
    zbRecord = &zombie;
    unlockDataRecord = &entry;
    Unselect();
    hasPicture = ZombiePortrait::Show(*imgZB, zombie);
    const auto [x, y, width, height] = entry.ImageRectTransform;
    imgZB->Box().SetOffset(engine::Vec2{x, y} * kCanvasPerTableUnit);
    imgZB->Box().SetSize(engine::Vec2{width, height} * kCanvasPerTableUnit);
    const bool isBoss = entry.BossSkill > 0;  // only bosses have a text about their skill
    imgFrame2->SetActive(isBoss);
    redNoti->SetNotiContext<UnlockZombieNotifier>().SetZombieData(entry);
    if (ZombieCategoryController::Instance->IsUnlock(entry))
        UnlockZombie();
    else
        LockZombie();
}

void ZombieCategoryCell::UnlockZombie() {
    imgFrame->SetColour(unlockDataRecord->BossSkill > 0 ? Palette::Boss : Palette::Common);
    txtDesc->SetText(ZombiePortrait::NameOf(*zbRecord));
    txtDesc->SetColour(Palette::Text);
    imgZB->SetColour(engine::Colour::White());
    questionMark->SetActive(false);
    redNoti->SetDotStatus();  // shows the dot if there is gold to claim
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
    redNoti->SetDotStatus();  // hides the dot: a locked enemy has no gold to claim
}

void ZombieCategoryCell::OnFrame() {
    if (!hasPicture) hasPicture = zbRecord && ZombiePortrait::Show(*imgZB, *zbRecord);  // tries again
    questionMark->SetEnabled(hasPicture);  // during the download, the waiting sign is in its place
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
