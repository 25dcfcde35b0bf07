#pragma once

#include <vector>

#include "data/model/progress/social_data.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"

class CellGrid;
class Label;
class Sprite;

namespace ChatUI {

// A line of the talk on a slip of paper, as high as its text. Who says it looks out of a photograph.
class ChatSlip : public Component {
public:
    void Show(const ChatData& line);

    void Created() override;
    void Resized() override;

private:
    Ref<Label> _Text;
    Ref<Object> _Own, _Other, _System;  // the player, somebody else, or nobody says it
    Ref<Sprite> _Photo;                 // of somebody else

    FIELDS(ChatSlip, _Text, _Own, _Other, _System, _Photo)
};

// What is said in a channel, the newest line below. Who reads older ones keeps them before his eyes.
class ChatTalk : public Component {
public:
    // Appends the lines that wait, and forgets them.
    void Take();
    void Clear();

    void Created() override;
    void Resized() override;

private:
    // At the end of the talk the list begins with a whole line.
    void ShowWholeLines();
    void ShowLine(ChatSlip& slip, int index) { slip.Show(lines_[static_cast<size_t>(index)]); }

    Ref<CellGrid> _List;
    std::vector<ChatData> lines_;
    bool isAtEnd_ = true;

    FIELDS(ChatTalk, _List)
};

}  // namespace ChatUI
