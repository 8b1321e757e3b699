#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/core/describe.h"
#include "meta/power/card_share.h"

namespace Orvale {

// What the player's power is made of. Bonuses are shares of 1; the maps say what has been counted.
struct PowerCalculateData {
    DESCRIBED_RECORD()
    using Counted = std::map<std::string, int>;

    double BaseRankPower = 0;
    double BaseGunBonusPerOne = 0, BaseSkinBonusPerOne = 0, BaseSkinCollectionBonusPerOne = 0,
           BaseCardBonusPerOne = 0;
    Counted dicGunPowerCaches, dicSkinPowerCaches, dicSkinCollectionPowerCaches, dicCardPowerCaches;
};

// The player's power: what his levels give, times one factor each for his guns, skins, collections and cards.
// Each thing is counted once, when he gets it. GunSystem holds the one that counts, and it is stored only
// with the save record, so that it never holds the power of something that a kill took back.
class PowerCalculate {
public:
    static constexpr const char* PREF_KEY = "PowerCalculateNew";
    static constexpr const char* EST_PREF_KEY = "EST_PowerCalculateNew";  // in the short-time event's space

    PowerCalculate() = default;
    explicit PowerCalculate(const PowerCalculateData& data, CardLevels cards = {});  // of another save

    void LoadData();             // what is missing or damaged is counted anew
    void SaveData();             // for DSystem::SaveGameLocal, which flushes
    PowerCalculateData& Data();  // of the space that the player is in
    static PowerCalculateData OfPossessions();

    void SetRankPower(double power) { Data().BaseRankPower = power; }
    void AddNewGun(int gunId);
    void AddNewSkin(const std::string& gunName, int skinIndex);  // before the player owns it
    void AddNewSkinCollection(int collectionId);
    void AddNewCard(int cardId, int level);

    double GetFinalPower();
    double GetFinalPowerUI() { return WithCards(GetFinalPower()); }
    double GetAllCardsPowerPerOne() const;  // what cards do in battle

    double GetBonusByGunPercent(double sum) const { return PoolFactor(gunPoolValPerOne, sum); }
    double GetBonusBySkinPercent(double sum) const { return PoolFactor(skinPoolValPerOne, sum); }

    // What a bonus is worth beside the other three sums.
    double GetItemPowerGun(double bonus);
    double GetItemPowerSkin(double bonus);
    double GetItemPowerSkinCollection(double bonus);
    double GetItemPowerCard(double bonus);

    // By how much the shown power would rise with this further bonus.
    double GetPreviewGunPower(double bonus) {
        return Preview(gunPoolValPerOne, Data().BaseGunBonusPerOne, bonus);
    }
    double GetPreviewSkinPower(double bonus) {
        return Preview(skinPoolValPerOne, Data().BaseSkinBonusPerOne, bonus);
    }

    // Each whole `width` in the sum multiplies by (1 + width), and the rest by (1 + rest).
    static double PoolFactor(float width, double sum);

private:
    void ReadPoolWidths();
    double WithCards(double power) const { return power + power * GetAllCardsPowerPerOne(); }
    double Preview(float width, double sum, double bonus);
    double ItemPower(double PowerCalculateData::*ownSum, double bonus);

    PowerCalculateData powerCalculateData, EST_powerCalculateData;
    float gunPoolValPerOne = 0, skinPoolValPerOne = 0, skinCollectionPoolValPerOne = 0, cardPoolValPerOne = 0;
    std::optional<CardLevels> dicCardInfo;  // of another save
    const char* loadedKey = nullptr;
};

}  // namespace Orvale
