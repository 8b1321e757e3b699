#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "engine/ui/widgets.h"

namespace Orvale {

class MyTween;

// A rank's badge, put together of up to five icons that fly in and out. No template has it.
class RankIconControl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void InitIcon(int level);
    void InitPos();
    void MoveAllOut() { PlayGroups({2, 4}); }
    void MoveAllIn() { PlayGroups({0, 1}); }

    std::string nameIcon;  // the names of its five icons in a row

private:
    void NeoIcon(engine::Image& icon, const std::string& sprite, engine::SceneObject& holder);
    void PlayGroups(std::initializer_list<int> groups);

    engine::Ref<engine::Image> back1, back2, icon1, icon2, icon3, icon4, icon5;
    std::vector<engine::Ref<engine::SceneObject>>
        arrGoNeo;  // for each arrangement, with a place for each icon
    engine::Ref<engine::SceneObject> goCent, goRank6Vir;
    std::vector<std::vector<engine::Ref<MyTween>>> tweenGroups;
};

}  // namespace Orvale
