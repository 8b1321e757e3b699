#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/core/describe.h"
#include "meta/power/card_share.h"

namespace Orvale {

// What the player's power consists of. In the names, "PerOne" means a share: 0.2 is 20 %.
struct PowerCalculateData {
    DESCRIBED_RECORD()
    // The ids of the things that have been counted. Their value is always 1.
    using Counted = std::map<std::string, int>;

    double BaseRankPower = 0;  // in spite of its name the power from gun level and rank together
    // The sums of what the player's guns, skins, collections and cards add.
    double BaseGunBonusPerOne = 0, BaseSkinBonusPerOne = 0, BaseSkinCollectionBonusPerOne = 0,
           BaseCardBonusPerOne = 0;
    Counted dicGunPowerCaches, dicSkinPowerCaches, dicSkinCollectionPowerCaches, dicCardPowerCaches;
};

// Computes the player's power: the power from his gun level and rank, multiplied by one factor each for his
// guns, skins, collections and cards. Each of these things is counted once, when the player gets it.
// GunSystem has the object for the player's own power. It is stored only together with the save. Otherwise,
// if the process were killed in between, the power could contain something that the save doesn't.
class PowerCalculate {
public:
    static constexpr const char* PREF_KEY = "PowerCalculateNew";
    static constexpr const char* EST_PREF_KEY = "EST_PowerCalculateNew";  // the power in the Outbreak

    PowerCalculate() = default;
    explicit PowerCalculate(const PowerCalculateData& data, CardLevels cards = {});  // for another save

    void LoadData();             // computes the data anew if they are missing or damaged
    void SaveData();             // the caller, DSystem::SaveGameLocal, writes them to the disk
    PowerCalculateData& Data();  // there is one set for the usual game and one for the Outbreak
    static PowerCalculateData OfPossessions();  // computed anew from everything that the player owns

    // `power` is the power from gun level and rank together.
    void SetRankPower(double power) { Data().BaseRankPower = power; }
    void AddNewGun(int gunId);
    void AddNewSkin(const std::string& gunName, int skinIndex);  // call it before the player owns the skin
    void AddNewSkinCollection(int collectionId);
    void AddNewCard(int cardId, int level);

    double GetFinalPower();  // the power without the estimate that GetFinalPowerUI adds
    // The power that players see. It also contains an estimate of what the cards do in battle.
    double GetFinalPowerUI() { return WithCards(GetFinalPower()); }
    double GetAllCardsPowerPerOne() const;  // the estimate for the cards, as a share: see CardShareOf

    // The factors for guns and skins whose bonuses add up to `sum`.
    double GetBonusByGunPercent(double sum) const { return PoolFactor(gunPoolValPerOne, sum); }
    double GetBonusBySkinPercent(double sum) const { return PoolFactor(skinPoolValPerOne, sum); }

    // The power that a single bonus gives: its share of the base power, raised by the sums of the other three
    // kinds of things.
    double GetItemPowerGun(double bonus);
    double GetItemPowerSkin(double bonus);
    double GetItemPowerSkinCollection(double bonus);
    double GetItemPowerCard(double bonus);

    // By how much the power that players see would rise if they got a gun or skin with this bonus.
    double GetPreviewGunPower(double bonus) {
        return Preview(gunPoolValPerOne, Data().BaseGunBonusPerOne, bonus);
    }
    double GetPreviewSkinPower(double bonus) {
        return Preview(skinPoolValPerOne, Data().BaseSkinBonusPerOne, bonus);
    }

    // The factor for a sum of bonuses. Each full `width` in the sum multiplies the power by 1 + width, and
    // the rest by 1 + rest. With a width of 0.1, a sum of 0.25 gives 1.1 * 1.1 * 1.05. So the power grows
    // faster than the sum.
    static double PoolFactor(float width, double sum);

private:
    void ReadPoolWidths();
    double WithCards(double power) const { return power + power * GetAllCardsPowerPerOne(); }
    double Preview(float width, double sum, double bonus);
    double ItemPower(double PowerCalculateData::*ownSum, double bonus);

    PowerCalculateData powerCalculateData, EST_powerCalculateData;  // the second is for the Outbreak
    // The widths for PoolFactor, from the table ConfigPowerCalculate.
    float gunPoolValPerOne = 0, skinPoolValPerOne = 0, skinCollectionPoolValPerOne = 0, cardPoolValPerOne = 0;
    std::optional<CardLevels> dicCardInfo;  // the cards of another save; none for those of the player
    const char* loadedKey = nullptr;        // the key from which LoadData has read the data
};

}  // namespace Orvale
