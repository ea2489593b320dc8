/*
 * Puts a question to the player in a second process of the same program and brings the answer back
 * as its exit code. Ask starts that process with the text and the button labels as arguments and
 * waits for it to end. Over there Run stores them in `asked` before the scene starts, as OnCreated
 * builds the window from it.
 */
#include "network/question_window.h"

#include "engine/app/app.h"
#include "engine/input/input.h"

#include <filesystem>
#include <spawn.h>
#include <sys/wait.h>

namespace {

constexpr int FirstAnswer = 100; // as the process's exit code; 0 if he only closes the window
Valleys::Question asked;

} // namespace

void QuestionWindow::Describe(ClassInfo<QuestionWindow>& c) {
    c.Base<Component>();
    FIELDS(c, panel, text, first, other);
}

std::optional<int> QuestionWindow::Ask(const Valleys::Question& question) {
    std::vector<std::string> words{std::filesystem::read_symlink("/proc/self/exe"), std::string(Option), question.text};
    words.insert(words.end(), question.buttons.begin(), question.buttons.end());
    // These point into the strings of `words`, which therefore must not change or go away before
    // the spawn. The list ends with a null pointer, as posix_spawn demands.
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    pid_t window = 0;
    int status = -1;
    if (::posix_spawn(&window, arguments[0], nullptr, nullptr, arguments.data(), environ) != 0 ||
        ::waitpid(window, &status, 0) != window || !WIFEXITED(status))
        return {};
    if (WEXITSTATUS(status) == 0) return -1;
    // The third button ends the process with 102, which gives 2 here. Codes from 1 to 99, such as
    // Run's 1 when the app isn't whole, count as a question that wasn't shown.
    return WEXITSTATUS(status) >= FirstAnswer ? std::optional(WEXITSTATUS(status) - FirstAnswer) : std::nullopt;
}

int QuestionWindow::Run(std::vector<std::string> textAndButtons) {
    asked = {textAndButtons.front(), {textAndButtons.begin() + 1, textAndButtons.end()}};
    engine::AppOptions options;
    options.title = "Brookhollow";
    options.data = std::filesystem::temp_directory_path(); // the question's window keeps nothing
    engine::App app(options);
    return app.IsWhole() ? app.Run("Question") : 1;
}

void QuestionWindow::OnCreated() {
    text->SetText(asked.text);
    // With two buttons the panel loses the height of three, each with its gap of 6.
    const auto room = engine::RectTransform::Of(panel.Get());
    room->SetHeight(room->Height() -
                    float(5 - int(asked.buttons.size())) * (engine::RectTransform::Of(&first->Object())->Height() + 6));
    other->Object().SetActive(false);
    for (size_t i = 0; i < asked.buttons.size(); ++i) {
        const Ref<engine::Button> button = i ? Clone(*other, other->Object().Parent()) : first;
        // The clones come from a button that was just hidden, so each has to be shown.
        button->Object().SetActive(true);
        button->SetText(asked.buttons[i]);
        button->onClick.Add(this, [i] { engine::App::Quit(FirstAnswer + int(i)); });
    }
}

void QuestionWindow::OnFrame() {
    if (engine::Input::KeyDown(engine::Key::Back)) engine::App::Quit();
    // Enter answers only where there is nothing to choose.
    if (engine::Input::KeyDown(engine::Key::Enter) && asked.buttons.size() == 1) first->Click();
}
