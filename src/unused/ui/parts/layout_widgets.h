#pragma once

#include <optional>
#include <vector>

#include "engine/ui/box.h"

namespace Orvale {

// Its box takes its parent's width but for `stretch` on each side, and at most `maxWidth`.
class StretchWithMaxWidth : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ApplyChange();

private:
    void OnSceneStart() override { ApplyChange(); }

    float maxWidth = 0;
    int stretch = 0;
};

// Keeps boxes side by side around their parent's middle, in whole units.
class AlignMultiItems : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OnChangeSize();

private:
    void OnLateFrame() override { OnChangeSize(); }

    std::vector<engine::Ref<engine::Box>> items;
    int space = 10;
};

// Slides an object sideways for ever; after `length` it begins again.
class ScrollBackGround : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override { initPos = item->LocalPosition(); }
    void OnFrame() override;

    engine::Ref<engine::SceneObject> item;
    int length = 1;
    float speed = 0;
    engine::Vec3 initPos;
};

// Has what its object draws come in another order for a while.
class SortingLayerName : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();
    void SetLastSort();

private:
    int order = 0;
    std::optional<int> lastSort;
};

}  // namespace Orvale
