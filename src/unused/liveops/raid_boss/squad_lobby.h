#pragma once

#include "engine/core/describe.h"

namespace Orvale {

// The way into the squad raid, which no button leads to. A script goes it (tours/squad.txt), and the rest
// goes by itself.
class SquadLobby {
    DESCRIBED_RECORD()
public:
    static SquadLobby& Instance();
    void ChooseBoss();
    void Fill();  // the user, and as many others as there is room for
};

}  // namespace Orvale
