#pragma once

#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/error.h"

// Finds the cheapest way through a graph, by A*. The nodes are the caller's own:
//     AStarSystem system;
//     system.Init(cells);
//     system.FindPath(*from, *to, [](const PathResult<Cell>& result) { … },
//                     [](std::string_view error) { … });
namespace AlgorithmFindPath {

class NodeBase {
public:
    virtual ~NodeBase() = default;

    // What a step from here to a neighbour costs; `pre` is this node too.
    virtual float DistanceToNode(const NodeBase* pre, const NodeBase& node) const = 0;
    // What the rest of the way costs at least. It was reached from `pre`; none for the start.
    virtual float HeuristicToNode(const NodeBase* pre, const NodeBase& end) const = 0;
    virtual bool IsEmpty() const = 0;  // it can be entered
    virtual void InitChildren() = 0;   // fills Children, before the node is handed over

    std::vector<NodeBase*> Children;  // the neighbours
};

template <class T>
struct PathResult {
    std::vector<T*> Path;  // both ends included
    bool Result = false;   // the goal was reached; else the path ends where it looked closest
    float Distance = 0;
};

class AStarSystem {
public:
    // Raises an error for a node that is there twice, and for a neighbour that isn't.
    template <class T>
    void Init(const std::vector<T*>& maps) {
        Take({maps.begin(), maps.end()});
    }

    // Calls one of the two before it returns. A goal out of reach is no error.
    template <class T, class OnComplete, class OnError>
    void FindPath(const T& start, const T& end, const OnComplete& onComplete, const OnError& onError) const {
        if (nodes.empty()) return onError(std::string_view("Have no Maps"));
        if (!places.contains(&start) || !places.contains(&end))
            return onError(std::string_view("Can't find Node Start or Node End"));
        const PathResult<NodeBase> found = Search(places.at(&start), places.at(&end));
        PathResult<T> result{{}, found.Result, found.Distance};
        for (NodeBase* node : found.Path) {
            result.Path.push_back(dynamic_cast<T*>(node));
            if (!result.Path.back()) throw engine::Error("the path leads over a node of another kind");
        }
        onComplete(result);
    }

private:
    struct Node {
        NodeBase* own;
        std::vector<int> children;
    };

    void Take(std::vector<NodeBase*> maps);
    PathResult<NodeBase> Search(int start, int end) const;

    std::vector<Node> nodes;
    std::unordered_map<const NodeBase*, int> places;  // in `nodes`
};

}  // namespace AlgorithmFindPath
