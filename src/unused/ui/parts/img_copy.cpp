#include "unused/ui/parts/img_copy.h"

namespace Orvale {

DESCRIBE(ImgCopy, targetImg)

}  // namespace Orvale
