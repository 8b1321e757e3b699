#include "meta/boxes/scene/box_gacha_3d_controller.h"

#include <algorithm>

#include "config/tables/cards/config_card.h"
#include "core/is_one_of.h"
#include "core/util/geometry.h"
#include "effects/sound_manager.h"
#include "engine/core/per_run.h"
#include "engine/core/tween.h"
#include "engine/input/screen.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "meta/boxes/scene/box_gacha_3d_gun_skin.h"
#include "meta/boxes/screens/gacha_item_card_ui.h"
#include "meta/cards/card_system_controller.h"
#include "services/account/google_achievement_manager.h"
#include "terms/effect_id.h"

namespace Orvale {

using namespace engine;

DESCRIBE(Card3D, txtCardName, txtQuantity, txtRarity, txtNew, imgBG, imgCard, imgRarityTag, imgTagNew,
         imgRays, OnEndCardAnim, OnCardAppear)
DESCRIBE(CardGacha3D, animation, meshRenderers)
DESCRIBE(BoxMap, boxType, animation)
DESCRIBE(CardMap, cardRarity, texture)
DESCRIBE(BoxStage, animator, FoVMaps, hitGroundParticle, OnHitGround)
DESCRIBE(BoxGacha3DController, boxMaps, cardMaps, cardGacha3D, cardAnim, card3D, BGLegendary, SetBoxState,
         PlayCardAnim, IsCardPlaying)

namespace {

constexpr int kNewCardText = 24400;
PerRun<Ref<BoxGacha3DController>> liveBoxStage;

// The entry whose `field` is `key`, or the first entry if there is none.
template <class Map, class Key>
const Map& MapOrFirst(const std::vector<Map>& maps, Key key, Key Map::*field) {
    const auto found = std::ranges::find(maps, key, field);
    return found == maps.end() ? maps.front() : *found;
}

}  // namespace

void Card3D::Init(const GachaItemCardUIData& card) {
    using Cards = CardSystemController;
    CardRarity = card.record->CardRarity;
    txtCardName->SetText(Cards::NameOf(*card.record));
    txtQuantity->SetText(card.QuantityText());
    txtRarity->SetText(ToUpper(Cards::GetCardRarity_Localized(CardRarity)));
    txtNew->SetText(DUtil::GetString(kNewCardText));
    imgBG->SetPicture(Cards::GetSpriteBGCard(CardRarity));
    imgCard->SetPicture(Cards::GetSpriteCard(card.record->Image));
    imgRarityTag->SetPicture(Cards::GetSpriteTagCard(CardRarity));
    imgRays->SetColour(Cards::ColourOf(CardRarity).WithAlpha(0.7f));
    imgTagNew->Object().SetActive(card.isNew);
}

void Card3D::OnEndCardAnim() { BoxGacha3DController::Instance()->EndCardAnim(); }
void Card3D::OnCardAppear() { SoundManager::instance()->PlayAudio2D(EffectID::RewardAppear); }

void CardGacha3D::Init(const Ref<Picture>& texture) {
    for (const auto& face : meshRenderers) face->OwnMaterial().Set("_MainTex", texture);
}

// ---- What the stage for boxes of cards and the stage for boxes of gun skins have in common

void BoxStage::Raise() {
    Hide();  // after being switched off, the animator starts anew
    hitGroundParticle->SetActive(false);
    Object().SetActive(true);
}

void BoxStage::ShowIn(Image& view) {
    const Ref<Stage> stage = Get<Stage>();
    const Vec2 screen = Screen::Size();
    // The picture has no anti-aliasing, so a larger one looks smoother.
    constexpr float kPixelsPerScreenPixel = 1.5f;
    stage->SetSize(screen * kPixelsPerScreenPixel);
    stage->Eye()->SetFieldOfView(
        DUtil::RemapClamp(screen.x / screen.y, FoVMaps[0].x, FoVMaps[1].x, FoVMaps[0].y, FoVMaps[1].y));
    view.SetPicture(stage->Texture());
}

void BoxStage::OnHitGround() {
    hitGroundParticle->SetActive(true);
    SoundManager::instance()->PlayAudio2D(EffectID::BoxHitGround);
}

// ---- Boxes of cards

Ref<BoxGacha3DController> BoxGacha3DController::Instance() { return *liveBoxStage; }

void BoxGacha3DController::Create(const Template& original) {
    // The place has no effect on the picture: the stage has a camera of its own, and no other camera sees it.
    const Ref<SceneObject> stage = original.Clone({0, -50, 0}, {}, &DSystem::instance()->Object());
    stage->SetActive(false);
    liveBoxStage = stage->Get<BoxGacha3DController>();
}

void BoxGacha3DController::Play(const BoxItemData* box) {
    if (const auto other = BoxGacha3DGunSkin::Instance()) other->Hide();
    const bool isPack = box && box->boxType == BoxType::CARD_TYPE;
    if (isPack) cardGacha3D->Init(MapOrFirst(cardMaps, box->GetCardRarity(), &CardMap::cardRarity).texture);
    boxAnim = !box     ? nullptr
              : isPack ? cardGacha3D->animation
                       : MapOrFirst(boxMaps, box->boxType, &BoxMap::boxType).animation;
    for (const BoxMap& map : boxMaps) map.animation->Object().SetActive(map.animation == boxAnim);
    cardGacha3D->Object().SetActive(isPack);
    cardAnim->Object().SetActive(false);
    BGLegendary->Object().SetActive(false);
    awaitsFirstCard = false;
    Raise();
    if (!box) return;
    if (IsOneOf(box->boxType, {BoxType::LOOT, BoxType::UPPER}))
        GoogleAchievementManager::AddPoints(AchievementName::CrateSpecialist, 1);
    SetBoxState(MyState::Reset);
    animator->CrossFade("Drop", /*seconds=*/0);
}

void BoxGacha3DController::OpenBox() {
    // The animator shakes the whole box. During this it lets SetBoxState play the box's own clip "Open", and
    // at the end it calls PlayCardAnim for the first card.
    awaitsFirstCard = static_cast<bool>(boxAnim);
    if (boxAnim) animator->CrossFade("Open", /*seconds=*/0.05f);
}

// Plays the box's clip of this state: "Reset", "Open" or "End". A pack of cards has clips of its own, such as
// "Card_Open".
void BoxGacha3DController::SetBoxState(MyState state) {
    if (boxAnim && state != MyState::None)
        boxAnim->PlayAgain(Format("{0}{1}", boxAnim == cardGacha3D->animation ? "Card_" : "", state));
}

void BoxGacha3DController::EndBoxAnim() {
    awaitsFirstCard = false;
    BGLegendary->Object().SetActive(false);
    if (!boxAnim) return;
    animator->CrossFade("End", /*seconds=*/0.1f);
    SetBoxState(MyState::End);
    boxAnim = {};
}

void BoxGacha3DController::SetCard(int index, const GachaItemCardUIData& card) {
    card3D->Init(card);
    if (index != 0 || !awaitsFirstCard) PlayCardAnim();
}

void BoxGacha3DController::PlayCardAnim() {
    EndBoxAnim();
    cardAnim->Object().SetActive(true);
    cardAnim->Stop();
    const bool isLegendary = card3D->CardRarity == CardRarity::Legendary;
    cardAnim->Play(isLegendary ? "CardAnim_Legendary" : "CardAnim_Normal");
    cardAnim->PoseNow();
    if (!isLegendary) return;
    BGLegendary->Object().SetActive(true);
    BGLegendary->SetPicture(CardSystemController::GetSpriteRGB("BGLegendary"));
    const auto fade = [this](float alpha) { BGLegendary->SetColour(Colour::White().WithAlpha(alpha)); };
    fade(0);
    Tween::KillAllOf(*BGLegendary);
    constexpr float kFadeSeconds = 1, kSecondsBeforeFade = 0.5f;
    Tween::Run(*BGLegendary, kFadeSeconds, fade).Delay(kSecondsBeforeFade);
}

// The clip of a card calls this at its end, and the popup calls it when the player taps before the end. If he
// taps before the box has burst, the first card appears at once.
void BoxGacha3DController::EndCardAnim() {
    if (awaitsFirstCard) PlayCardAnim();
    cardAnim->Play(card3D->CardRarity == CardRarity::Legendary ? "CardAnim_Legendary_End"
                                                               : "CardAnim_Normal_End");
}

void BoxGacha3DController::ShowAllCard() {
    EndBoxAnim();
    cardAnim->Object().SetActive(false);
}

}  // namespace Orvale
