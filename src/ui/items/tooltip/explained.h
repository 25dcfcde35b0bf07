#pragma once

#include <string>

#include "engine/record/fields.h"
#include "engine/toolkit/touch/touch.h"

// What a number or a sign means is told beside it when it is touched:
//
//     <Sprite atlas="Interface" sprite="grade_q"><add.TouchArea width="60" height="60"/>
//         <add.Explained text="..."/></Sprite>
//
// With `over`, the name of a part of the window around it, the words take the place of that part while it is
// shown.
class Explained : public Component, public TouchListener {
public:
    // A source text, or one that is put together already.
    void SetText(std::string words) { text = std::move(words); }
    void OnTouchClick() override;

private:
    std::string text;
    std::string over;

    FIELDS(Explained, text, over)
};
