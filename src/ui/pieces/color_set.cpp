#include "ui/pieces/color_set.h"

COMPONENT(ColorSet)

void ColorSet::Started() {
    Owner().SetName("ColorSet");
    Owner().MakePersistent();
}
