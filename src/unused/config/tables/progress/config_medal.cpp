/*
 * Follows the links from medals to tiers by medalId and from tiers to feats by tierId. Medals and
 * feats are indexed by id after loading, while tiers are searched by condition.
 */
#include "unused/config/tables/progress/config_medal.h"

#include "config/exact_name.h"

namespace Orvale {

DESCRIBE(MedalRecord, id, icon, name, buffSTR, featIcon)
DESCRIBE(TierRecord, id, medalId, buffValue)
DESCRIBE(FeatRecord, id, tierId, goldReward, questType, descriptionId, objectId, objectNameId, counter)

void MedalRecord::ParseData() { buff = ParseExactName<MedalBuff>(buffSTR).value_or(MedalBuff::NONE); }

void ConfigMedal::OnDataLoaded() {
    RebuildIndexField("id");
    // The buff is no described column, so it has to be worked out from buffSTR once the rows are
    // in.
    ParseRecords();
}

std::vector<TierRecord*> ConfigTier::GetTiers(int medalid) const {
    return FindAll([&](const auto& tier) { return tier.medalId == medalid; });
}

TierRecord* ConfigTier::GetTier(int tierid) const {
    return FindFirst([&](const auto& tier) { return tier.id == tierid; });
}

void ConfigFeat::OnDataLoaded() { RebuildIndexField("id"); }

std::vector<FeatRecord*> ConfigFeat::GetFeats(int tierid) const {
    return FindAll([&](const auto& feat) { return feat.tierId == tierid; });
}

}  // namespace Orvale
