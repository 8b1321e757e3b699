#include "zombies/bosses/my_branch2.h"

namespace Orvale {

DESCRIBE(MyBranch2)

}  // namespace Orvale
