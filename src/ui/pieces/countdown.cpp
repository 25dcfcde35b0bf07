/*
 * Counts down to a server time with a call repeated each half second, which writes the rest on the
 * label. Once nothing is left it ends itself and then tells the caller.
 */
#include "ui/pieces/countdown.h"

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/texts/data_string_converter.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(Countdown)

void Countdown::Start(const DateTime& end, PopupCallback finished) {
    end_ = end;
    finished_ = std::move(finished);
    running_ = true;
    CallEvery<&Countdown::Tick>(0.5f, 0.5f, TimeKind::Unscaled);
    Tick();
}

void Countdown::Stop() {
    running_ = false;
    finished_ = nullptr;
    CancelCall<&Countdown::Tick>();
}

std::string Countdown::TextOf(const TimeSpan& left) const {
    constexpr int HOUR = 3600;
    const int seconds = static_cast<int>(left.TotalSeconds());
    if (inWords && left.Days() > 1) return Format(DisplayText("{0:n0}일"), left.Days());
    // From one hour up to two days the rest is cut to full hours: 5000 seconds are written as
    // 3600.
    if (inWords)
        return DataStringConverter::GetLengthString(seconds < HOUR ? seconds : seconds - seconds % HOUR);
    const int hours = daysAsHours ? static_cast<int>(left.TotalHours()) : left.Hours();
    return Format("{0:00} : {1:00} : {2:00}", hours, left.Minutes(), left.Seconds());
}

void Countdown::Tick() {
    const TimeSpan left = std::max(end_ - Data::GlobalData::Instance()->GetServerTime(), TimeSpan());
    if (auto* label = Owner().Get<Label>()) label->SetText(TextOf(left));
    if (left > TimeSpan()) return;
    // Taken out first, because Stop clears it; called last, so that it can start the next
    // countdown without having that one stopped here.
    const PopupCallback finished = std::move(finished_);
    Stop();
    finished();
}
