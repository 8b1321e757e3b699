/*
 * Holds battle scene tables for environment things, fences and gifts, with rows fetched by
 * mission, scene or fence id. Records keep the raw columns as read, next to fields in the form the
 * game works with, such as a vector made of three coordinates. The two position tables also
 * remember which rows of a scene are still to be drawn, so a random draw changes the table while
 * the other lookups leave it as it is.
 */
#pragma once

#include "config/config_data_table.h"
#include "engine/core/enum_info.h"
#include "engine/math/vector.h"
#include "unused/config/tables/battles/random_positions.h"

namespace Orvale {

// Things that stand about in battle scenes. No files come with these tables.

DESCRIBED_ENUM(eEnvironment, int, FuelTank = 0, LiquidNitrogen = 1, EventObject = 2)

struct ConfigBattleEnvironmentRecord {
    DESCRIBED_RECORD()
    int iTypeEnviroment = 0;
    int Mission = 0;
    std::string IDPosition;

    // FuelTank is also number 0, the default of iTypeEnviroment, so a row without a type can't be
    // told from a real fuel tank.
    eEnvironment TypeEnviroment = eEnvironment::FuelTank;

    void ParseData();
};

// What stands about in a mission.
class ConfigBattleEnvironment : public VAzaveziru::GConfigDataTable<ConfigBattleEnvironmentRecord> {
public:
    std::vector<ConfigBattleEnvironmentRecord*> GetConfigByMission(int mission) const;

private:
    void OnDataLoaded() override;
};

struct ConfigEnvironmentPositionRecord {
    DESCRIBED_RECORD()
    std::uint16_t ID = 0;
    std::uint16_t IDScene = 0;
    float pX = 0, pY = 0, pZ = 0;
    int iTypeEnviroment = 0;

    engine::Vec3 position;
    eEnvironment typeEnviroment = eEnvironment::FuelTank;

    void ParseData();
};

// Where such things can stand.
class ConfigEnvironmentPosition : public VAzaveziru::GConfigDataTable<ConfigEnvironmentPositionRecord> {
public:
    std::vector<ConfigEnvironmentPositionRecord*> GetConfigByIDScene(int iDScene) const;
    // Not const, unlike the lookups around it, because a drawn place has to be remembered in
    // `positions`.
    ConfigEnvironmentPositionRecord* GetRadomPosition(int iDScene);  // each place once, then all again
    int GetMaxNumberEnvironmentInScence(int IDScene) const;

private:
    void OnDataLoaded() override;

    // Keeps row pointers per scene between calls, so Clear() has to run whenever the rows are
    // replaced.
    RandomPositions<ConfigEnvironmentPositionRecord> positions;
};

struct FenceConfig {
    DESCRIBED_RECORD()
    int idFence = 0;
    int HP = 0;
};

class ConfigFence : public VAzaveziru::GConfigDataTable<FenceConfig> {
public:
    FenceConfig* GetFenceBygId(int idFence) const;

private:
    void OnDataLoaded() override;
};

struct ConfigGiftPositionRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int IDScene = 0;
    float pX = 0, pY = 0, pZ = 0;

    engine::Vec3 position;

    // Has to run once the columns are read; until then `position` keeps its default, whatever pX,
    // pY and pZ hold.
    void ParseData() { position = {pX, pY, pZ}; }
};

// Where gifts can lie.
class ConfigGiftPosition : public VAzaveziru::GConfigDataTable<ConfigGiftPositionRecord> {
public:
    std::vector<ConfigGiftPositionRecord*> GetConfigByIDScene(int iDScene) const;
    ConfigGiftPositionRecord* GetRadomPosition(int iDScene);  // each once, then all again

private:
    void OnDataLoaded() override;

    RandomPositions<ConfigGiftPositionRecord> positions;
};

}  // namespace Orvale
