#pragma once

// The store's name of a product, from the part that is its own: PRODUCT("promo.gundeal"). A macro, so that it stays a literal.
#define PRODUCT(name) "com.pellix.blazmora.vovadez." name
