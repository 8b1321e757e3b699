/*
 * Checks the path search on small maps drawn as rows of text. Cells turns each character into a
 * Cell, links the neighbours and hands the nodes to the system; Cell answers the questions about
 * cost and access that the search asks. Path flattens the outcome into a short string, so a whole
 * case fits in one table row.
 */
#include "unused/core/paths/a_star_system.h"

#include <gmock/gmock.h>

#include <cmath>
#include <memory>
#include <string>

using AlgorithmFindPath::AStarSystem, AlgorithmFindPath::NodeBase, AlgorithmFindPath::PathResult;

namespace {

class Cell : public NodeBase {
public:
    char name = 0;
    float x = 0, y = 0, toll = 0;
    bool isFree = true;
    std::vector<Cell*> neighbours;

    // The toll is paid on entering a cell, so the start's own toll doesn't count: a step onto "9"
    // costs 1 + 9 = 10, the step off it 1.
    float DistanceToNode(const NodeBase* pre, const NodeBase& node) const override {
        EXPECT_EQ(pre, this);
        const Cell& to = static_cast<const Cell&>(node);
        return std::hypot(to.x - x, to.y - y) + to.toll;
    }
    // Tolls are left out, so on this grid of unit steps the estimate can't exceed the real cost.
    // An estimate that is too high could make the search miss the cheapest way.
    float HeuristicToNode(const NodeBase*, const NodeBase& end) const override {
        const Cell& to = static_cast<const Cell&>(end);
        return std::abs(to.x - x) + std::abs(to.y - y);
    }
    bool IsEmpty() const override { return isFree; }
    void InitChildren() override { Children.assign(neighbours.begin(), neighbours.end()); }
};

// A map of letters; "#" can't be entered, a digit costs as much more. Neighbours are right, left, up and
// down.
class Cells {
public:
    explicit Cells(const std::vector<std::string>& rows) {
        for (std::size_t y = 0; y < rows.size(); ++y) {
            for (std::size_t x = 0; x < rows[y].size(); ++x) {
                Cell& cell = *all.emplace_back(std::make_unique<Cell>());
                cell.name = rows[y][x];
                cell.x = static_cast<float>(x);
                cell.y = static_cast<float>(y);
                cell.isFree = cell.name != '#';
                if (std::isdigit(cell.name)) cell.toll = static_cast<float>(cell.name - '0');
            }
        }
        // A second pass, because neighbours to the right and below exist only once all rows are
        // read. The order of the offsets decides which of two equal ways is found first, so
        // changing it changes the expected paths.
        for (const auto& cell : all) {
            for (const auto& [dx, dy] : {std::pair(1, 0), {-1, 0}, {0, -1}, {0, 1}})
                for (const auto& other : all)
                    if (other->x == cell->x + dx && other->y == cell->y + dy)
                        cell->neighbours.push_back(other.get());
            cell->InitChildren();
        }
        system.Init(List());
    }
    std::vector<Cell*> List() const {
        std::vector<Cell*> list;
        for (const auto& cell : all) list.push_back(cell.get());
        return list;
    }
    // The letter must be on the map, as the result of the search is dereferenced unchecked. If it
    // occurs twice, the first in reading order is taken. The cell stays changeable, which lets
    // tests block it later.
    Cell& operator[](char name) const {
        return **std::ranges::find(all, name, [](const auto& cell) { return cell->name; });
    }
    // "abc 2" or, when the goal wasn't reached, "ab 1 near".
    std::string Path(char from, char to) const {
        std::string text;
        const auto complete = [&](const PathResult<Cell>& result) {
            for (const Cell* cell : result.Path) text += cell->name;
            text += " " + std::to_string(static_cast<int>(result.Distance)) + (result.Result ? "" : " near");
        };
        // Both callbacks write to the local text, so this relies on FindPath calling them before
        // it returns. An error message ends up in the compared string.
        system.FindPath((*this)[from], (*this)[to], complete, [&](std::string_view error) { text += error; });
        return text;
    }

    AStarSystem system;

private:
    std::vector<std::unique_ptr<Cell>> all;
};

// In "a9z" the straight way costs 10 + 1 = 11 against 4 round it; in "a1z" it costs 3 and wins. In
// the last map "c" and "e" both look 2 away from "z", and "c" is found first. The number is the
// distance walked, not what is left.
TEST(AStar, TakesTheCheapestWay) {
    const struct {
        std::vector<std::string> map;
        const char* path;
    } cases[] = {
        {{"abz"}, "abz 2"},
        {{"a#z", "bcd"}, "abcdz 4"},
        {{"a9z", "bcd"}, "abcdz 4"},  // round it is cheaper
        {{"a1z", "bcd"}, "a1z 3"},
        {{"abc", "d#e", "fgz"}, "abcez 4"},  // of two equal ways the one that was found first
        {{"ab#z"}, "ab 1 near"},
        {{"a#cz", "##de"}, "a 0 near"},
        {{"abc#", "de#z"}, "abc 2 near"},  // the first of those that look equally close
    };
    for (const auto& [map, path] : cases) EXPECT_EQ(Cells(map).Path('a', 'z'), path) << map[0];
    EXPECT_EQ(Cells({"abz"}).Path('a', 'a'), "a 0");
}

TEST(AStar, AGoalThatCantBeEnteredIsNeverReached) {
    const Cells cells({"abz"});
    // Changed after Init, yet it counts: access is asked during the search. The second search on
    // the same cells also shows that the first leaves nothing behind that disturbs it.
    cells['z'].isFree = false;
    EXPECT_EQ(cells.Path('a', 'z'), "ab 1 near");
    cells['z'].isFree = true;
    cells['a'].isFree = false;  // nobody asks the start
    EXPECT_EQ(cells.Path('a', 'z'), "abz 2");
}

TEST(AStar, TellsWhatIsWrong) {
    const Cells cells({"abz"});
    std::string problem;
    const auto none = [](const PathResult<Cell>&) { FAIL(); };
    const auto note = [&](std::string_view error) { problem = error; };
    AStarSystem().FindPath(cells['a'], cells['z'], none, note);
    EXPECT_EQ(problem, "Have no Maps");
    const Cell stranger;
    cells.system.FindPath(cells['a'], stranger, none, note);
    EXPECT_EQ(problem, "Can't find Node Start or Node End");

    AStarSystem system;
    // A repeated node is refused, and so is a list with a single node.
    EXPECT_THROW(system.Init(std::vector{&cells['a'], &cells['b'], &cells['z'], &cells['a']}), engine::Error);
    EXPECT_THROW(system.Init(std::vector{&cells['a']}), engine::Error);
}

}  // namespace
