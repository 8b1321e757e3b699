#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "core/singleton_behaviour.h"
#include "engine/core/per_run.h"
#include "engine/render/picture_atlas.h"
#include "game/save/stored_value.h"
#include "meta/cards/battle/card_activity.h"
#include "meta/cards/card_info.h"
#include "terms/card_rarity.h"
#include "terms/card_stat.h"

namespace Orvale {

class PlayerController;
class ZombieBase;
struct ConfigCardRecord;

// The player's ability cards: which he owns, their levels and pictures, and how they act in a battle. See
// docs/cards.md.
class CardSystemController : public SingletonBehaviour<CardSystemController> {
    DESCRIBED(SingletonBehaviour)
public:
    using Sprite = engine::Ref<engine::Picture>;
    static constexpr int kFrameOrder = -10;  // before most other components
    static constexpr const char *BUNDLE = "CardSystem.qzobj", *AWAKEN_BUNDLE = "CardAwakenSystem.qzobj";

    // Whether the player has unlocked the feature, and its pictures are downloaded. Before that he can get
    // cards, but they don't act, and their screens are closed.
    bool Unlocked = false;
    static bool IsOpen() { return Instance() && Instance()->Unlocked; }

    // ---- The collection. A card that is not in the table stays in the collection, but has no effect.
    struct OwnedCard {
        const ConfigCardRecord* record;
        CardInfo info;
    };
    CardCollection& DicActiveCard(Space space = Space::Current);  // all cards that the player owns
    // Replaces all cards, when another save is loaded or the Outbreak event is reset.
    void SetDicActiveCard(CardCollection cards, Space space = Space::Current);
    std::vector<OwnedCard> OwnedCards();       // only the cards that are in the table
    CardInfo GetCardInfoByID(int idCard);      // level 0 for a card that the player doesn't own
    void GetNewCard(int idCard, int cardNum);  // gives the player copies of a card
    void SelectNewCard(int idCard);            // the player has looked at the card: its "new" mark disappears
    void RemoveCard(int idCard);               // a cheat for testers, as is RemoveAllCard
    void RemoveAllCard();
    void SaveData();
    // In spite of its name, this tells what the player has to do before boxes can contain this card, for
    // example "Mission 12". An empty text means that the card is unlocked.
    std::string IsUnlocked(const ConfigCardRecord& card) const;
    static inline engine::PerRun<bool> CheatUnlockAllCards;  // for testers: cards don't wait for missions
    // If winning this mission has unlocked a card that the player doesn't own yet, shows it and returns true.
    // `onNext` is called when he goes on.
    static bool ShowCardUnlockedAt(int mission, std::function<void()> onNext);

    // ---- Levels. Further copies of a card pay for its next level. If the table says that a level costs 0
    // copies, there is no higher one.
    bool CanUpgrade(int idCard);
    int CountUpgradable();                      // how many cards can be upgraded now
    bool ConsumeCard(int idCard, int cardNum);  // only takes the copies
    void UpgradeCard(int idCard);               // only raises the level
    // Pays for the next level and raises the card. With `upgradeAll`, this goes on as long as there are
    // enough copies. Returns the number of levels.
    int BuyLevels(const ConfigCardRecord& card, bool upgradeAll);
    // Does the same for several cards in one saved step, and returns those whose level has risen.
    std::vector<CardUpgrade> BuyLevels(const std::vector<const ConfigCardRecord*>& cards, bool upgradeAll);
    // At some levels a card awakens, which means that it gets a second effect or a stronger one. The awaken
    // level counts how often this has happened; -1 stands for a card that never awakens.
    static int AwakenLevel(int idCard, int level);
    // The awaken level that the next upgrade would bring, and whether it is higher than the present one.
    static int NextUpgradeAwakenLevel(const ConfigCardRecord& card, bool upgradeAll);
    static bool WillChangeAwakenLevelNextUpgrade(const ConfigCardRecord& card, bool upgradeAll);
    // How much the levels of the cards raise the player's power. In spite of the names, the results are
    // shares: 0.12 is 12 %. With `forceGetBase`, the values come from the table of the normal game, even in
    // the Outbreak event.
    float CardPowerBonusPercent() {
        return CalculateCardPowerBonusPercent(DicActiveCard(), /*forceGetBase=*/false);
    }
    static float CalculateCardPowerBonusPercent(const CardCollection& cards, bool forceGetBase);

    // ---- Pictures. Most of them are null until the bundle with the cards is downloaded.
    static Sprite GetSpriteRGB(std::string_view name);   // from the atlas of pictures without transparency
    static Sprite GetSpriteRGBA(std::string_view name);  // from the atlas of pictures with transparency
    static bool IsRGBAAtlasLoaded() { return Instance() && Instance()->RGBA_Atlas; }
    static Sprite GetSpriteCard(std::string_view image);  // what the card itself shows
    static Sprite GetSpriteFrame(int awakenLevel);        // null for a card that has not awakened
    static Sprite GetSpriteBGCard(CardRarity rarity);     // the background of the card
    static Sprite GetSpriteTagCard(CardRarity rarity);    // the tag on which the rarity is written
    static engine::Colour ColourOf(CardRarity rarity);
    static std::string GetCardRarity_Localized(CardRarity rarity);
    static std::string NameOf(const ConfigCardRecord& card);

    // ---- In battle (battle/card_activation.cpp). Each card has a stat, which names its effect. The battle
    // asks for the card by its stat, at the moment when the card should act. Nothing starts while the feature
    // is locked.
    static bool ContainCard(CardStat stat);       // whether the player owns the card
    static bool GetCardActivated(CardStat stat);  // whether the card's first effect is running

    // These functions start the effect of a card, and return null if it doesn't start:
    // - ActiveCard starts it only if the card's chance and its cooldown allow it.
    // - ActiveCardImmediate always starts it, even for a card that the player doesn't own.
    // - ActiveCardAwaken starts the second effect, which the card got when it awakened. This effect has a
    //   chance and a cooldown of its own.
    static engine::Ref<CardActivity> ActiveCard(CardStat stat, PlayerController* player, ZombieBase* zombie);
    static engine::Ref<CardActivity> ActiveCardImmediate(CardStat stat, PlayerController* player,
                                                         ZombieBase* zombie);
    static engine::Ref<CardAwakenActivity> ActiveCardAwaken(CardStat stat, PlayerController* player,
                                                            ZombieBase* zombie);
    // The same for cards whose effect is only a number. The first function returns what the card adds to
    // `inputValue`, and the second the number of the awakened effect. Both return 0 if the effect doesn't
    // start. Each call uses the card's chance and cooldown, so ask only once for each event.
    static double ActiveCard(CardStat stat, double inputValue);
    static double ActiveCardAwaken(CardStat stat);
    static double GetDamageMultiply();  // turns a damage value of the card tables into the damage of a hit
    void PoolObjectInBattle();          // makes the effects that the next battle may need
    void DespawnAll();                  // ends all effects

    // The running effects of one family. There are two families: `plain` for the first effects of cards, and
    // `awakened` for the second ones.
    struct Family {
        std::vector<engine::Ref<CardEffect>> live;  // in the order in which they started
        std::map<CardStat, float> lockTime;         // the seconds that are left of the cards' cooldowns
        std::set<CardStat> missed;                  // stats without a template, which are reported only once
        engine::Ref<CardTemplates> templates;
    };
    Family plain, awakened;
    // A cheat for testers. While it is on, each card acts with a chance of `CheatPercent`.
    bool IsCheat = false;
    float CheatPercent = 100;

private:
    void Init() override;
    void OnFrame() override;
    engine::Routine<> LoadContent();

    static std::optional<OwnedCard> Owned(CardStat stat);  // the player's card with this stat
    bool Rolls(float percent) const;                       // true with a chance of `percent`
    // Starts the card's first effect, without asking for its chance or its cooldown.
    engine::Ref<CardActivity> Start(const ConfigCardRecord& card, int level, PlayerController* player,
                                    ZombieBase* zombie);
    engine::Ref<CardEffect> Spawn(Family& family, CardStat stat);  // takes a copy of the effect from the pool
    // Starts the copy, and shows the card's icon on the HUD.
    void Begin(Family& family, CardEffect& effect, PlayerController* player, ZombieBase* zombie);
    void Advance(Family& family, float seconds);      // moves the effects and the cooldowns on
    void Retire(Family& family, CardEffect& effect);  // ends the effect and gives it back to the pool

    // The cards of the normal game, and those of the Outbreak event. Empty until they are needed.
    std::optional<CardCollection> dicActiveCard, EST_dicActiveCard;
    engine::Ref<engine::PictureAtlas> CardAtlas, RGB_Atlas, RGBA_Atlas;
    int unlockMission = 0;  // the mission that unlocks the feature
};

}  // namespace Orvale
