#include "ui/screens/result/reward_end_battle_ui.h"
#include "ui/parts/reward_item.h"

#include <optional>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "effects/sound_manager.h"
#include "engine/core/tween.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "game/user_data.h"
#include "meta/power/update_power_view.h"
#include "meta/tower/tower_gift.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/reward_received_manager.h"
#include "ui/tween_util.h"

namespace Orvale {

using engine::Tween, engine::Vec3;

DESCRIBE(RewardEndBattleUI, panelCash, panelCashBonusByPerk, panelCashBonusByBooster, panelCashBonusByVIP,
         panelGold, panelSkin, panelToken, panelBox, doubleReward, rootPanel, whyNothing, txtCash,
         txtCashByPerk, txtCashBonusByBooster, txtCashBonusByVIP, txtGold, txtSkinName, txtToken, txtBox,
         txtCashDouble, imgToken, imgSkin, imgBox, btnDoubleReward, btnVIPSubscription, colourAfterWin,
         colourAfterLoss, fxDoubleRewardExplode, fxDoubleRewardLightning, groupFXLightning)

namespace {

constexpr int kLettersPerSecond = 40;
constexpr float kOfferSeconds = 0.5f;
constexpr float kOfferWay = 400;  // pixels of a screen with 1080 lines that an offer slides in

// Types the amount digit by digit. A line without an amount is hidden.
Tween TypeAmount(engine::SceneObject& line, engine::Label& label, int amount) {
    line.SetActive(amount > 0);
    if (amount <= 0) return {};
    return TweenUtil::TweenText(label, DUtil::GetStringFormatNum(amount), kLettersPerSecond);
}

// Moves the button from the side to the middle of its parent. `from` is negative for the left side.
void SlideIn(engine::Button& button, float from) {
    button.SetActive(true);
    button.Box().SetOffset({from, 0});
    Tween::Run(button, kOfferSeconds, [&button, from](float t) {
        button.Box().SetOffset({from * (1 - t), 0});
    });
}

}  // namespace

void RewardEndBattleUI::OnEnable() {
    doubleReward->SetLocalScale({1, 0, 1});  // folded up
    btnDoubleReward->Object().SetLocalScale(Vec3::One());
    btnDoubleReward->SetColour(DSystem::instance()->isWin ? colourAfterWin : colourAfterLoss);
    groupFXLightning->SetAlpha(0);
}

// ---- The lines

void RewardEndBattleUI::ShowRewardCash(int cash, int cashBooster, int cashPerk, int cashVIP, bool showZero) {
    Object().SetActive(true);
    panelGold->SetActive(false);
    panelSkin->SetActive(false);
    TypeAmount(*panelCashBonusByBooster, *txtCashBonusByBooster, cashBooster);
    TypeAmount(*panelCashBonusByPerk, *txtCashByPerk, cashPerk);
    TypeAmount(*panelCashBonusByVIP, *txtCashBonusByVIP, cashVIP);
    whyNothing->SetActive(cash < 1 && showZero);
    if (cash < 1 && !showZero) return panelCash->SetActive(false);

    CashRewardBonus = cashBooster + cashPerk + cashVIP;
    CashRewardBase = cash - CashRewardBonus;
    if (CashRewardBase > 0)
        TypeAmount(*panelCash, *txtCash, CashRewardBase).OnEnd([this] { LandCash(*fxDoubleRewardExplode); });
    // When the player is back on the map, the cash flies from this place into the top bar.
    RewardReceivedManager::instance()->AddCash(cash, panelCash->Position(), /*pending=*/true);
}

void RewardEndBattleUI::LandCash(engine::CanvasParticles& coins) {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Plus_Cash);
    coins.Play();
}

void RewardEndBattleUI::ShowReward(int cash, int cashBooster, int cashPerk, int cashVIP, int gold,
                                   const std::string& gift) {
    ShowRewardCash(cash, cashBooster, cashPerk, cashVIP, /*showZero=*/false);
    TypeAmount(*panelGold, *txtGold, gold);
    float secondsForGold = 0;  // the gift's name is typed after the gold
    if (gold > 0) {
        RewardReceivedManager::instance()->AddGold(gold, panelGold->Position(), /*pending=*/true);
        secondsForGold = static_cast<float>(DUtil::GetStringFormatNum(gold).size()) / kLettersPerSecond;
    }
    ShowGift(gift, secondsForGold);
}

void RewardEndBattleUI::UnlockGift(const std::string& gift) {
    const auto won = TowerGift::Named(gift);
    if (!won) return;
    Static_UpdatePowerView::CacheOldPower();  // a display of the player's power will count up from here
    // In spite of its name, this function also gives guns: skin 0 is the gun itself.
    DSystem::instance()->UnlockGunSkinOnly(won->picName, won->skin, /*autoEquip=*/true);
    RewardReceivedManager& notices = *RewardReceivedManager::instance();
    const bool isGun = won->sprite == won->picName;
    if (isGun)
        notices.AddWeapon(won->picName);
    else
        notices.AddWeaponSkin(won->sprite);
}

void RewardEndBattleUI::ShowGift(const std::string& gift, float delay) {
    const auto won = TowerGift::Named(gift);
    if (!won) return;
    panelSkin->SetActive(true);
    TweenUtil::TweenText(*txtSkinName, won->Title(), kLettersPerSecond).Delay(delay);
    GUIManager::instance()->LoadSpriteGunOrSkin(*imgSkin, won->sprite);
    RewardReceivedManager::instance()->ShowReward();
}

void RewardEndBattleUI::ShowBoxReward(int count, const Sprite& sprite) {
    panelBox->SetActive(true);
    txtBox->SetText(count);
    imgBox->SetPicture(sprite);
}

void RewardEndBattleUI::ShowTokenReward(int count, bool isHiddenObjectDestroyed, const Sprite& sprite) {
    panelToken->SetActive(true);
    txtToken->SetText(RewardItem::TokenText(count, isHiddenObjectDestroyed));
    imgToken->SetPicture(sprite);
}

// ---- The offers

void RewardEndBattleUI::ShowDoubleReward(float multiplier) {
    const int amount = engine::ToInt(static_cast<double>(CashRewardBase) * (multiplier > 0 ? multiplier : 1));
    txtCashDouble->SetText(amount > 0 ? DUtil::GetStringFormatNum(amount) : "");
    txtCashDouble->SetActive(panelCash->IsActive());
    Tween::Scale(*doubleReward, Vec3::One(), kOfferSeconds);
    SlideIn(*btnDoubleReward, kOfferWay);
}

void RewardEndBattleUI::HideDoubleReward() {
    Tween::Scale(btnDoubleReward->Object(), {}, kOfferSeconds).OnEnd([this] {
        btnDoubleReward->SetActive(false);
    });
    Tween::Scale(*doubleReward, {1, 0, 1}, kOfferSeconds);
}

void RewardEndBattleUI::ShowVIPSubscription() { SlideIn(*btnVIPSubscription, -kOfferWay); }

// The cash counts up under lightning and swells. Then it drops back with a bang that shakes the strip.
void RewardEndBattleUI::PlayAnimDoubleCash(int cashFrom, int cashDouble) {
    // Replaces the amount that ShowRewardCash has noted for the map.
    RewardReceivedManager::instance()->AddCash(CashRewardBase + CashRewardBonus, panelCash->Position(),
                                               /*pending=*/true);
    SoundManager::instance()->PlayAudio2D(EffectID::TitTitTit);
    TweenUtil::TweenNum(*txtCash, cashFrom, cashDouble, 0.4f);
    fxDoubleRewardLightning->Play();
    groupFXLightning->FadeTo(1, 0.2f);
    engine::Sequence(*this)
        .Append(Tween::Scale(*panelCash, Vec3::One() * 2, 0.4f).Ease(engine::Ease::OutQuad))
        .Append(Tween::Scale(*panelCash, Vec3::One(), 0.35f).Ease(engine::Ease::InCirc))
        .AppendCall([this] {
            SoundManager::instance()->PlayAudio2D(EffectID::Drop_Down);
            fxDoubleRewardExplode->Play();
            fxDoubleRewardLightning->Stop();
            groupFXLightning->SetAlpha(0);
        })
        .Append(Tween::Shake(*rootPanel, Tween::Of::Position, {50, 50, 0}, /*seconds=*/1))
        .Join(
            Tween::Shake(*rootPanel, Tween::Of::Scale, Vec3::One() * 0.05f, /*seconds=*/0.5f, /*vibrato=*/1))
        .Play();
}

}  // namespace Orvale
