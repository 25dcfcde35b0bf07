#include "ui/items/details/fact_line.h"

#include "ui/pieces/label_localize.h"

COMPONENT(FactLine)

void FactLine::Created() {
    if (!text.empty()) name->SetText(text);
}

void FactLine::Show(const std::string& shown) {
    value->SetText(shown);
    Owner().SetActive(true);
}

void FactLine::Show(const std::string& what, const std::string& shown) {
    text.clear();
    name->SetText(what);
    Show(shown);
}

void FactLine::SetType(Label::Type type) {
    name->SetType(type);
    value->SetType(type);
}

void FactLine::SetRoom(float width) {
    const auto* line = Owner().Get<Widget>();
    if (!line) return;
    const Vec3& place = value->Owner().Position();
    value->Owner().SetPosition({line->Width() / 2 - width, place.y, place.z});
}
