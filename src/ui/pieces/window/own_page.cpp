/*
 * Hides what its parent finds under the name "Page", if there is anything.
 */
#include "ui/pieces/window/own_page.h"

#include "engine/scene/object.h"

COMPONENT(OwnPage)

void OwnPage::Created() {
    if (Object* desk = Owner().Parent()->Find("Page")) desk->SetActive(false);
}
