#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// How strong waves are meant to be, and which zombies they are made of. No files come with these tables.

struct WaveBattle {
    DESCRIBED_RECORD()
    int level = 0;
    int wave = 0;
    float competency = 0;
};

class ConfigWaveBattle : public VAzaveziru::GConfigDataTable<WaveBattle> {
public:
    List GetWaveBattle(int level) const;

private:
    void OnDataLoaded() override;
};

struct RateCompetency {
    DESCRIBED_RECORD()
    int modeId = 0;
    std::string modeName;
    float X = 0, Y = 0, Z = 0, T = 0;
};

class ConfigRateCompetency : public VAzaveziru::GConfigDataTable<RateCompetency> {
public:
    RateCompetency* GetRateCompetency(int modeId) const;

private:
    void OnDataLoaded() override;
};

struct RateGroupZombie {
    DESCRIBED_RECORD()
    int modeId = 0;
    std::string modeName;
    int weakZombie = 0;
    int normalZombie = 0;
    int strongZombie = 0;
};

class ConfigRateGroupZombie : public VAzaveziru::GConfigDataTable<RateGroupZombie> {
public:
    RateGroupZombie* GetRateGroupZombie(int modeId) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
