#include "ui/parts/reward_cell.h"

#include <algorithm>
#include <array>

#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/ui/palette.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "guns/gun_skin_manager.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/cards/card_system_controller.h"
#include "ui/gui_manager.h"
#include "ui/parts/tool_tip.h"

namespace Orvale {

DESCRIBE(RewardCell, Picture, Text, Claimed, Locked, OnPress)

namespace {

using Kind = Prize::Kind;

// Prizes whose kind alone tells their picture and name.
struct PlainPrize {
    Kind kind;
    const char* sprite;
    int name;     // the number of a text, for example "Hijack ticket"
    int use = 0;  // the number of a text that tells what the prize is for; 0 for none
};
constexpr PlainPrize kPlainPrizes[] = {{Kind::Cash, "Icon_Money0", 28042},
                                       {Kind::Gold, "Icon_Gold0", 101845},
                                       {Kind::HijackTicket, "ticket_hijack", 102597, 102598},
                                       {Kind::RaidBossTicket, "ticket_raidBoss", 102599, 102600},
                                       {Kind::LuckySpinnerTicket, "ticket_luckySpinner", 102601, 102602},
                                       {Kind::WheelTicket, "wheel_ticket_01", 28201, 102380},
                                       {Kind::Coin, "EST_Coin", 28202, 102568},
                                       {Kind::Crystal, "ELO_Crystal", 102654, 102662}};

const PlainPrize* PlainOf(const Prize& prize) {
    const auto* const found = std::ranges::find(kPlainPrizes, prize.kind, &PlainPrize::kind);
    return found == std::end(kPlainPrizes) ? nullptr : found;
}

constexpr int kCardsText = 102233;  // "Cards"

bool IsGunOrSkin(const Prize& prize) { return prize.kind == Kind::Skin || prize.kind == Kind::Gun; }

}  // namespace

void RewardCell::Begin(const Prize& prize, Rarity rarity) {
    shown = std::make_shared<const Prize>(prize);
    Object().SetActive(true);
    if (const auto tile = Get<engine::Image>()) tile->SetColour(ColourOf(rarity));
    SetMark(Mark::None);
}

void RewardCell::ShowUnknownSkin(Rarity rarity) {
    constexpr int kAnySkinText = 28204;  // "A skin"
    Begin({}, rarity);
    Picture->SetPicture("Icons/Events/AnySkin");
    Text->SetTextId(kAnySkinText);
}

void RewardCell::Show(const Prize& prize, std::optional<Rarity> rarity) {
    Begin(prize, rarity.value_or(WorthOf(prize)));
    ShowPicture(*Picture, prize);
    const std::string amount = AmountOf(prize);
    Text->SetText(amount.empty() ? NameOf(prize) : amount);
}

void RewardCell::SetMark(Mark mark) {
    Claimed->SetActive(mark == Mark::Claimed);
    Locked->SetActive(mark == Mark::Locked);
    if (const auto tile = Get<engine::Image>()) tile->SetGrey(mark == Mark::Claimed);
}

void RewardCell::OnPress() { ShowTip(Object(), *shown); }

// ---- A prize's look and words

void RewardCell::ShowPicture(engine::Image& image, const Prize& prize) {
    if (IsGunOrSkin(prize)) return GUIManager::instance()->LoadSpriteGunOrSkin(image, prize.item);
    if (prize.kind == Kind::Nothing) return image.SetPicture(engine::Ref<engine::Picture>());
    // Prizes that are not plain are boxes and cards. Cards come in a box, too.
    const PlainPrize* const plain = PlainOf(prize);
    image.SetPicture(plain ? GUIManager::instance()->GetSpriteRGBA(plain->sprite)
                           : CardSystemController::GetSpriteRGBA(OwedPrizes::BoxOf(prize).boxImage));
}

std::string RewardCell::NameOf(const Prize& prize) {
    if (IsGunOrSkin(prize)) {
        const auto [gun, skin] = GunSkinManager::GunAndSkinOf(prize.item);
        return DUtil::GetString(GunSkinManager::GetNameID(gun, skin));
    }
    if (const PlainPrize* const plain = PlainOf(prize)) return DUtil::GetString(plain->name);
    if (prize.kind == Kind::Cards)
        return engine::Format("{0}: {1}", DUtil::GetString(kCardsText),
                              CardSystemController::GetCardRarity_Localized(CardRarity{prize.id}));
    return prize.kind == Kind::Nothing ? "" : OwedPrizes::BoxOf(prize).boxName;
}

std::string RewardCell::AmountOf(const Prize& prize) {
    const bool isSingle = IsGunOrSkin(prize) || (prize.kind == Kind::Box && prize.amount < 2);
    if (isSingle) return {};
    return (prize.kind == Kind::Box ? "x" : "") + DUtil::GetStringFormatNum(prize.amount);
}

Rarity RewardCell::WorthOf(const Prize& prize) {
    switch (prize.kind) {
        case Kind::Cards:
            return Rarity{prize.id};  // the id of cards is their rarity
        case Kind::Gold:
            return Rarity::Uncommon;
        case Kind::Box:
        case Kind::PackBox:
            return Rarity::Rare;
        case Kind::Skin:
        case Kind::Gun:
            return Rarity::Legendary;
        case Kind::Crystal:
            return Rarity::Mythical;
        default:
            return Rarity::Common;
    }
}

engine::Colour RewardCell::ColourOf(Rarity rarity) {
    using namespace engine::Palette;
    constexpr std::array kColours{Common, Uncommon, Rare, Legendary, Mythical};
    return kColours[engine::Index(rarity)];
}

void RewardCell::ShowTip(engine::SceneObject& cell, const Prize& prize) {
    const auto canvas = cell.GetAbove<engine::Canvas>();
    if (!canvas || prize.kind == Kind::Nothing) return;
    if (prize.kind == Kind::Skin) {
        const auto [gun, skin] = GunSkinManager::GunAndSkinOf(prize.item);
        ToolTip::Instance()->ShowGunSkinToolTip(canvas->Object(), cell, ToolTip::GUN_SKIN_REWARD_OFFSET,
                                                DSystem::instance()->GetGunID(gun), skin);
    } else if (prize.kind == Kind::Box) {
        ToolTip::Instance()->ShowBoxToolTip(canvas->Object(), cell, ToolTip::BOX_REWARD_OFFSET, prize.id);
    } else {
        const PlainPrize* const plain = PlainOf(prize);
        ToolTip::Instance()->ShowThingToolTip(
            canvas->Object(), cell, ToolTip::BOX_REWARD_OFFSET,
            {NameOf(prize), AmountOf(prize), plain && plain->use ? DUtil::GetString(plain->use) : ""});
    }
}

}  // namespace Orvale
