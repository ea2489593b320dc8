/*
 * Adds steps and a question about windows to engine::Journey, which plays them from text.
 * AddWindowSteps registers the functions by name, and each cuts up the text it is given. The long
 * ones are coroutines that put together further step texts and await Journey::Play for one after
 * the other. WindowInFront and OpenWindows read which windows are there; the first decides what
 * the album takes.
 */
#include "ui/window_steps.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "engine/app/journey.h"
#include "engine/draw/screen.h"
#include "engine/files/files.h"
#include "engine/scene/world.h"
#include "engine/text/pieces.h"
#include "engine/ui/upright.h"
#include "persistence/storage_controller.h"
#include "sdk/overlays/framework/window.h"
#include "sdk/overlays/localization_manager.h"
#include "ui/hud/badges/ui_notifications_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

static Routine PictureOnEveryScreen(std::string name) {
    // An upright screen stays as it is: a turn would put right what opened in a wrong place.
    if (engine::Upright::IsScreenUpright()) {
        Routine picture = engine::Journey::Play("picture " + name);
        co_return co_await picture;
    }
    static const std::string sizes[] = {"1024x768", "1560x720", "1680x720", "1280x720"};
    // Each resize is awaited before its picture is asked for, and the size is part of the name:
    // "shop" begins with shop_1024x768. The screen is left at the last size of the list.
    for (const std::string& size : sizes) {
        Routine resize = engine::Journey::Play("size " + size);
        co_await resize;
        Routine picture = engine::Journey::Play("picture " + name + "_" + size);
        co_await picture;
    }
}

// What a player looks at: a card of the post office, or else the topmost window that stands still.
static std::string WindowInFront() {
    // Neither loop stops at a match, so the last open window of the list wins, and an open card
    // that isn't a Header replaces any window. An empty result means that nothing of the kind is
    // open.
    std::string front;
    if (Windows())
        for (const Ref<BaseDialog>& window : Windows()->GetActiveWindows())
            if (window && window->State() == DialogState::Open) front = window->nameId;
    for (const Ref<QuillonSDK::Window>& card : engine::World::Get().FindAll<QuillonSDK::Window>())
        if (card->IsOpen() && card->windowType != QuillonSDK::WindowType::Header) front = card->Object().Name();
    return front;
}

static Routine PutIntoAlbum(std::string text) {
    // "shots 1024x768 1280x720" gives the album "shots" and two sizes; "shots" alone gets the four
    // default sizes.
    std::string_view rest = text;
    const std::string album(engine::TakeUntil(rest, ' '));
    std::vector<std::string> sizes;
    while (!rest.empty()) sizes.emplace_back(engine::TakeUntil(rest, ' '));
    if (sizes.empty()) sizes = {"1024x768", "2400x1080", "720x1280", "1280x720"};
    const auto play = [](std::string step) { return engine::Journey::Play(std::move(step)); };
    const std::string window = WindowInFront();
    // The file of the first size stands for the whole set: if it exists, the window is passed
    // over. Another first size in the text therefore takes the window again.
    if (window.empty() || engine::Files::Exists(album + "/" + window + "_" + sizes[0] + ".png")) co_return;
    co_await play("advance 0.7"); // until what flies in has landed
    // Another window may have come to the front during the wait, and its pictures would then bear
    // the wrong name.
    if (WindowInFront() != window) co_return;
    // Read before the loop changes the screen, so that the last step can put the size back.
    const std::string before = std::to_string(engine::Screen::Width()) + "x" + std::to_string(engine::Screen::Height());
    for (const std::string& size : sizes) {
        co_await play("size " + size);
        co_await play("picture " + window + "_" + size);
    }
    co_await play("size " + before);
}

// "spoken row {Journal/Teams.Join} / join" does what follows with that text as it stands there, in any language. The
// desk's and the account's texts are in the sheets "support" and "main".
static Routine DoInItsWords(std::string text) {
    std::string_view rest = text;
    std::string step(engine::TakeUntil(rest, '{'));
    // For "row {Journal/Teams.Join} / join" step begins as "row ", the key is looked up as
    // Teams.Join in the sheet Journal, and " / join" is added as it is. The slash there does no
    // harm, as only the part in braces is split.
    while (!rest.empty()) {
        std::string_view key = engine::TakeUntil(rest, '}');
        // The order matters: TakeUntil moves key past the slash, and name then takes what is left
        // of it.
        const std::string sheet(engine::TakeUntil(key, '/')), name(key);
        // The SDK's texts go first; Language is asked only for a key that they don't have in this
        // sheet.
        step += QuillonSDK::LocalizationManager::HasKey(name, sheet)
                    ? QuillonSDK::LocalizationManager::GetText(name, sheet)
                    : Language::Get(name, sheet);
        step += engine::TakeUntil(rest, '{');
    }
    Routine doing = engine::Journey::Play(step);
    co_await doing;
}

static void PutWindow(const std::string& text) {
    std::string_view how = text;
    // TakeUntil leaves the word after the id in how. Anything but "closed" or "queued", also
    // nothing at all, opens the window directly.
    const Ref<BaseDialog> window = Windows()->GetWindow(std::string(engine::TakeUntil(how, ' ')));
    if (how == "closed")
        window->Close();
    else if (how == "queued")
        window->OpenInQueue();
    else
        window->Open();
}

// "expect window none": the garden is free.
static bool IsWindowSo(const std::string& text) {
    if (text == "none") return Windows() && !Windows()->HasOpenedWindows();
    std::string_view how = text;
    const std::string id(engine::TakeUntil(how, ' '));
    const bool exists = Windows() && Windows()->HasWindow(id);
    // A window that doesn't exist counts as Closed, so "closed" holds for it and a question
    // without that word fails. A state other than Open and Closed meets neither.
    const DialogState state = exists ? Windows()->GetWindowExplicitly<BaseDialog>(id)->State() : DialogState::Closed;
    return state == (how == "closed" ? DialogState::Closed : DialogState::Open);
}

static std::string OpenWindows() {
    std::string text = "open windows:";
    if (Windows())
        for (const Ref<BaseDialog>& window : Windows()->GetActiveWindows())
            if (window) text += " " + window->nameId;
    return text;
}

void AddWindowSteps() {
    using engine::Journey;
    Journey::describeGame = OpenWindows;
    Journey::onNumberChange = [] {
        Save()->SaveAll(false);
        Windows()->HUDManager->UpdateElements();
    };
    // The same name "window" serves a question, which checks, and a step, which acts. Coroutines
    // are added as long steps, plain functions as steps.
    Journey::AddQuestion("window", IsWindowSo);
    Journey::AddStep("window", PutWindow);
    Journey::AddLongStep("shapes", PictureOnEveryScreen);
    Journey::AddLongStep("album", PutIntoAlbum);
    Journey::AddLongStep("spoken", DoInItsWords);
    // The text is a fixed sample; only the element that the tooltip points at comes from the step.
    Journey::AddStep("tooltip", [](const std::string& element) {
        const Ref<engine::RectTransform> target = engine::RectTransform::Of(engine::World::Get().Find(element).Get());
        Windows()
            ->GetWindow(UIConstants::DIALOG_TEXT_TOOLTIP)
            ->Open({}, {target, "This is where the journal lies: quests, photos and friends."});
    });
    Journey::AddStep("news",
                     [](const std::string& what) { Game()->UINotifications()->SetViewedNotifier(what, false); });
}
