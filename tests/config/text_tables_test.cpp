#include <gmock/gmock.h>

#include "config/config_manager.h"
#include "config/tables/battles/config_eff.h"
#include "config/tables/screens/config_resource_string.h"
#include "config/tables/system/config_feature_ab_test.h"
#include "config/tables/system/config_gpu_ranking.h"
#include "engine/core/error.h"
#include "engine/test/game.h"
#include "unused/config/tables/screens/config_tooltip.h"

namespace {

TEST(TextTables, TooltipsAreTheirTextsOneALine) {
    engine::test::Game game;
    Orvale::ConfigManager::instance()->ConfigResourceString.NewTable().LoadFromString(
        "id\tVal\n1\tHot\n2\tCold\n");
    const std::pair<const char*, const char*> cases[] = {
        {"1;2", "Hot\nCold"}, {"2;;ice;1;", "Cold\nHot"}, {"ice", ""}, {"", ""}};
    for (const auto& [ids, text] : cases)
        EXPECT_EQ(Orvale::TooltipRecord{.descId = ids}.GetDesc(), text) << ids;
}

TEST(TextTables, WhatATableLacksIsEmpty) {
    Orvale::ConfigEff effects;
    effects.LoadFromString("id\ttype\tpath\tdes\tnum\n82\tsound\tSound/Ui/Tap\t\t1\n");
    EXPECT_EQ(effects.GetPathByName(Orvale::EffectID::ClickNormal), "Sound/Ui/Tap");
    EXPECT_EQ(effects.GetPathByName(Orvale::EffectID::ClickOk), "");
    Orvale::ConfigFeatureABTest features;
    features.LoadFromString("FeatureName\tVariant\nShop\tB\nShop\tC\n");
    EXPECT_EQ(features.GetABTestVariant("Shop"), "B");
    EXPECT_EQ(features.GetABTestVariant("shop"), "");
}

TEST(TextTables, ChipsHaveOneOfThreeClasses) {
    Orvale::ConfigGPURanking chips;
    chips.LoadFromString("header\nA\thigh\nB\tLOW\n");
    EXPECT_EQ(chips.GetConfigById("A")->Performance, Orvale::PerformanceType::HIGH);
    EXPECT_EQ(chips.GetConfigById("B")->Performance, Orvale::PerformanceType::LOW);
    EXPECT_THROW(chips.LoadFromString("header\nA\tUltra\n"), engine::Error);
}

}  // namespace
