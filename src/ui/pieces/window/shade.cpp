/*
 * Registers a component without logic or fields; only its presence counts.
 */
#include "ui/pieces/window/shade.h"

COMPONENT(Shade)
