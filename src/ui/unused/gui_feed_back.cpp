#include "ui/unused/gui_feed_back.h"

namespace Orvale {

DESCRIBE(GuiFeedBack)

}  // namespace Orvale
