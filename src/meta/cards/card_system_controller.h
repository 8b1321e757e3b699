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

// The player's ability cards: what he owns, their pictures, and what they start in a battle. docs/cards.md
class CardSystemController : public SingletonBehaviour<CardSystemController> {
    DESCRIBED(SingletonBehaviour)
public:
    using Sprite = engine::Ref<engine::Picture>;
    static constexpr int kFrameOrder = -10;
    static constexpr const char *BUNDLE = "CardSystem.qzobj", *AWAKEN_BUNDLE = "CardAwakenSystem.qzobj";

    bool Unlocked = false;  // for screens and battles; he can be given cards at any time
    static bool IsOpen() { return Instance() && Instance()->Unlocked; }

    // ---- The collection. Ids that the table lacks are kept and ignored.
    struct OwnedCard {
        const ConfigCardRecord* record;
        CardInfo info;
    };
    CardCollection& DicActiveCard(Space space = Space::Current);
    void SetDicActiveCard(CardCollection cards, Space space = Space::Current);
    std::vector<OwnedCard> OwnedCards();
    CardInfo GetCardInfoByID(int idCard);  // all zero for one that he lacks
    void GetNewCard(int idCard, int cardNum);
    void SelectNewCard(int idCard);
    void RemoveCard(int idCard);
    void RemoveAllCard();
    void SaveData();
    // What the player has to do first to get this card; empty for one that boxes can already hold.
    std::string IsUnlocked(const ConfigCardRecord& card) const;
    static inline engine::PerRun<bool> CheatUnlockAllCards;
    // Presents the first card that this mission unlocks and that the player lacks; false without one.
    static bool ShowCardUnlockedAt(int mission, std::function<void()> onNext);

    // ---- Levels. A level that costs no copy is the highest.
    bool CanUpgrade(int idCard);
    int CountUpgradable();
    bool ConsumeCard(int idCard, int cardNum);
    void UpgradeCard(int idCard);  // raises, counts and saves; the caller has paid
    // Pays for one level, or for all that the copies are enough for. Gives how many.
    int BuyLevels(const ConfigCardRecord& card, bool upgradeAll);
    // The same for several cards in one step; gives those that have risen.
    std::vector<CardUpgrade> BuyLevels(const std::vector<const ConfigCardRecord*>& cards, bool upgradeAll);
    static int AwakenLevel(int idCard, int level);
    static int NextUpgradeAwakenLevel(const ConfigCardRecord& card, bool upgradeAll);
    static bool WillChangeAwakenLevelNextUpgrade(const ConfigCardRecord& card, bool upgradeAll);
    float CardPowerBonusPercent() { return CalculateCardPowerBonusPercent(DicActiveCard(), false); }
    static float CalculateCardPowerBonusPercent(const CardCollection& cards, bool forceGetBase);  // 0.12: 12%

    // ---- Pictures; absent until the bundle is there
    static Sprite GetSpriteRGB(std::string_view name);
    static Sprite GetSpriteRGBA(std::string_view name);
    static bool IsRGBAAtlasLoaded() { return Instance() && Instance()->RGBA_Atlas; }
    static Sprite GetSpriteCard(std::string_view image);
    static Sprite GetSpriteFrame(int awakenLevel);  // none below 1
    static Sprite GetSpriteBGCard(CardRarity rarity);
    static Sprite GetSpriteTagCard(CardRarity rarity);
    static engine::Colour ColourOf(CardRarity rarity);
    static std::string GetCardRarity_Localized(CardRarity rarity);
    static std::string NameOf(const ConfigCardRecord& card);

    // ---- In battle (battle/card_activation.cpp). Nothing starts while the cards are locked.
    static bool ContainCard(CardStat stat);
    static bool GetCardActivated(CardStat stat);
    static engine::Ref<CardActivity> ActiveCard(CardStat stat, PlayerController* player, ZombieBase* zombie);
    static engine::Ref<CardActivity> ActiveCardImmediate(CardStat stat, PlayerController* player,
                                                         ZombieBase* zombie);
    static engine::Ref<CardAwakenActivity> ActiveCardAwaken(CardStat stat, PlayerController* player,
                                                            ZombieBase* zombie);
    // What a card adds to a value, else 0. Asking is a full activation, with its roll and its cooldown.
    static double ActiveCard(CardStat stat, double inputValue);
    static double ActiveCardAwaken(CardStat stat);
    static double GetDamageMultiply();  // of a card's damage values
    void PoolObjectInBattle();
    void DespawnAll();

    // One for the plain cards and one for what awakening adds.
    struct Family {
        std::vector<engine::Ref<CardEffect>> live;  // in the order they started
        std::map<CardStat, float> lockTime;         // seconds
        std::set<CardStat> missed;                  // whose missing template has been reported
        engine::Ref<CardTemplates> templates;
    };
    Family plain, awakened;
    bool IsCheat = false;  // every chance is CheatPercent
    float CheatPercent = 100;

private:
    void Init() override;
    void OnFrame() override;
    engine::Routine<> LoadContent();

    static std::optional<OwnedCard> Owned(CardStat stat);
    bool Rolls(float percent) const;
    engine::Ref<CardActivity> Start(const ConfigCardRecord& card, int level, PlayerController* player,
                                    ZombieBase* zombie);
    engine::Ref<CardEffect> Spawn(Family& family, CardStat stat);
    void Begin(Family& family, CardEffect& effect, PlayerController* player, ZombieBase* zombie);
    void Advance(Family& family, float seconds);
    void Retire(Family& family, CardEffect& effect);

    std::optional<CardCollection> dicActiveCard, EST_dicActiveCard;
    engine::Ref<engine::PictureAtlas> CardAtlas, RGB_Atlas, RGBA_Atlas;
    int unlockMission = 0;
};

}  // namespace Orvale
