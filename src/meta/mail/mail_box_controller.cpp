#include "meta/mail/mail_box_controller.h"

#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

void MailBoxController::SetNewMailCounter() { ControlMapHelper::SetNewMailCounter(0); }

}  // namespace Orvale
