/*
 * Runs a step of the start; if it throws, the failure is logged and a native dialog lets the
 * player try again or quit. Both ways of running a step go through Report. Attempt hands itself on
 * as the dialog's callback, so its return doesn't prove that the part succeeded. AttemptRoutine
 * loops, and ends only after a success.
 */
#include "core/startup/start_failure.h"

#include "data/device/app_utils.h"
#include "data/language/language.h"
#include "engine/app/app.h"
#include "engine/base/promise.h"
#include "services/native_dialog/native_dialog.h"

namespace StartFailure {

void Report(const std::string& what, const std::string& reason, Action<> tryAgain) {
    const std::string text = what + "\n" + reason;
    AppUtils::LogToOrbisServer(text);
    const auto word = [](std::string_view key) { return Language::Get(key, "Predefined"); };
    NativeDialog::Show(word("StartFailed.Title"), word("StartFailed.Text"), word("StartFailed.TryAgain"),
                       word("StartFailed.Quit"), Action<bool>([tryAgain](bool again) {
                           if (again)
                               tryAgain();
                           else
                               engine::App::Quit();
                       }));
}

void Attempt(const std::string& what, Action<> part) {
    try {
        part();
    } catch (...) {
        Report(what, engine::Promise::TextOf(std::current_exception()),
               Action<>([what, part] { Attempt(what, part); }));
    }
}

Routine AttemptRoutine(std::string what, std::function<Routine()> make) {
    for (;;) {
        // co_await isn't allowed in a handler, so the exception is carried out of it and the
        // waiting happens below.
        std::exception_ptr failure;
        try {
            co_await make();
        } catch (...) {
            failure = std::current_exception();
        }
        if (!failure) co_return;
        // Shared, because the dialog's callback may set it after Report has returned.
        const auto again = std::make_shared<bool>(false);
        Report(what, engine::Promise::TextOf(failure), Action<>([again] { *again = true; }));
        const auto isWanted = [again] { return *again; };
        co_await Until(isWanted);
    }
}

} // namespace StartFailure
