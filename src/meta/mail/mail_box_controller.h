#pragma once

namespace Orvale {

// The player's mails. There are none yet.
class MailBoxController {
public:
    static void SetNewMailCounter();  // tells the top bar how many are new
};

}  // namespace Orvale
