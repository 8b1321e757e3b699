#include "unused/game/helpers/component_utils.h"

#include <gmock/gmock.h>

#include "core/math/mathf_ex.h"
#include "engine/test/game.h"

namespace {

namespace Utils = VAzaveziru::Utils;

class Marker : public engine::Component {
    DESCRIBED(engine::Component)
public:
    int id = 0;
};
DESCRIBE(Marker, id)

TEST(ComponentUtils, FindAlongTheTree) {
    engine::test::Game game;
    const auto root = game.FromJson(R"({"tag": "Camp", "Marker": {"id": 1}, "children": [
        {"name": "A", "active": false, "children": [{"Marker": {"id": 2}}]}, {"name": "B", "Marker": {"id": 3}}]})");
    std::vector<int> ids;
    for (const auto& marker : Utils::GetComponentsInChildrenRecursive<Marker>(*root))
        ids.push_back(marker->id);
    EXPECT_THAT(ids, testing::ElementsAre(1, 2, 3));
    EXPECT_EQ(Utils::GetComponentInParent<Marker>(*root->Find("A"))->id, 1);
    EXPECT_EQ(Utils::GetComponent<Marker>("Camp")->id, 1);
    EXPECT_FALSE(Utils::GetComponent<Marker>("Town"));
    EXPECT_FALSE(root->Find("A")->Get<Marker>());
    const auto added = Utils::FindOrAddComponent<Marker>(*root->Find("A"));
    EXPECT_EQ(added, root->Find("A")->Get<Marker>());
    Utils::DestroyComponent<Marker>(*root);
    EXPECT_TRUE(root->Get<Marker>());
    game.Frame();
    EXPECT_FALSE(root->Get<Marker>());
}

TEST(ComponentUtils, CompareArraysByTheirElements) {
    const auto same = [](std::vector<int> a, std::vector<int> b) {
        return Utils::IsArrayTheSameIgnoreOrder(a, b, std::equal_to<int>());
    };
    EXPECT_TRUE(same({}, {}));
    EXPECT_TRUE(same({1, 1}, {1, 2}));
    EXPECT_FALSE(same({1, 2}, {1, 1}));
    EXPECT_FALSE(same({1}, {1, 1}));
}

TEST(ComponentUtils, ClampAsksTheMaximumFirst) {
    const auto clamp = VAzaveziru::MathfEx::Clamp<int>;
    EXPECT_EQ(clamp(5, 1, 3), 3);
    EXPECT_EQ(clamp(0, 1, 3), 1);
    EXPECT_EQ(clamp(4, 5, 3), 3);
    EXPECT_EQ(clamp(2, 5, 3), 5);
}

}  // namespace
