/*
 * Adds twice the number per second, frame by frame, and checks the label again after each wait,
 * since it may be gone by then.
 */
#include "data/texts/data_string_converter.h"
#include "engine/scene/tasks/task.h"
#include "engine/time/clock.h"
#include "engine/toolkit/widget/label.h"

Task DataStringConverter::RollingCount(Ref<Label> label, std::string, int number) {
    const float speed = static_cast<float>(number) * 2;
    for (float current = 0; label && current < static_cast<float>(number);) {
        current += speed * Time::Delta();
        label->SetText(std::to_string(static_cast<int>(current)));
        co_await NextFrame();
    }
    // The last step may overshoot.
    if (label) label->SetText(std::to_string(number));
}
