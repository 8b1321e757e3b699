/*
 * Serves four tables of things placed in a scene: environment kinds by mission, their positions,
 * fences and gift positions. Loading comes first: it builds the indexes the lookups by id need and
 * turns raw columns into typed values. A random position is then drawn from the rows of one scene
 * with the random source of GameHub. The two position tables keep state between draws in
 * positions, and loading clears it.
 */
#include "unused/config/tables/battles/config_environment.h"
#include "game/game_hub.h"

namespace Orvale {

DESCRIBE(ConfigBattleEnvironmentRecord, iTypeEnviroment, Mission, IDPosition)
DESCRIBE(ConfigEnvironmentPositionRecord, ID, IDScene, pX, pY, pZ, iTypeEnviroment)
DESCRIBE(FenceConfig, idFence, HP)
DESCRIBE(ConfigGiftPositionRecord, ID, IDScene, pX, pY, pZ)

namespace {
eEnvironment EnvironmentOf(int number) {
    // Numbers outside 0 to 2 fall back to FuelTank, so 3 and -1 both end there and the cast only
    // sees the range from 0 to 2.
    return number >= 0 && number <= 2 ? static_cast<eEnvironment>(number) : eEnvironment::FuelTank;
}
}  // namespace

void ConfigBattleEnvironmentRecord::ParseData() { TypeEnviroment = EnvironmentOf(iTypeEnviroment); }

void ConfigBattleEnvironment::OnDataLoaded() { ParseRecords(); }

std::vector<ConfigBattleEnvironmentRecord*> ConfigBattleEnvironment::GetConfigByMission(int mission) const {
    // A mission may have several rows; without one the list is empty.
    return FindAll([&](const auto& row) { return row.Mission == mission; });
}

void ConfigEnvironmentPositionRecord::ParseData() {
    position = {pX, pY, pZ};
    typeEnviroment = EnvironmentOf(iTypeEnviroment);
}

void ConfigEnvironmentPosition::OnDataLoaded() {
    RebuildIndexField("ID");
    ParseRecords();
    // Comes with each load, so that draws from the former rows don't affect the new ones.
    positions.Clear();
}

std::vector<ConfigEnvironmentPositionRecord*> ConfigEnvironmentPosition::GetConfigByIDScene(
    int iDScene) const {
    return FindAll([&](const auto& row) { return row.IDScene == iDScene; });
}

ConfigEnvironmentPositionRecord* ConfigEnvironmentPosition::GetRadomPosition(int iDScene) {
    return positions.Draw(iDScene, GetConfigByIDScene(iDScene), GameHub::instance()->random,
                          [](const auto& drawn, const auto& other) {
                              // Rows count as the same place when all three coordinates are
                              // exactly equal, even if their IDs differ.
                              return drawn.pX == other.pX && drawn.pY == other.pY && drawn.pZ == other.pZ;
                          });
}

int ConfigEnvironmentPosition::GetMaxNumberEnvironmentInScence(int IDScene) const {
    // Counts rows, so two at the same spot count twice.
    return static_cast<int>(GetConfigByIDScene(IDScene).size());
}

void ConfigFence::OnDataLoaded() { RebuildIndexField("idFence"); }

FenceConfig* ConfigFence::GetFenceBygId(int idFence) const { return FindRecordByIndex("idFence", idFence); }

void ConfigGiftPosition::OnDataLoaded() {
    RebuildIndexField("ID");
    ParseRecords();
    positions.Clear();
}

std::vector<ConfigGiftPositionRecord*> ConfigGiftPosition::GetConfigByIDScene(int iDScene) const {
    return FindAll([&](const auto& row) { return row.IDScene == iDScene; });
}

ConfigGiftPositionRecord* ConfigGiftPosition::GetRadomPosition(int iDScene) {
    // Compares addresses, unlike the environment positions: two gift rows with equal coordinates
    // stay distinct.
    return positions.Draw(iDScene, GetConfigByIDScene(iDScene), GameHub::instance()->random,
                          [](const auto& drawn, const auto& other) { return &drawn == &other; });
}

}  // namespace Orvale
