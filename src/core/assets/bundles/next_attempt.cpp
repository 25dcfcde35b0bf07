#include "core/assets/bundles/next_attempt.h"

#include "core/assets/asset_bundle_manager.h"
#include "core/at_restart.h"
#include "core/notices.h"
#include "core/res_mgr.h"
#include "core/sleep/sleep_mode.h"
#include "core/texts/text.h"
#include "engine/draw/input.h"
#include "engine/toolkit/touch/touch.h"

// "Try again?", on the screen for as long as somebody waits for the answer.
class RetryQuestion {
public:
    RetryQuestion() {
        Notices::messages->ShowOkCancel(DisplayText("오류"),
                                        DisplayText("통신 오류가 발생하였습니다.\n재시도 하시겠습니까?"),
                                        yes_, &ResMgr::LoadInit);
    }
    RetryQuestion(const RetryQuestion&) = delete;
    ~RetryQuestion() {
        if (!*isAnswered_ && Notices::messages) Notices::messages->TakeBack(yes_);
    }

    bool IsAnswered() const { return *isAnswered_; }
    int Attempts() const { return attempts_; }
    // Once more for all, where nobody has been there for a while.
    void Watch() {
        constexpr double UNATTENDED_TIME = 10;
        const bool isTouched = Touch::Current().isDown || Input::WasHeard(InputEvent::Kind::Release);
        const double now = Time::UnscaledSinceStart();
        if (isTouched) undisturbedSince_ = now;
        // Whoever has started the full download puts the phone aside.
        const auto* assets = AssetBundleManager::Current();
        const bool isUnattended = SleepMode::isSleepMode || (isPlayingByItself && isPlayingByItself()) ||
                                  (assets && assets->allDownloadStep == AllDownloadStep::Download);
        if (!isUnattended || now - undisturbedSince_ < UNATTENDED_TIME) return;
        undisturbedSince_ = now;
        ++attempts_;
    }
    // Somebody asks once more.
    void Repeat() { undisturbedSince_ = Time::UnscaledSinceStart(); }

private:
    const std::shared_ptr<bool> isAnswered_ = std::make_shared<bool>(false);
    const PopupCallback yes_ = [isAnswered = isAnswered_] { *isAnswered = true; };
    int attempts_ = 0;  // without an answer
    double undisturbedSince_ = Time::UnscaledSinceStart();
};

namespace {

std::weak_ptr<RetryQuestion> standing;
const AtRestart forgetQuestion([] { standing.reset(); });

}  // namespace

WaitUntil BeforeNextAttempt(int failures) {
    constexpr float FIRST = 0.5f;
    return Seconds(FIRST * static_cast<float>(1 << (failures - 1)), TimeKind::Unscaled);
}

bool IsNextAttemptAsked() {
    const RetryQuestionRef question = standing.lock();
    return question && !question->IsAnswered();
}

PlayersWord AskForNextAttempt(RetryQuestionRef& question) {
    if (!Notices::messages) return {{[] { return true; }}, false};
    // A "yes" is for all who wait, also for those who find out a moment later that they do.
    const RetryQuestionRef asked = standing.lock();
    const bool isUsedUp = asked && asked->IsAnswered() && asked == question;
    question = asked && !isUsedUp ? asked : std::make_shared<RetryQuestion>();
    standing = question;
    question->Repeat();
    return {{[asked = question.get(), before = question->Attempts()] {
                asked->Watch();
                return asked->IsAnswered() || asked->Attempts() != before;
            }},
            true};
}
