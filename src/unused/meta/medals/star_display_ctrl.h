#pragma once

#include <map>
#include "engine/ui/widgets.h"

namespace Orvale {

class TechSlotDisplay;

class StarDisplayItemCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(int level);
    void SetActiveAtLevel(int level);

private:
    engine::Ref<engine::Label> _lbLevel;
    engine::Ref<engine::SceneObject> _cover, _effect;
    int _level = 0;
};

// A gun's rank as ten stars, some of them with a slot for a tech. Nothing shows it.
class StarDisplayCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();
    void RefreshAtLevel(int gun, int level);

private:
    engine::Ref<engine::SceneObject> _starRoot;
    engine::Ref<StarDisplayItemCtrl> _normalStar, _specialStar;
    std::vector<engine::Ref<StarDisplayItemCtrl>> _stars;
    std::map<int, engine::Ref<TechSlotDisplay>> _techSlots;
};

}  // namespace Orvale
