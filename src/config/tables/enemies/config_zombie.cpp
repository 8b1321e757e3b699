/*
 * Turns the raw cells of the enemy table into values that can be used directly, and answers
 * lookups on the loaded rows. When the data has loaded, the table is indexed by `zombieId` and its
 * rows are parsed, which fills the fields that have no column. Lookups by id go through the index,
 * while lookups by kind scan the rows and take the first that fits. The small getters build on
 * these two and give a fallback value where no row is found.
 */
#include "config/tables/enemies/config_zombie.h"

#include <algorithm>

#include "config/number_list.h"
#include "core/util/parsing.h"
#include "engine/core/error.h"
#include "engine/text/text.h"
#include "game/d_system.h"

namespace Orvale {

// A text beside a field is the value of an empty cell. Of all other fields, only texts may be empty.
DESCRIBE(ZombieRecord, zombieId, zombieType, name, totalHP, headHP, bodyHP, lArmHP, rArmHP, lLegHP, rLegHP,
         damage, firstdamage, attackSpeed, level, strEquipmentIDs, strLocalScale, bundleName,
         assetDatabasePath, armor, speedRegenArmor, rightAimBoss, (zombieSpeed, "1"), applyRootMotion,
         canBeCutOff, canBeCutOffAfterDead, AttackRange, canTriggerXrayPart)
CONFIG_TABLE(ConfigZombie)

namespace {

// The parts of the body that `canTriggerXrayPart` allows with "TRUE": all limbs, but also head and trunk.
constexpr ZombiePart kLimbs[] = {
    ZombiePart::Head,         ZombiePart::BodyUpper,     ZombiePart::BodyBelow,     ZombiePart::LeftArmBelow,
    ZombiePart::LeftArmUpper, ZombiePart::RightArmBelow, ZombiePart::RightArmUpper, ZombiePart::LeftLegBelow,
    ZombiePart::LeftLegUpper, ZombiePart::RightLegBelow, ZombiePart::RightLegUpper};

// Returns "Zombies/" for the path Assets/Resources/Zombies/Z1.prefab, which has been split at its slashes.
std::string BuiltInFolder(const std::vector<std::string>& path) {
    const auto resources = std::ranges::find(path, "Resources");
    constexpr int kShortestEnd = 3;  // "Resources", one folder and the file
    // A path without "Resources" leaves 0 parts here, and "Assets/Resources/Z1.prefab" leaves 2,
    // so both end in the error.
    if (path.end() - resources < kShortestEnd)
        throw engine::Error("its template is not in a Resources folder");
    std::string folder;
    // Starts after "Resources" and stops before the file name:
    // Assets/Resources/Zombies/Boss/Z1.prefab gives "Zombies/Boss/".
    for (auto part = resources + 1; part != path.end() - 1; ++part) folder += *part + "/";
    return folder;
}

}  // namespace

void ZombieRecord::ParseData() {
    if (!strEquipmentIDs.empty()) EquipmentIDs = NumberList<std::uint16_t>(strEquipmentIDs);
    const auto factors = engine::Split(strLocalScale, ";");
    // With fewer than three factors `scale` keeps its initial value; factors after the third are
    // ignored.
    if (factors.size() >= 3)
        scale = {DUtil::FloatParse(factors[0]), DUtil::FloatParse(factors[1]), DUtil::FloatParse(factors[2])};

    const std::vector<std::string> path = engine::Split(assetDatabasePath, "/");
    prefabName = engine::Replace(path.back(), ".prefab", "");
    // A row with a bundle never reaches BuiltInFolder, so its template may lie outside a Resources
    // folder.
    if (bundleName.empty() && !assetDatabasePath.empty()) resourcesPath = BuiltInFolder(path) + prefabName;

    const bool isEachPartAllowed = canTriggerXrayPart == "TRUE";
    // Gives each limb an entry first, so that the list below only has to switch parts on.
    // "Head;LeftArmUpper" leaves two entries true and nine false.
    for (const ZombiePart part : kLimbs) canTriggerXrayPartDic[part] = isEachPartAllowed;
    if (isEachPartAllowed || canTriggerXrayPart == "FALSE") return;
    // An empty cell yields no parts here and so means the same as "FALSE".
    for (const std::string& part : engine::Split(canTriggerXrayPart, ";", engine::EmptyParts::Drop))
        canTriggerXrayPartDic[engine::ParseEnum<ZombiePart>(part)] = true;
}

// The copy has no parsed fields, such as `resourcesPath` and `scale`, until ParseData runs on it.
// The initializers must keep the order in which the struct declares the fields.
ZombieRecord ZombieRecord::Clone() const {
    return {.zombieId = zombieId,
            .zombieType = zombieType,
            .name = name,
            .totalHP = totalHP,
            .headHP = headHP,
            .bodyHP = bodyHP,
            .lArmHP = lArmHP,
            .rArmHP = rArmHP,
            .lLegHP = lLegHP,
            .rLegHP = rLegHP,
            .damage = damage,
            .firstdamage = firstdamage,
            .attackSpeed = attackSpeed,
            .strLocalScale = strLocalScale,
            .bundleName = bundleName,
            .assetDatabasePath = assetDatabasePath,
            .armor = armor,
            .speedRegenArmor = speedRegenArmor,
            .rightAimBoss = rightAimBoss};
}

void ConfigZombie::OnDataLoaded() {
    // GetZombieRecord looks rows up under this same field name, so the two must change together.
    RebuildIndexField("zombieId");
    ParseRecords();
}

int ConfigZombie::GetZombieType(int zombieId) const {
    const ZombieRecord* zombie = GetZombieRecord(zombieId);
    // No row can hold -1 itself, because the column is unsigned.
    return zombie ? zombie->zombieType : -1;
}

bool ConfigZombie::GetIsBoss(int zombieId) const {
    const ZombieRecord* zombie = GetZombieRecord(zombieId);
    return zombie && DSystem::IsBossType(static_cast<ZombieModel>(zombie->zombieType));
}

// ---- Rows of a kind of enemy

ZombieRecord* ConfigZombie::GetConfigByZombieModel(ZombieModel zombieModel) const {
    // If a kind has rows for several levels, their order in the table decides which one is
    // returned.
    return FindFirst([&](const auto& zombie) { return zombie.zombieType == engine::Index(zombieModel); });
}

ZombieRecord* ConfigZombie::GetConfigByZombieModel(ZombieModel zombieModel, int level) const {
    return FindFirst([&](const auto& zombie) {
        // Both values must match; there is no fallback to another level of the same kind.
        return zombie.zombieType == engine::Index(zombieModel) && zombie.level == level;
    });
}

std::string ConfigZombie::GetBundleName(ZombieModel zombieModel) const {
    const ZombieRecord* zombie = GetConfigByZombieModel(zombieModel);
    // An empty result is ambiguous: the kind has no row, or its template is built in.
    return zombie ? zombie->bundleName : "";
}

std::string ConfigZombie::GetAssetDatabasePath(ZombieModel zombieModel) const {
    const ZombieRecord* zombie = GetConfigByZombieModel(zombieModel);
    return zombie ? zombie->assetDatabasePath : "";
}

std::string ConfigZombie::GetResourcePath(ZombieModel zombieModel) const {
    const ZombieRecord* zombie = GetConfigByZombieModel(zombieModel);
    // Also empty for a template in a bundle, since ParseData sets this path only for built-in
    // ones.
    return zombie ? zombie->resourcesPath : "";
}

}  // namespace Orvale
