#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "effects/sound_manager.h"
#include "engine/core/tween.h"
#include "engine/input/input.h"
#include "engine/ui/canvas_particles.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "liveops/gacha_box/elo_gacha_box_controller.h"
#include "liveops/gacha_box/elo_gacha_box_view.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/boxes/scene/box_gacha_3d_gun_skin.h"
#include "meta/guns/gun_deals.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "ui/gui_manager.h"
#include "ui/parts/bubble_message.h"
#include "ui/parts/reward_cell.h"
#include "ui/screens/wrappers/top_bars.h"

namespace Orvale {

using engine::Routine;
using ClaimView = ELO_GachaBoxClaimRewardView;

DESCRIBE(ELO_GachaBoxClaimRewardView, box3dImage, item, btnOpen, btnClaimX10, btnEquip, btnBuyGun,
         groupReward, groupButtons, equippedGO, imgGlow, posRewardBegin, posRewardEnd, txtGunSkinName,
         txtAmount, txtReward10Boxes, groupTittle, groupRewardX10, appearFX, rewardsX10,
         OnClickMainButtonOpenGacha, OnButtonClaim, OnButtonClaimX10, OnButtonEquip,
         OnButtonBuyGunToUnlockSkin)

namespace {

constexpr int kBoxOnStage = 2;  // which of the stage's models of boxes is shown

// Empty if the player has opened ten boxes.
std::optional<ELOGachaBoxController::Reward>& SingleReward() {
    return ELOGachaBoxController::instance()->CurReward;
}

// Whether this prize opens a screen or a popup of its own when the player claims it.
bool IsShownAlone(const Prize& prize) {
    using Kind = Prize::Kind;
    return prize.kind == Kind::Skin || prize.kind == Kind::Gun || prize.kind == Kind::Cards ||
           prize.kind == Kind::Box;
}

// The place of the box on the screen below, which is visible again when money flies from there.
engine::Vec3 PlaceOfBox() {
    const auto& screen = ELO_GachaBoxView::Instance;
    return screen ? screen->imgBoxCenter->Position() : engine::Vec3();
}

// The gun to which the skin in the box belongs.
const ItemConfig& GunOfSkin() {
    return *ConfigManager::instance()->configItem()->GetConfigByName(
        GunSkinManager::GunAndSkinOf(SingleReward()->RewardID).first);
}

}  // namespace

// ---- The closed box

void ClaimView::PreRender() {
    SoundManager::instance()->StopSoundBack();  // the music
    // Hides the bar at the top with the money of the player.
    GUIManager::instance()->SetActivePersistent(Top_HUDView::DescribedType(), /*active=*/false);
    const bool isNewBox = std::exchange(*Reset, false);
    if (!isNewBox) return;
    for (const auto& hidden : {groupReward, groupButtons, imgGlow}) hidden->SetActive(false);
    item->SetActive(false);
    groupTittle->SetAlpha(0);
    groupRewardX10->SetActive(false);
    btnOpen->SetActive(true);
    btnClaimX10->SetActive(true);
    const auto stage = BoxGacha3DGunSkin::Instance();
    stage->Play(kBoxOnStage, /*reward=*/nullptr);  // this screen shows the prize itself
    stage->ShowIn(*box3dImage);
}

void ClaimView::Hide() {
    View::Hide();
    SoundManager::instance()->SetEnableSoundBG();  // the music goes on
    GUIManager::instance()->SetActivePersistent(Top_HUDView::DescribedType(), /*active=*/true);
}

// Only the buttons of the screen close it, because the prize has to be claimed.
std::string ClaimView::GetBackWarning() const { return std::string(GUIManager::CAN_NOT_BACK); }

void ClaimView::OnFrame() {
    BoxGacha3DGunSkin::Instance()->ShowIn(*box3dImage);  // again, because the window's size can change
    if (engine::Input::BackPressed())                    // the back key has no other effect here
        BubbleMessage::Instance()->Show(DUtil::GetString(SharedText::kJustAMoment));
}

// ---- The box opens

void ClaimView::OnClickMainButtonOpenGacha() {
    btnOpen->SetActive(false);
    BoxGacha3DGunSkin::Instance()->OpenBox();
    StartRoutine(Reveal());
}

// First the box opens. Then a single prize flies out of it, and its buttons appear. The prizes of ten boxes
// fade in together.
Routine<> ClaimView::Reveal() {
    constexpr float kUntilOpen = 0.24f, kFlight = 0.45f, kFade = 0.3f;  // seconds
    constexpr engine::Vec3 kSizeInBox{0.3f, 0.4f, 1};                   // of the single prize
    constexpr int kPrizesText = 102752;
    SoundManager::instance()->PlayAudio2D(EffectID::TVStart);
    co_await engine::RealSeconds(kUntilOpen);
    SoundManager::instance()->PlayAudio2D(EffectID::OpenBox);
    co_await engine::Until([] { return BoxGacha3DGunSkin::Instance()->IsOpen(); });
    SoundManager::instance()->PlayAudio2D(EffectID::RewardAppear);
    appearFX->Play();
    if (SingleReward()) {
        ShowSingle();
        item->Object().SetPosition(posRewardBegin->Position());
        item->Object().SetLocalScale(kSizeInBox);
        engine::Tween::Move(item->Object(), posRewardEnd->Position(), kFlight);
        engine::Tween::Scale(item->Object(), engine::Vec3::One() * SingleReward()->ImageScale, kFlight)
            .Ease(engine::Ease::OutBack);
        co_await engine::Seconds(kFlight);
        groupTittle->FadeTo(1, kFade);
        groupButtons->SetActive(true);
        RefreshGroupButtons();
    } else {
        const auto rewards = ELOGachaBoxController::CachedRewards();
        groupRewardX10->SetActive(true);
        groupRewardX10->SetAlpha(0);
        groupRewardX10->FadeTo(1, kFade);
        txtReward10Boxes->SetTextId(kPrizesText, static_cast<int>(rewards.size()));
        rewardsX10.Show(rewards, [](RewardCell& cell, const ELOGachaBoxController::Reward& reward) {
            cell.Show(ELOGachaBoxController::PrizeOf(reward), reward.Rarity);
        });
    }
    SoundManager::instance()->SetEnableSoundBG();
}

void ClaimView::ShowSingle() {
    const Prize prize = ELOGachaBoxController::PrizeOf(*SingleReward());
    for (const auto& shown : {groupReward, imgGlow}) shown->SetActive(true);
    item->SetActive(true);
    RewardCell::ShowPicture(*item, prize);
    const std::string amount = RewardCell::AmountOf(prize);
    txtGunSkinName->SetText(amount.empty() ? RewardCell::NameOf(prize) : "");
    txtAmount->SetText(amount);
}

// ---- The buttons for a single prize

// A skin can be equipped if the player has its gun. If he lacks the gun, a button offers it.
void ClaimView::RefreshGroupButtons() {
    const bool isSkin = SingleReward() && SingleReward()->RewardType == ItemType::WEAPON_SKIN;
    btnEquip->Object().Parent()->SetActive(isSkin);  // the parent has all parts that are for skins
    if (!isSkin) return;
    const auto [gun, skin] = GunSkinManager::GunAndSkinOf(SingleReward()->RewardID);
    const bool hasGun = DSystem::instance()->CheckHaveGun(GunOfSkin().idItem);
    const bool isWorn = DSystem::instance()->userData->GunSkinData().at(gun).CurrentIndex == skin;
    btnBuyGun->SetActive(!hasGun);
    btnEquip->SetActive(hasGun && !isWorn);
    equippedGO->SetActive(hasGun && isWorn);
}

void ClaimView::OnButtonClaim() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    Close();
    ELOGachaBoxController::instance()->ClaimReward(PlaceOfBox());
}

void ClaimView::OnButtonEquip() {
    GunDeals::WearSkin(GunOfSkin(), GunSkinManager::GunAndSkinOf(SingleReward()->RewardID).second);
    Close();
}

void ClaimView::OnButtonBuyGunToUnlockSkin() {
    GunDeals::OfferGun(
        GunOfSkin(), DUtil::GetString(SharedText::kWarning), TradeFeature::BuyGun, /*alsoGrant=*/{},
        [self = engine::Ref(this)] {
            if (self) self->RefreshGroupButtons();
        },
        DUtil::GetString(SharedText::kBuyTheGunFirst));
}

// ---- Claiming the prizes of ten boxes

// The button only works when the prizes have faded in.
void ClaimView::OnButtonClaimX10() {
    constexpr float kFadedInAlpha = 0.99f;
    if (groupRewardX10->Alpha() < kFadedInAlpha) return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    btnClaimX10->SetActive(false);
    // This screen is switched off while a new skin is presented, and would stop its own routines then.
    DSystem::instance()->StartRoutine(ClaimAll());
}

// Claims the rarest prizes first. Each of them is presented alone, and the next one waits until the player
// has closed that screen. Money and tickets follow together at the end.
Routine<> ClaimView::ClaimAll() {
    constexpr float kPause = 0.5f;  // seconds
    co_await engine::Seconds(kPause);
    auto rewards = ELOGachaBoxController::CachedRewards();
    std::ranges::stable_sort(rewards, std::greater(), &ELOGachaBoxController::Reward::Rarity);
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        if (!IsShownAlone(ELOGachaBoxController::PrizeOf(rewards[i]))) continue;
        ELOGachaBoxController::ClaimOne(rewards[i]);
        co_await engine::NextFrame();
        co_await engine::Until([] { return !OwedPrizes::IsShowing(); });
    }
    ELOGachaBoxController::ClaimMoney(PlaceOfBox());
    Close();
}

void ClaimView::Close() {
    BoxGacha3DGunSkin::Instance()->Hide();
    GUIManager::instance()->BackInner(ViewLayerType::Main);  // BackHandle would refuse (GetBackWarning)
}

}  // namespace Orvale
