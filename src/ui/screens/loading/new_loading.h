#pragma once

#include "engine/render/picture_atlas.h"
#include "engine/scene/component.h"

namespace Orvale {

class LoadInBattle;
class LoadOutBattle;

// Holds the two loading screens, and shows one of them. LoadInBattle presents an enemy before a battle.
// LoadOutBattle shows a hint after a battle, or something that the player could get next.
class NewLoading : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static const engine::Ref<NewLoading>& Instance();

    // Each of these shows the screen of its name, and hides the other. But if a battle has a hint instead of
    // an enemy, LoadInBattle shows the screen LoadOutBattle.
    void LoadInBattle();
    void LoadOutBattle() { ForcedLoadOutBattle(/*forcedConfigAfterLoading=*/0); }
    // The parameter is a row of the table ConfigAfterLoading, or 0 to let the screen choose.
    void ForcedLoadOutBattle(int forcedConfigAfterLoading);
    void Hide();
    engine::Ref<engine::Picture> GetSprite(std::string_view name) const;  // a picture of `Atlas`, or nullptr

private:
    void OnCreate() override;

    engine::Ref<Orvale::LoadInBattle> loadInBattle;
    engine::Ref<Orvale::LoadOutBattle> loadOutBattle;
    engine::Ref<engine::PictureAtlas> Atlas;
};

}  // namespace Orvale
