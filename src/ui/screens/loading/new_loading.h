#pragma once

#include "engine/render/picture_atlas.h"
#include "engine/scene/component.h"

namespace Orvale {

class LoadInBattle;
class LoadOutBattle;

// The two loading screens: before a battle an enemy, after it a hint or something to look forward to.
class NewLoading : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static const engine::Ref<NewLoading>& Instance();

    void LoadInBattle();
    void LoadOutBattle() { ForcedLoadOutBattle(0); }
    void ForcedLoadOutBattle(int forcedConfigAfterLoading);
    void Hide();
    engine::Ref<engine::Picture> GetSprite(std::string_view name) const;

private:
    void OnCreate() override;

    engine::Ref<Orvale::LoadInBattle> loadInBattle;
    engine::Ref<Orvale::LoadOutBattle> loadOutBattle;
    engine::Ref<engine::PictureAtlas> Atlas;
};

}  // namespace Orvale
