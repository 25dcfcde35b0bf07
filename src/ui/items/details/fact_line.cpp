#include "ui/items/details/fact_line.h"

#include "ui/pieces/label_localize.h"

COMPONENT(FactLine)

void FactLine::Created() {
    if (!text.empty()) name->SetText(text);
}

void FactLine::Show(const std::string& shown) {
    value->SetText(shown);
    SetNameRoom(value->Size().x);  // what the value leaves is the name's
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
    room_ = width;
    if (const auto* line = Owner().Get<Widget>()) {
        const Vec3& place = value->Owner().Position();
        value->Owner().SetPosition({line->Width() / 2 - width, place.y, place.z});
    }
}

bool FactLine::HasRoomFor(const std::string& what, const std::string& shown) {
    SetNameRoom(0);
    const float whole = name->Measure(what).x;
    SetNameRoom(value->Measure(shown).x);
    return whole <= name->GivenWidth();
}

void FactLine::SetNameRoom(float taken) {
    constexpr float GAP = 10;
    if (const auto* line = Owner().Get<Widget>())
        name->SetSize({line->Width() - room_ - taken - GAP, name->Size().y});
}
