#include "ui/screens/result/piggy_bank_end_battle.h"

#include "config/config_manager.h"
#include "config/tables/shop/config_piggy_bank_info.h"
#include "effects/sound_manager.h"
#include "engine/core/tween.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "shop/promotions/promotion_system.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/screens/result/panel_battle_result.h"
#include "ui/tween_util.h"

namespace Orvale {

using engine::Tween, engine::Vec3;

DESCRIBE(PiggyBankEndBattle, go_GroupMain, goldPos, trans_GoldDrop, img_PiggyBank, img_ProgressFill,
         txt_PiggyBank_Progress, txt_RewardAmount, lst_TransGoldIcons, ColorFullPiggy, flareRange,
         progressFlare, OnClickBuyPiggy)

namespace {

constexpr int kNotFullYetText = 102004;
constexpr float kFillSeconds = 1;

}  // namespace

void PiggyBankEndBattle::CheckPiggyBank() {
    const DSystem& game = *DSystem::instance();
    go_GroupMain->SetActive(false);
    if (game.missiontype() != MissionType::Normal || EventShortTimeController::IsInSpecialSpace() ||
        !PromotionSystem::instance()->HasPiggyBankPack())
        return;
    cf_PiggyBank = &ConfigManager::instance()->configPiggyBankInfo()->OfPlayer();

    go_GroupMain->SetActive(true);
    if (PanelBattleResult::IsChosen()) {  // PanelBattleResult has its title where the piggy bank would be
        Get<engine::Box>()->SetAnchor(engine::Align::BottomLeft);
        Get<engine::Box>()->SetOffset({72, 24});  // pixels of a screen with 1080 lines
    }
    if (const auto pig = GUIManager::instance()->GetSpriteBase(cf_PiggyBank->iconPiggy))
        img_PiggyBank->SetPicture(pig);
    for (int i = 0; i < std::ssize(lst_TransGoldIcons); ++i) FlyCoin(*lst_TransGoldIcons[i], i);
    // Each result screen calls this once, while CurGoldNum is still 0. So the condition below is never true,
    // and AddStep runs even if the bank is full. AddStep also begins the countdown for buying a full bank.
    const bool hasCountDown = game.userData->piggyBank_ExpirationTime > 0;
    if (CurGoldNum >= cf_PiggyBank->GoldMax && !hasCountDown)
        ShowFull();
    else
        AddStep();
}

// The last entry of ShowingSteps is the step with which the bank is full. A full bank gets no more steps.
void PiggyBankEndBattle::AddStep() {
    auto& user = *DSystem::instance()->userData;
    const ConfigPiggyBankRecord& pig = *cf_PiggyBank;
    PreGoldNum = pig.GoldPerStep * user.piggyBank_CurStep;
    ++user.piggyBank_CurStep;
    CurGoldNum = user.piggyBank_CurGoldAmount();
    if (!pig.ShowingSteps.empty() && user.piggyBank_CurStep > pig.ShowingSteps.back()) {
        user.piggyBank_CurStep = pig.ShowingSteps.back();
        img_ProgressFill->SetAmount(1);
        txt_RewardAmount->SetText(CurGoldNum);
        return ShowFull();
    }

    const auto filled = [&pig](int gold) {
        return static_cast<float>(gold) / static_cast<float>(pig.GoldMax);
    };
    img_ProgressFill->SetAmount(filled(PreGoldNum));
    img_ProgressFill->FillTo(filled(CurGoldNum), kFillSeconds);
    // PreGoldNum ignores the limit GoldMax, so it can be more than CurGoldNum.
    txt_RewardAmount->SetText(std::min(PreGoldNum, CurGoldNum));
    if (PreGoldNum < CurGoldNum)
        TweenUtil::TweenNum(*txt_RewardAmount, PreGoldNum, CurGoldNum, kFillSeconds)
            .Ease(engine::Ease::Linear);
    if (CurGoldNum < pig.GoldMax) {
        txt_PiggyBank_Progress->SetColour(engine::Colour::White());
        txt_PiggyBank_Progress->SetText("0%");
        TweenUtil::TweenNum(*txt_PiggyBank_Progress, "{0}%", 0, engine::RoundToInt(filled(CurGoldNum) * 100),
                            kFillSeconds);
        return;
    }
    ShowFull();
    if (user.piggyBank_ExpirationTime <= 0) PromotionSystem::instance()->SetPiggyBankCountDown();
}

void PiggyBankEndBattle::ShowFull() {
    txt_PiggyBank_Progress->SetColour(ColorFullPiggy);
    txt_PiggyBank_Progress->SetTextId(SharedText::kSafeIsFull);
}

// The coin flies into the piggy bank and shrinks to nothing. If the bank is full, the coin drops to the
// ground instead.
void PiggyBankEndBattle::FlyCoin(engine::SceneObject& coin, int index) {
    constexpr float kFlight = 0.35f, kBetweenCoins = 0.15f, kShrinks = 0.15f, kDrops = 0.5f;  // seconds
    const auto fly = [this, &coin](float t) {
        coin.SetPosition(engine::LerpUnclamped(coin.Parent()->Position(), goldPos->Position(), t));
    };
    const auto land = [this, &coin] {
        const bool hasRoom = CurGoldNum < cf_PiggyBank->GoldMax;
        if (hasRoom) {
            Tween::Scale(coin, {}, kShrinks);
            return;
        }
        Tween::Move(coin, {coin.Position().x, trans_GoldDrop->Position().y, 0}, kDrops)
            .Ease(engine::Ease::InQuad)
            .OnEnd([&coin] { coin.SetActive(false); });
    };
    coin.SetLocalScale(Vec3::One());
    Tween::Run(coin, kFlight, fly)
        .Delay(kBetweenCoins * static_cast<float>(index + 1))
        .Unscaled()
        .OnBegin([&coin] { coin.SetActive(true); })
        .OnEnd(land);
}

void PiggyBankEndBattle::OnFrame() {
    const float fill = img_ProgressFill->Amount();
    // Near the ends, the light would stick out of the bar.
    progressFlare->Object().SetActive(fill > 0.05f && fill < 0.95f);
    progressFlare->SetOffset({flareRange->Size().x * fill, 0});
}

void PiggyBankEndBattle::OnClickBuyPiggy() {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    if (!cf_PiggyBank->CanPurchasePiggyBank(DSystem::instance()->userData->piggyBank_CurStep))
        return DMessageBox::Tell(kNotFullYetText);
    PromotionSystem::instance()->PurchasePiggyBank([block = go_GroupMain] {
        if (block) block->SetActive(false);
    });
}

}  // namespace Orvale
