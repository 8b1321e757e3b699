#pragma once

#include "net/messages/loginResponse.pb.h"

namespace Orvale {

// The game server's answer to the login, under the name that the game's headers have for it.
struct LoginResponse {
    const ::LoginResponse& message;
};

}  // namespace Orvale
