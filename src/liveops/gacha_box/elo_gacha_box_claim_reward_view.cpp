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

constexpr int kBoxOnStage = 2;

std::optional<ELOGachaBoxController::Reward>& Single() {
    return ELOGachaBoxController::instance()->CurReward;
}

bool IsShownAlone(const Prize& prize) {
    using Kind = Prize::Kind;
    return prize.kind == Kind::Skin || prize.kind == Kind::Gun || prize.kind == Kind::Cards ||
           prize.kind == Kind::Box;
}

engine::Vec3 PlaceOfBox() {
    const auto& screen = ELO_GachaBoxView::Instance;
    return screen ? screen->imgBoxCenter->Position() : engine::Vec3();
}

const ItemConfig& GunOfSkin() {
    return *ConfigManager::instance()->configItem()->GetConfigByName(
        GunSkinManager::GunAndSkinOf(Single()->RewardID).first);
}

}  // namespace

// ---- The closed box

void ClaimView::PreRender() {
    SoundManager::instance()->StopSoundBack();
    GUIManager::instance()->SetActivePersistent(Top_HUDView::DescribedType(), false);
    if (!std::exchange(*Reset, false)) return;
    for (const auto& hidden : {groupReward, groupButtons, imgGlow}) hidden->SetActive(false);
    item->SetActive(false);
    groupTittle->SetAlpha(0);
    groupRewardX10->SetActive(false);
    btnOpen->SetActive(true);
    btnClaimX10->SetActive(true);
    const auto stage = BoxGacha3DGunSkin::Instance();
    stage->Play(kBoxOnStage, nullptr);
    stage->ShowIn(*box3dImage);
}

void ClaimView::Hide() {
    View::Hide();
    SoundManager::instance()->SetEnableSoundBG();
    GUIManager::instance()->SetActivePersistent(Top_HUDView::DescribedType(), true);
}

std::string ClaimView::GetBackWarning() const { return std::string(GUIManager::CAN_NOT_BACK); }

void ClaimView::OnFrame() {
    BoxGacha3DGunSkin::Instance()->ShowIn(*box3dImage);
    if (engine::Input::BackPressed())
        BubbleMessage::Instance()->Show(DUtil::GetString(SharedText::kJustAMoment));
}

// ---- It opens

void ClaimView::OnClickMainButtonOpenGacha() {
    btnOpen->SetActive(false);
    BoxGacha3DGunSkin::Instance()->OpenBox();
    StartRoutine(Reveal());
}

Routine<> ClaimView::Reveal() {
    constexpr float kUntilOpen = 0.24f, kFlight = 0.45f, kFade = 0.3f;
    SoundManager::instance()->PlayAudio2D(EffectID::TVStart);
    co_await engine::RealSeconds(kUntilOpen);
    SoundManager::instance()->PlayAudio2D(EffectID::OpenBox);
    co_await engine::Until([] { return BoxGacha3DGunSkin::Instance()->IsOpen(); });
    SoundManager::instance()->PlayAudio2D(EffectID::RewardAppear);
    appearFX->Play();
    if (Single()) {
        ShowSingle();
        item->Object().SetPosition(posRewardBegin->Position());
        item->Object().SetLocalScale({0.3f, 0.4f, 1});
        engine::Tween::Move(item->Object(), posRewardEnd->Position(), kFlight);
        engine::Tween::Scale(item->Object(), engine::Vec3::One() * Single()->ImageScale, kFlight)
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
        txtReward10Boxes->SetTextId(102752, static_cast<int>(rewards.size()));
        rewardsX10.Show(rewards, [](RewardCell& cell, const ELOGachaBoxController::Reward& reward) {
            cell.Show(ELOGachaBoxController::PrizeOf(reward), reward.Rarity);
        });
    }
    SoundManager::instance()->SetEnableSoundBG();
}

void ClaimView::ShowSingle() {
    const Prize prize = ELOGachaBoxController::PrizeOf(*Single());
    for (const auto& shown : {groupReward, imgGlow}) shown->SetActive(true);
    item->SetActive(true);
    RewardCell::ShowPicture(*item, prize);
    const std::string amount = RewardCell::AmountOf(prize);
    txtGunSkinName->SetText(amount.empty() ? RewardCell::NameOf(prize) : "");
    txtAmount->SetText(amount);
}

// ---- One reward

void ClaimView::RefreshGroupButtons() {
    const bool isSkin = Single() && Single()->RewardType == ItemType::WEAPON_SKIN;
    btnEquip->Object().Parent()->SetActive(isSkin);
    if (!isSkin) return;
    const auto [gun, skin] = GunSkinManager::GunAndSkinOf(Single()->RewardID);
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
    GunDeals::WearSkin(GunOfSkin(), GunSkinManager::GunAndSkinOf(Single()->RewardID).second);
    Close();
}

void ClaimView::OnButtonBuyGunToUnlockSkin() {
    GunDeals::OfferGun(
        GunOfSkin(), DUtil::GetString(SharedText::kWarning), TradeFeature::BuyGun, {},
        [self = engine::Ref(this)] {
            if (self) self->RefreshGroupButtons();
        },
        DUtil::GetString(SharedText::kBuyTheGunFirst));
}

// ---- Ten rewards

void ClaimView::OnButtonClaimX10() {
    constexpr float kSeen = 0.99f;
    if (groupRewardX10->Alpha() < kSeen) return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    btnClaimX10->SetActive(false);
    DSystem::instance()->StartRoutine(ClaimAll());  // this screen is away while a gun is shown
}

Routine<> ClaimView::ClaimAll() {
    constexpr float kPause = 0.5f;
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
    GUIManager::instance()->BackInner(ViewLayerType::Main);
}

}  // namespace Orvale
