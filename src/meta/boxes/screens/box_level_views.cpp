#include "meta/boxes/screens/box_level_views.h"

#include "config/config_manager.h"
#include "config/tables/cards/config_box_detail.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/core/tween.h"
#include "game/helpers/game_text.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/cards/card_system_controller.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "ui/gui_manager.h"

namespace Orvale {

using namespace engine;

DESCRIBE(BoxContents, txt_TotalCard, txt_EXP, guarantees)
DESCRIBE(PopUpBoxGacha_InfoItem, img_Box, txt_BoxName, before, after)
DESCRIBE(PopUpBoxGacha_InfoNextLevel, txt_Levels, lst_InfoItem, OnClickClose)
DESCRIBE(BoxLevelUpInfo, txt_PrevLevel_Value, txt_CurretLevel_Value, btn_CloseOuter, lst_InfoItem,
         OnClickClosePopUp)
DESCRIBE(BoxLevelBar, txt_Level, txt_EXP_Value, img_Progress_Value)

namespace {

constexpr int kFromLevelToLevelText = 24402;

BoxItemData StoreBoxAt(int boxId, int level) {
    return BoxGachaManager::GenerateNewBoxData(boxId, /*price=*/0, BoxEarnLocation::SHOP, level);
}

}  // namespace

void BoxContents::Show(int boxId, int level) {
    const BoxItemData box = StoreBoxAt(boxId, level);
    txt_TotalCard->SetText("x{0}", BoxGachaManager::CalculateTotalCard(boxId, level));
    txt_EXP->SetText("EXP +{0}", BoxGachaManager::GetBoxEXP(boxId, level));
    std::vector<ItemCardInfoData> guaranteed;
    for (const CardRarity rarity : kCardRarities)
        if (box.Of(rarity).guarantee >= 1) guaranteed.push_back({rarity, box.Of(rarity).guarantee});
    guarantees.Show(guaranteed, [](ItemCardInfo& cell, const ItemCardInfoData& data) { cell.Init(data); });
}

void PopUpBoxGacha_InfoItem::Setup(BoxType type, int fromLevel, int toLevel) {
    const int id = ConfigManager::instance()->ConfigBoxDetail()->GetRecordByBoxType(type)->id;
    const BoxItemData box = StoreBoxAt(id, toLevel);
    img_Box->SetPicture(CardSystemController::GetSpriteRGBA(box.boxImage));
    txt_BoxName->SetText(box.boxName);
    before->Show(id, fromLevel);
    after->Show(id, toLevel);
    const bool hasOtherGuarantees = StoreBoxAt(id, fromLevel).shares != box.shares;
    Object().SetActive(hasOtherGuarantees || BoxGachaManager::CalculateTotalCard(id, fromLevel) !=
                                                 BoxGachaManager::CalculateTotalCard(id, toLevel));
}

void PopUpBoxGacha_InfoNextLevel::PreRender() {
    const int level = BoxGachaManager::PlayerGachaLevel.Get();
    txt_Levels->SetTextId(kFromLevelToLevelText, level, level + 1);
    lst_InfoItem.Show(PopUpBoxGacha_InfoItem::kBoxTypes,
                      [&](PopUpBoxGacha_InfoItem& row, BoxType type) { row.Setup(type, level, level + 1); });
}

void PopUpBoxGacha_InfoNextLevel::OnClickClose() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

void BoxLevelUpInfo::ShowLevelUp(bool isShow) {
    Object().SetActive(isShow);
    if (!isShow) return;
    const int from = BoxGachaManager::Instance()->prev_GachaLevel,
              to = BoxGachaManager::PlayerGachaLevel.Get();
    txt_PrevLevel_Value->SetText(from);
    txt_CurretLevel_Value->SetText(to);
    lst_InfoItem.Show(PopUpBoxGacha_InfoItem::kBoxTypes,
                      [&](PopUpBoxGacha_InfoItem& row, BoxType type) { row.Setup(type, from, to); });
    // The player can close the panel only after a second.
    constexpr float kSecondsBeforeClosing = 1;
    btn_CloseOuter->SetActive(false);
    Timer::After(
        kSecondsBeforeClosing, [this] { btn_CloseOuter->SetActive(true); }, this);
}

void BoxLevelUpInfo::OnClickClosePopUp() { ShowLevelUp(false); }

void BoxLevelBar::Show(int level, int experience) {
    // If `need` is below 1, there is no next level, and the bar is full.
    const int need = BoxGachaManager::GetNextLevelEXP(level);
    txt_Level->SetTextId(SharedText::kBoxLevel, level);
    txt_EXP_Value->SetText(need >= 1 ? Format("{0}/{1}", experience, need) : "");
    img_Progress_Value->SetAmount(need >= 1 ? static_cast<float>(experience) / static_cast<float>(need) : 1);
}

void BoxLevelBar::RunUp(int fromLevel, int fromExperience) {
    StopAllRoutines();
    StartRoutine(Run(fromLevel, fromExperience));
}

// Fills the bar once for each level that the player has gained, and then up to his present experience. The
// more levels he has gained, the faster each of them passes.
Routine<> BoxLevelBar::Run(int level, int experience) {
    constexpr float kSecondsForGainedLevels = 1.5f;
    const int finalLevel = BoxGachaManager::PlayerGachaLevel.Get();
    const float seconds = kSecondsForGainedLevels / static_cast<float>(std::max(finalLevel - level, 1));
    for (;; ++level, experience = 0) {
        const int goal = level < finalLevel ? BoxGachaManager::GetNextLevelEXP(level)
                                            : BoxGachaManager::PlayerGacha_CurrentEXP.Get();
        for (float passed = 0; passed < seconds; passed += Time::Delta()) {
            Show(level, RoundToInt(Lerp(static_cast<float>(experience), static_cast<float>(goal),
                                        passed / seconds)));
            co_await NextFrame();
        }
        Show(level, goal);
        if (level >= finalLevel) co_return;
        constexpr float kGrowth = 0.25f, kPunchSeconds = 0.15f;  // the new level's number swells for a moment
        Tween::Punch(txt_Level->Object(), Tween::Of::Scale, Vec3::One() * kGrowth, kPunchSeconds);
    }
}

}  // namespace Orvale
