#include "meta/cards/card_system_controller.h"

#include <algorithm>
#include <array>
#include <limits>

#include "config/config_manager.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/cards/config_card_awaken.h"
#include "config/tables/screens/config_icon_on_map_ui.h"
#include "core/atlas_loader.h"
#include "engine/core/time.h"
#include "engine/data/content_bundle.h"
#include "engine/data/settings_store.h"
#include "engine/text/text.h"
#include "engine/ui/palette.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "loading/download_manager.h"
#include "meta/boxes/scene/box_gacha_3d_controller.h"
#include "meta/cards/screens/card_info_view.h"
#include "meta/power/power_calculate.h"
#include "services/account/google_achievement_manager.h"
#include "services/analytics/firebase_crashlytics.h"
#include "terms/gun_mastery.h"
#include "terms/shared_text.h"
#include "ui/resource_string_controller.h"

namespace Orvale {

using namespace engine;

DESCRIBE(CardInfo, NewOpen, NewSelect, Level, Quantity)
DESCRIBE(CardSystemController, Unlocked, IsCheat, CheatPercent, GetNewCard, CountUpgradable)

namespace {

constexpr StoredText kCollection{"dic_active_card"};
constexpr std::array kRarityWords{"common", "uncommon", "rare", "legend"};  // in the names of pictures
constexpr int kHighestFrame = 5;                                            // there are frames from 1 to 5
// The names of the four rarities begin at kFirstRarityText.
constexpr int kUnlockGunText = 101720, kFirstRarityText = 101721;

const ConfigCardRecord* CardRow(int id) { return ConfigManager::instance()->ConfigCard()->GetConfigById(id); }

// Whether the spare copies are enough for the next level. A cost of 0 means that there is no next level.
bool PaysForNextLevel(const ConfigCardRecord& card, const CardInfo& info) {
    const int cost = card.GetCardUpgrade(info.Level);
    return cost >= 1 && info.Quantity >= cost && info.Level < std::numeric_limits<int>::max();
}

// What the card would be after an upgrade. Nothing is bought.
CardInfo AfterUpgrade(const ConfigCardRecord& card, CardInfo info, bool upgradeAll) {
    while (PaysForNextLevel(card, info)) {
        info.Quantity -= card.GetCardUpgrade(info.Level);
        ++info.Level;
        if (!upgradeAll) break;
    }
    return info;
}

CardCollection ReadCollection(Space space) {
    CardCollection cards;
    const auto read = [&](const Value& stored) {
        for (const auto& [name, info] : stored.AsObject()) {
            const auto id = ParseInt(name);
            if (!id) throw Error(name + " is not a card");
            FromJson(cards[*id], info.ToJson());
        }
    };
    return kCollection.ReadJson(read, space) ? cards : CardCollection();
}

void WriteCollection(const CardCollection& cards, Space space) {
    std::vector<std::string> members;
    for (const auto& [id, info] : cards) members.push_back('"' + std::to_string(id) + "\":" + ToJson(info));
    kCollection.Set('{' + Join(members, ",") + '}', space);
}

// Waits until the bundle is downloaded. Null if it can't be read.
Routine<std::shared_ptr<const ContentBundle>> CachedCardBundle(const char* name) {
    co_await Until([name] { return DownloadManager::Instance()->IsBundleCached(name); });
    co_await DownloadManager::Instance()->WaitDownload(name);
    co_return DownloadManager::Instance()->GetBundle(name);
}

}  // namespace

// ---- Loading

void CardSystemController::Init() { StartRoutine(LoadContent()); }

// Waits until the player has won the mission that unlocks cards. Then it waits for the two bundles that
// contain the pictures and the effects.
Routine<> CardSystemController::LoadContent() {
    FirebaseCrashlytics::Log("card system load bundle");
    co_await Until([] {
        return DSystem::instance() && DSystem::instance()->gameCurState >= GameState::GAME_STATE_LOADING_MAP;
    });
    unlockMission =
        ConfigManager::instance()->configIconOnMapUI()->GetMissionUnlockByFunctionName("CardSystem");
    co_await Until(
        [this] { return DSystem::instance()->userData->BattleCompletedVal().Max() >= unlockMission; });

    const auto cards = co_await CachedCardBundle(BUNDLE);
    if (!cards) co_return;
    RGB_Atlas = cards->Load<PictureAtlas>("RGB_Atlas");
    RGBA_Atlas = cards->Load<PictureAtlas>("RGBA_Atlas");
    CardAtlas = cards->Load<PictureAtlas>("Card_Atlas");
    for (const auto& atlas : {RGB_Atlas, RGBA_Atlas, CardAtlas}) AtlasLoader::CacheAtlasCDN(atlas);

    const auto awakenings = co_await CachedCardBundle(AWAKEN_BUNDLE);
    if (!awakenings) co_return;
    plain.templates = cards->Load<CardActivityScriptableObject>("CardActivityScriptableObject");
    awakened.templates =
        awakenings->Load<CardAwakenActivityScriptableObject>("CardAwakenActivityScriptableObject");
    BoxGacha3DController::Create(*cards->Load<Template>("BoxGacha3DController"));
}

// `Unlocked` changes only on the map, so cards never begin to act in the middle of a battle.
void CardSystemController::OnFrame() {
    if (!CardAtlas) return;
    const DSystem& game = *DSystem::instance();
    if (game.gameCurState == GameState::GAME_STATE_MAP)
        Unlocked = EventShortTimeController::IsInSpecialSpace() ||
                   game.userData->BattleCompletedVal().Max() >= unlockMission;
    Advance(plain, Time::Delta());
    Advance(awakened, Time::Delta());
}

// ---- The collection

CardCollection& CardSystemController::DicActiveCard(Space space) {
    auto& cards = MeansEvent(space) ? EST_dicActiveCard : dicActiveCard;
    if (!cards) cards = ReadCollection(space);
    return *cards;
}

void CardSystemController::SetDicActiveCard(CardCollection cards, Space space) {
    WriteCollection(cards, space);
    auto& old = MeansEvent(space) ? EST_dicActiveCard : dicActiveCard;
    old.reset();  // DicActiveCard reads the new cards when they are needed
}

void CardSystemController::SaveData() {
    WriteCollection(DicActiveCard(), Space::Current);
    SettingsStore::Flush();
}

std::vector<CardSystemController::OwnedCard> CardSystemController::OwnedCards() {
    std::vector<OwnedCard> cards;
    for (const auto& [id, info] : DicActiveCard())
        if (const auto* record = CardRow(id)) cards.push_back({record, info});
    return cards;
}

CardInfo CardSystemController::GetCardInfoByID(int idCard) {
    const CardInfo* info = DicActiveCard().Find(idCard);
    return info ? *info : CardInfo();
}

void CardSystemController::GetNewCard(int idCard, int cardNum) {
    const ConfigCardRecord* card = CardRow(idCard);
    if (!card) return;
    if (CardInfo* info = DicActiveCard().Find(idCard)) {
        info->Quantity = AddClamped(info->Quantity, cardNum);
    } else {
        // The first call of powerCalculate counts the power of all cards that the player owns at this moment.
        // So it must come before he owns the new card, or AddNewCard would count this card twice.
        PowerCalculate& rating = GunSystem::instance()->powerCalculate();
        DicActiveCard()[idCard] = {.NewOpen = true, .NewSelect = true, .Level = 1, .Quantity = cardNum};
        rating.AddNewCard(idCard, /*level=*/1);
        if (card->CardRarity == CardRarity::Rare)
            GoogleAchievementManager::Unlock(AchievementName::DrawRareCard);
        if (card->CardRarity == CardRarity::Legendary)
            GoogleAchievementManager::Unlock(AchievementName::DrawLegendaryCard);
    }
    SaveData();
    if (const auto screen = CardInfoView::Instance(); screen && screen->Object().IsActive())
        screen->SpawnCard();
}

void CardSystemController::SelectNewCard(int idCard) {
    CardInfo* info = DicActiveCard().Find(idCard);
    if (!info || !info->NewSelect) return;
    info->NewSelect = false;
    SaveData();
}

void CardSystemController::RemoveCard(int idCard) {
    DicActiveCard().erase(idCard);
    SaveData();
}

void CardSystemController::RemoveAllCard() {
    DicActiveCard().clear();
    SaveData();
}

// In spite of its name, this returns what is missing, and an empty text for an unlocked card.
std::string CardSystemController::IsUnlocked(const ConfigCardRecord& card) const {
    const auto& system = DSystem::instance();
    const bool waitsForMission = card.MissionUnlock >= 1 &&
                                 !system->userData->BattleCompletedVal().Contains(card.MissionUnlock) &&
                                 !*CheatUnlockAllCards;
    if (waitsForMission) return Format("{0} {1}", DUtil::GetString(SharedText::kMission), card.MissionUnlock);
    // A card that makes certain guns stronger is of no use before the player owns one of them.
    const auto isOwned = [&](GUNID gun) { return system->CheckHaveGun(Index(gun)); };
    for (const GunMastery& mastery : kGunMasteries)
        if (mastery.stat == card.CardStat && std::ranges::none_of(mastery.guns, isOwned))
            return ToUpper(DUtil::GetString(kUnlockGunText));
    return {};
}

// ---- Levels

bool CardSystemController::CanUpgrade(int idCard) {
    const CardInfo* info = DicActiveCard().Find(idCard);
    return Unlocked && info && CardRow(idCard) && PaysForNextLevel(*CardRow(idCard), *info);
}

int CardSystemController::CountUpgradable() {
    return static_cast<int>(
        std::ranges::count_if(DicActiveCard(), [this](const auto& card) { return CanUpgrade(card.first); }));
}

bool CardSystemController::ConsumeCard(int idCard, int cardNum) {
    CardInfo* info = DicActiveCard().Find(idCard);
    if (!Unlocked || !info || info->Quantity < cardNum) return false;
    info->Quantity -= cardNum;
    return true;
}

void CardSystemController::UpgradeCard(int idCard) {
    if (!Unlocked) return;
    PowerCalculate& rating = GunSystem::instance()->powerCalculate();
    if (CardInfo* info = DicActiveCard().Find(idCard)) {
        ++info->Level;
        rating.AddNewCard(idCard, info->Level);  // in spite of its name, this also counts new levels
    }
    SaveData();
}

int CardSystemController::BuyLevels(const ConfigCardRecord& card, bool upgradeAll) {
    const SettingsStore::OneFlush together;  // writes all levels to the disk at once
    int levels = 0;
    for (; (upgradeAll || levels == 0) && CanUpgrade(card.ID); ++levels) {
        ConsumeCard(card.ID, card.GetCardUpgrade(GetCardInfoByID(card.ID).Level));
        UpgradeCard(card.ID);
    }
    return levels;
}

std::vector<CardUpgrade> CardSystemController::BuyLevels(const std::vector<const ConfigCardRecord*>& cards,
                                                         bool upgradeAll) {
    std::vector<CardUpgrade> risen;
    Trade{}.Make([&] {
        for (const ConfigCardRecord* card : cards) {
            const CardInfo before = GetCardInfoByID(card->ID);
            if (BuyLevels(*card, upgradeAll) > 0) risen.push_back({card, before, GetCardInfoByID(card->ID)});
        }
    });
    return risen;
}

bool CardUpgrade::Awakens() const {
    return CardSystemController::AwakenLevel(card->ID, after.Level) >
           CardSystemController::AwakenLevel(card->ID, before.Level);
}

int CardSystemController::AwakenLevel(int idCard, int level) {
    return ConfigManager::instance()->ConfigCardAwaken()->GetLevelAwakenByCardIDAndLevel(idCard, level);
}

int CardSystemController::NextUpgradeAwakenLevel(const ConfigCardRecord& card, bool upgradeAll) {
    return AwakenLevel(card.ID, AfterUpgrade(card, Instance()->GetCardInfoByID(card.ID), upgradeAll).Level);
}

bool CardSystemController::WillChangeAwakenLevelNextUpgrade(const ConfigCardRecord& card, bool upgradeAll) {
    return AwakenLevel(card.ID, Instance()->GetCardInfoByID(card.ID).Level) <
           NextUpgradeAwakenLevel(card, upgradeAll);
}

// In spite of its name, this returns a share: 0.12 for 12 %.
float CardSystemController::CalculateCardPowerBonusPercent(const CardCollection& cards, bool forceGetBase) {
    float percent = 0;
    for (const auto& [id, info] : cards)
        if (const auto* card =
                forceGetBase ? ConfigManager::instance()->Base_ConfigCard()->GetConfigById(id) : CardRow(id))
            percent += card->GetPowerIncrease(info.Level);
    return percent / 100;
}

// ---- Pictures and words

Ref<Picture> CardSystemController::GetSpriteRGB(std::string_view name) {
    return Instance() && Instance()->RGB_Atlas ? Instance()->RGB_Atlas->Find(name) : nullptr;
}

// Some screens show cards and boxes as rewards long before the bundle with the cards is there. So the
// pictures that they need are also in an atlas that belongs to the game itself.
Ref<Picture> CardSystemController::GetSpriteRGBA(std::string_view name) {
    const Sprite fromBundle = IsRGBAAtlasLoaded() ? Instance()->RGBA_Atlas->Find(name) : nullptr;
    return fromBundle ? fromBundle : PictureAtlas::Named("UAtlas/Cards")->Find(name);
}

Ref<Picture> CardSystemController::GetSpriteCard(std::string_view image) {
    if (!Instance() || !Instance()->CardAtlas) return nullptr;
    // A card whose picture is missing shows that of the card "Body Shield".
    const Sprite picture = Instance()->CardAtlas->Find(ToLower(image));
    return picture ? picture : Instance()->CardAtlas->Find("body shield");
}

Ref<Picture> CardSystemController::GetSpriteFrame(int awakenLevel) {
    return awakenLevel < 1 ? nullptr
                           : GetSpriteRGBA(Format("img_frame_lv0{0}", std::min(awakenLevel, kHighestFrame)));
}

Ref<Picture> CardSystemController::GetSpriteBGCard(CardRarity rarity) {
    return rarity <= CardRarity::Legendary ? GetSpriteRGBA(Format("card_bg_{0}", kRarityWords[Index(rarity)]))
                                           : nullptr;
}

Ref<Picture> CardSystemController::GetSpriteTagCard(CardRarity rarity) {
    return rarity <= CardRarity::Legendary
               ? GetSpriteRGBA(Format("card_tag_{0}", kRarityWords[Index(rarity)]))
               : nullptr;
}

Colour CardSystemController::ColourOf(CardRarity rarity) {
    constexpr std::array kColours{Palette::QuietText, Palette::Uncommon, Palette::Rare, Palette::Legendary};
    return kColours[rarity <= CardRarity::Legendary ? Index(rarity) : 0];
}

std::string CardSystemController::GetCardRarity_Localized(CardRarity rarity) {
    return rarity <= CardRarity::Legendary ? DUtil::GetString(kFirstRarityText + Index(rarity)) : "";
}

std::string CardSystemController::NameOf(const ConfigCardRecord& card) {
    return ResourceStringController::GetLocalizedString(card.Name, "");
}

}  // namespace Orvale
