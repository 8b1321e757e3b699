#include "game/save/save_text.h"

#include <gmock/gmock.h>

#include "engine/test/game.h"
#include "game/records/battle_completed.h"

using namespace Orvale;
using engine::OrderedMap;
using testing::ElementsAre;

namespace {

// What a stored text is when it has been read and written again; "!" when it can't be read.
template <class Collection>
std::string Rewritten(std::string_view text) {
    try {
        Collection collection;
        SaveText::Read(text, collection);
        return SaveText::Of(collection);
    } catch (const engine::Error&) {
        return "!";
    }
}

}  // namespace

TEST(SaveText, ReadsAndWritesEachForm) {
    engine::test::Game game;
    const auto numbers = Rewritten<std::vector<int>>, texts = Rewritten<std::vector<std::string>>;
    const auto pairs = Rewritten<OrderedMap<int, int>>, times = Rewritten<OrderedMap<int, std::int64_t>>;
    const auto counts = Rewritten<OrderedMap<std::string, int>>,
               names = Rewritten<OrderedMap<int, std::string>>;
    const auto quests = Rewritten<std::vector<DailyQuestData>>;
    const std::tuple<std::string (*)(std::string_view), const char*, const char*> cases[] = {
        {numbers, "", ""},
        {numbers, "3|-1|3|", "3|-1|3|"},
        {numbers, "1|x|2||3|", "1|2|3|"},
        {texts, "a b||c;d|", "a b|c;d|"},
        {pairs, "", ""},
        {pairs, "9|1|5|2|", "9|1|5|2|"},
        {pairs, "7|3", "!"},
        {pairs, "7|3|8", "!"},
        {pairs, "7|3|8|", "!"},
        {pairs, "7|x|", "!"},
        {pairs, "7|3|7|4|", "!"},
        {pairs, "7|2147483648|", "!"},
        {times, "7|-9223372036854775808|", "7|-9223372036854775808|"},
        {counts, "AK47|1||2|", "AK47|1||2|"},
        {names, "1|base|2||", "1|base|2||"},
        {quests, "47;25001;0;60;3;2;75;1;0;1|", "47;25001;0;60;3;2;75;1;0;1|"},
        {quests, "47;25001;0;250;0;0;300;0;3;0|", "47;25001;0;250;0;0;300;0;3;0|"},
        {quests, "47;1;0;61;0;0;0;0;0;0|48;25002;0;20;0;0;75;0;0;2|", "48;25002;0;20;0;0;75;0;0;2|"},
        {quests, "47;25001;0;60|", "!"},
    };
    for (const auto& [rewrite, stored, again] : cases) EXPECT_EQ(rewrite(stored), again) << stored;
}

TEST(SaveText, LeavesOutAnEntryThatHoldsTheSeparator) {
    engine::test::Game game;
    EXPECT_EQ(SaveText::Of(std::vector<std::string>{"a", "b|c", "d"}), "a|d|");
    EXPECT_EQ(SaveText::Of(OrderedMap<int, std::string>{{1, "x|y"}, {2, "z"}}), "2|z|");
    EXPECT_EQ(SaveText::Of(OrderedMap<std::string, int>{{"|", 1}, {"z", 2}}), "z|2|");
}

TEST(SaveText, ReadsTheFormsOfOlderVersions) {
    OrderedMap<int, InfoArmor> armours;
    SaveText::Read("1|2|50||3|1|7|9|", armours);
    ASSERT_EQ(armours.size(), 2u);
    EXPECT_EQ(armours.at(1).level, 2);
    EXPECT_EQ(armours.at(3).durability, 7);

    std::vector<NewQuestData> quests;
    SaveText::Read("47;2;3;4;5;6;7;1;Kill|", quests);
    ASSERT_EQ(quests.size(), 1u);
    EXPECT_EQ(quests[0].rewardAmount, 7);
    EXPECT_EQ(quests[0].questId, "Kill");
}

TEST(SkinData, ReadsAndWritesItsText) {
    const std::pair<const char*, const char*> cases[] = {{"12;2;0:0:1:3:2:1:", "12;2;0:0:1:3:2:1:"},
                                                         {"12;2;", "12;2;"},
                                                         {"12;2;1:3", "12;2;1:3:"},
                                                         {"12;2;1:3:4", "12;2;1:3:"},
                                                         {"12;2;1:3:;x", "12;2;1:3:"},
                                                         {"12;2;1:3:1:5:", "12;2;1:5:"},
                                                         {" +12;-1;2:1:1:-3:", "12;-1;2:1:1:-3:"}};
    for (const auto& [stored, again] : cases) EXPECT_EQ(SkinData::Parse(stored).ToString(), again);
    for (const char* stored : {"12;2", "12;2;1:3::", "x;2;", ""})
        EXPECT_THROW(SkinData::Parse(stored), engine::Error) << stored;
    EXPECT_TRUE(SkinData::Parse("1;0;1:2:3:4:").Equal(SkinData::Parse("1;0;3:4:1:2:")));
}

TEST(BattleCompleted, KeepsWonMissionsAsRanges) {
    const std::pair<std::vector<int>, const char*> cases[] = {
        {{1, 2, 3}, "1|3|"}, {{1, 2, 3, 5}, "1|3|5|5|"},  {{1, 2, 3, 5, 4}, "1|5|"},
        {{3, 2, 2}, "2|3|"}, {{9, 1, 5}, "1|1|5|5|9|9|"}, {{9, 1, 8, 2}, "1|2|8|9|"}};
    for (const auto& [missions, text] : cases) {
        BattleCompleted won;
        for (const int mission : missions) won.Add(mission);
        EXPECT_EQ(SaveText::Of(won.ListVal), text);
    }
    BattleCompleted won;
    EXPECT_THAT(won.GetBattlesUnCompleted(3), ElementsAre(1, 2, 3));
    won.ListVal = {3, 5, 8, 10};
    EXPECT_THAT(won.GetBattlesUnCompleted(3), ElementsAre(6, 7, 11));
}
