/*
 * Searches a graph of caller-owned nodes for the cheapest way. Take turns the nodes and their
 * neighbours into indices, and Search works on these with its own ways and queue, so it leaves the
 * stored graph unchanged. Neighbours are fixed when Take runs, while costs and IsEmpty are asked
 * anew in each search.
 */
#include "unused/core/paths/a_star_system.h"

#include <algorithm>
#include <queue>
#include <tuple>

namespace AlgorithmFindPath {

namespace {

constexpr int kNone = -1;

// The best way to a node that is known so far.
struct Way {
    // kNone marks the start, where walking back along the ways ends.
    int from = kNone;
    float distance = 0, heuristic = 0;
    int number = kNone;  // counts the ways in the order in which they were found
    bool isClosed = false;
};

// Of ways that look equally good the older one is followed first.
struct OpenWay {
    float total;
    int number, node;
    bool operator<(const OpenWay& other) const {
        // priority_queue puts the largest on top, so the comparison is turned round to bring up
        // the smallest total.
        return std::tie(total, number) > std::tie(other.total, other.number);
    }
};

}  // namespace

void AStarSystem::Take(std::vector<NodeBase*> maps) {
    nodes.clear();
    places.clear();
    for (NodeBase* node : maps) {
        if (!places.emplace(node, static_cast<int>(nodes.size())).second)
            throw engine::Error("a node is on the map twice");
        nodes.push_back({node, {}});
    }
    // Needs a second pass, because a neighbour may stand later in the list than the node that
    // names it.
    for (Node& node : nodes) {
        for (const NodeBase* child : node.own->Children) {
            const auto place = places.find(child);
            if (place == places.end()) throw engine::Error("a neighbour is not on the map");
            node.children.push_back(place->second);
        }
    }
}

PathResult<NodeBase> AStarSystem::Search(int start, int end) const {
    std::vector<Way> ways(nodes.size());
    std::priority_queue<OpenWay> open;
    int count = 0;
    const auto add = [&](int node, int from, float distance, float heuristic) {
        ways[node] = {from, distance, heuristic, count};
        // An older entry for the same node stays in the queue; its number no longer matches the
        // one in `ways`.
        open.push({distance + heuristic, count++, node});
    };
    const auto wayTo = [&](int node) {
        PathResult<NodeBase> result{{}, node == end, ways[node].distance};
        for (int at = node; at != kNone; at = ways[at].from) result.Path.push_back(nodes[at].own);
        std::ranges::reverse(result.Path);
        return result;
    };

    const NodeBase& goal = *nodes[end].own;
    add(start, kNone, 0, nodes[start].own->HeuristicToNode(nullptr, goal));
    int closest = start;
    while (!open.empty()) {
        const OpenWay best = open.top();
        open.pop();
        const int current = best.node;
        // Say a node was found as way 2 with total 9 and then as way 5 with total 7: way 5 is
        // followed, and way 2 is dropped here.
        if (ways[current].number != best.number) continue;  // a cheaper way was found since
        // Tested when the goal is taken out, not when it is found, since a cheaper way to it may
        // still turn up in between.
        if (current == end) return wayTo(end);

        ways[current].isClosed = true;
        if (ways[current].heuristic < ways[closest].heuristic) closest = current;
        const NodeBase& pre = *nodes[current].own;
        for (const int child : nodes[current].children) {
            const NodeBase& next = *nodes[child].own;
            const Way& known = ways[child];
            // A closed node is not opened again, so a heuristic that estimates too much can cost
            // the cheapest way. The start itself is not asked whether it is empty.
            if (known.isClosed || !next.IsEmpty()) continue;
            const float distance = ways[current].distance + pre.DistanceToNode(&pre, next);
            const float heuristic = next.HeuristicToNode(&pre, goal);
            if (known.number == kNone || distance + heuristic < known.distance + known.heuristic)
                add(child, current, distance, heuristic);
        }
    }
    // Reached when the queue runs dry without the goal: the way leads to the closed node with the
    // smallest heuristic, the earliest one among equals.
    return wayTo(closest);
}

}  // namespace AlgorithmFindPath
