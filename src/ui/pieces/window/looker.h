#pragma once

#include <string>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Sprite;

// Somebody who looks over the upper edge of a sheet of paper, left of its title:
//     <Use layout="PopupSheet"> <Use layout="Looker" who="fox"/> ... </Use>
// Above the sheet 110 have to be free, so it is at most 470 high in the middle of the screen.
class Looker : public Component {
public:
    void Created() override { Become(who); }
    void Become(const std::string& creature);
    const std::string& Who() const { return who; }

private:
    Ref<Sprite> face, paws;
    std::string who = "owl";

    FIELDS(Looker, face, paws, who)
};
