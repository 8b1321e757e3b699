#pragma once

#include <vector>

#include "engine/scene/scene_object.h"

namespace Orvale {

// One cell of a SkullLevel. What it hides, it turns edge-on.
class SkullLevelItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr engine::Vec3 hidePos{0, 90, 0}, showPos{0, 0, 0};
    static constexpr const char* SkullName = "Skull";

    void Init(int index, bool showBackground);
    void Show(bool showBackground) { Face(true, showBackground); }
    void Hide(bool showBackground) { Face(false, showBackground); }
    void DestroyMe() { Face(false, false); }

    engine::Ref<engine::SceneObject> foreGround, backGround;  // the skull, and its empty slot
    int index = 0;
    bool isShowBackGround = false;

private:
    void Face(bool skull, bool slot);
};

// A row of skulls, of which the first ones are earned.
class SkullLevel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();  // once, until Reset or DestroyMe
    void Show(int level);
    engine::Ref<engine::SceneObject> GetNextSkull() const;  // the slot that is filled next
    void Reset() { isInitialized = false; }
    void DestroyMe();

    float distance = 50;
    int maxLevel = 3, currLevel = 0;
    bool isShowBackground = true;
    bool ManualSort = true;  // else it centres itself on its parent
    std::vector<engine::Ref<SkullLevelItem>> listItem;

private:
    bool isInitialized = false;
};

}  // namespace Orvale
