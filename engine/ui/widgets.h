#pragma once

// Includes all widgets of which screens usually consist.
#include "engine/ui/button.h"        // IWYU pragma: export
#include "engine/ui/canvas.h"        // IWYU pragma: export
#include "engine/ui/canvas_group.h"  // IWYU pragma: export
#include "engine/ui/image.h"         // IWYU pragma: export
#include "engine/ui/layout_group.h"  // IWYU pragma: export
#include "engine/ui/list_of.h"       // IWYU pragma: export
#include "engine/ui/motion.h"        // IWYU pragma: export
#include "engine/ui/palette.h"       // IWYU pragma: export
#include "engine/ui/scroll_view.h"   // IWYU pragma: export
#include "engine/ui/slider.h"        // IWYU pragma: export
#include "engine/ui/text_field.h"    // IWYU pragma: export
#include "engine/ui/text_widget.h"   // IWYU pragma: export
#include "engine/ui/toggle.h"        // IWYU pragma: export
#include "engine/ui/touch_area.h"    // IWYU pragma: export
