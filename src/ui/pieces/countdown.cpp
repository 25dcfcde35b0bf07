#include "ui/pieces/countdown.h"

#include "core/global/global_data.h"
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

void Countdown::Tick() {
    const TimeSpan left = std::max(end_ - Data::GlobalData::Instance()->GetServerTime(), TimeSpan());
    const int hours = daysAsHours ? static_cast<int>(left.TotalHours()) : left.Hours();
    if (auto* label = Owner().Get<Label>())
        label->SetText(Format(pattern, hours, left.Minutes(), left.Seconds()));
    if (left > TimeSpan()) return;
    const PopupCallback finished = std::move(finished_);
    Stop();
    finished();
}
