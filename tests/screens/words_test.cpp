/*
 * Checks in each shipped language that, a few lessons aside, a mouse player reads no words for
 * touching, and that texts with a version for each kind of player reach the right one.
 */
#include <gmock/gmock.h>

#include <regex>

#include "config/config_manager.h"
#include "config/tables/screens/config_resource_string.h"
#include "core/is_one_of.h"
#include "debug/look/screen_samples.h"
#include "engine/test/game.h"
#include "engine/ui/texts.h"

namespace Orvale::test {

TEST(Words, AskAFingerToTouchAndAMouseToClick) {
    const std::regex ofFinger(R"(\b(tap|taps|tapping|thumb|swipe|tipp\w*|daumen|wisch\w*)\b|\btouch to\b)",
                              std::regex::icase);
    constexpr int kOfLessons[] = {21, 27910, 27911, 27912};  // which have a hint of their own for each
    engine::test::Game game;
    for (const std::string& language : Look::ShippedLanguages()) {
        Look::LoadTextsOf(language);
        const ConfigResourceString& texts = *ConfigManager::instance()->ConfigResourceString();
        // The flag has to be set before the lookup, as it decides which record an id leads to.
        const auto shown = [&](int id, bool isFinger) {
            engine::Texts::SetForFinger(isFinger);
            return texts.GetConfigByID(id);
        };
        for (const ResourceStringRecord* text : texts) {
            SCOPED_TRACE(language + ": " + text->Val);
            const int id = std::abs(text->id);
            ASSERT_TRUE(shown(id, true)) << "stands in for no other text";
            // A negative id marks the mouse's version: record -5 must come back for 5 with a
            // mouse, record 5 with a finger. Records are compared by address, so a duplicate id
            // fails too.
            EXPECT_EQ(shown(id, text->id > 0), text);
            EXPECT_TRUE(!std::regex_search(shown(id, false)->Val, ofFinger) || IsOneOf(id, kOfLessons));
        }
    }
}

}  // namespace Orvale::test
