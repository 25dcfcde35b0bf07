#include "screens/roster/deck/deck_door.h"

namespace DeckUI {

namespace {

using Way = DeckDoor::Way;
constexpr DeckDoor DOORS[] = {
    {DeckFT::adventure, "adventure", "도전 시작", Way::Battle},
    {DeckFT::daily_stage, "adventure", "도전 시작", Way::Battle},
    {DeckFT::capture, "capture", "모험 시작", Way::Field},
    {DeckFT::labyrinth, "capture", "입장하기", Way::Field},
    {DeckFT::captureEdit, "capture", "선택"},
    {DeckFT::labyrinthEdit, "capture", "선택"},
    {DeckFT::pvp, "pvp", "대전 시작", Way::Arena},
    {DeckFT::pvpAtt, "pvp", "대전 시작", Way::Arena, "deck1"},
    {DeckFT::pvpDef, "pvp", "닫기", Way::Back, "deck2"},
};

}  // namespace

DeckDoor FindDoor(std::string_view key, bool isFieldChange) {
    for (const DeckDoor& door : DOORS)
        if (EnumName(door.key) == key)
            return isFieldChange ? DeckDoor{.key = DeckFT::none, .field = door.field} : door;
    return {};
}

}  // namespace DeckUI
