#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <string>

#include "engine/ui/widgets.h"
#include "tests/support/real_game.h"

namespace Orvale::test {

// Whether a visible text on this screen contains these words.
inline bool Shows(const engine::SceneObject& screen, std::string_view words) {
    return std::ranges::any_of(screen.GetAllBelow<engine::TextWidget>(), [&](const auto& widget) {
        return widget->Text().find(words) != std::string::npos;
    });
}

// A test that begins on the map, with 1,000 gold.
struct OnMap : testing::Test {
    RealGame game{"mission11", R"({"payMoney": "1000"})"};

    OnMap() { game.GoToMap(); }

    // Opens a screen of src/unused/, which the game itself never opens.
    template <class T>
    engine::Ref<T> Make() {
        return game.Spawn<T>(std::string("Prefab/UI/Unused/") + T::DescribedType().name);
    }
};

}  // namespace Orvale::test
