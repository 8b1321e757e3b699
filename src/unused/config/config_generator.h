#pragma once

#include <string>

#include "engine/scene/component.h"

namespace Orvale {

// Stands in scenes for the table editor, which names the table here. It has no part in the game.
class ConfigGenerator : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void GenerateNewConfig() {}

private:
    std::string configName;
};

}  // namespace Orvale
