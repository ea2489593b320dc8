/*
 * Runs the windows that stand before the game while it loads. In the start screen an updater calls
 * ShowProgress at an interval, which asks the current mode how far it is, raises the target
 * `reached` and sets the text, while OnFrame lets the bar glide to that target. Close stops the
 * updater and ends in UILoadingScreen::Close, which tells the game, if there is one, before the
 * dialog itself closes. The window for a location's download polls a finished text in the same
 * manner.
 */
#include "ui/loading/loading_screens.h"

#include "core/game/game_controller.h"
#include "core/scenes/scene_loader.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "core/timing/invoke_helper.h"
#include "data/collections/choose_fresh.h"
#include "data/device/app_utils.h"
#include "data/language/language.h"
#include "engine/text/format.h"
#include "location/location_controller.h"
#include "sdk/core/core_sdk.h"
#include "sdk/support/support.h"
#include "ui/windows/window_animation.h"

namespace {

// One phase of loading: the key of its text, a function that tells its own share from 0 to 1, and
// the stretch of the bar which that share fills. The functions give 0 while the object they ask
// does not exist yet, so they can be polled from the very start.
struct Mode {
    const char* text;
    float (*progress)();
    float begin, end; // of the bar
};
// By LoadingMode.
const Mode modes[] = {
    {"LoadingScreen.Loading...", [] { return 0.f; }, 0, 0},
    {"LoadingScreen.ResourcesLoading...",
     [] { return SceneLoader::Instance() ? SceneLoader::Instance()->GetBundlesLoadingProgressValue() : 0; }, 0, 0.4f},
    {"LoadingScreen.LocationsLoading...", [] { return Game() ? Game()->Locations()->GetLocationProgressValue() : 0; },
     0.4f, 1},
};

} // namespace

void UILoadingScreen::Close() {
    if (const auto& game = Game()) game->SceneLoadingFinishedAnim();
    BaseDialog::Close();
}

void UILoadingScreen::OnDialogStateChanged(DialogState newState) {
    BaseDialog::OnDialogStateChanged(newState);
    // Listeners hear of it when the window has reached its closed state, not when Close is called.
    if (newState == DialogState::Closed) OnDialogClosed.Raise();
}

// ---- At the start

void Describe(EnumNames<UISceneLoadingScreen::LoadingMode>& names) {
    names.Add("Default", UISceneLoadingScreen::LoadingMode::Default)
        .Add("Resources", UISceneLoadingScreen::LoadingMode::Resources)
        .Add("Locations", UISceneLoadingScreen::LoadingMode::Locations);
}

void UISceneLoadingScreen::Describe(ClassInfo<UISceneLoadingScreen>& c) {
    c.Base<UILoadingScreen>();
    FIELDS(c, buildVerText, loadingTextElement, progressBar, progressBarUpdater, updateProgressbarInterval,
           hintTextElement, hintTextBackImage, hintTextKeys);
    c.Field("hints", &UISceneLoadingScreen::Hints);
    FIELDS(c, water, supportButton);
    METHODS(c, ShowFAQ);
}

void UISceneLoadingScreen::OnOpen(const Params& param) {
    UILoadingScreen::OnOpen(param);
    HideHints();
    // The window may be opened again, so what the last opening reached is cleared before
    // StartProgress.
    currentMode = reachedMode = LoadingMode::Default;
    reached = 0;
    progressBar->SetValue(0);
    progressBar->Object().Parent()->SetActive(true);
    if (water) water->SetActive(true);
    StartProgress();
    const auto settings = ResourceManager::GetGeneralSettings();
    if (buildVerText && settings)
        buildVerText->SetText(engine::Format("{0} ({1}) bv={2}", AppUtils::GetAppVersion(), settings->GetBuildNumber(),
                                             settings->MajorBundleVersionInt()));
    // Help can be had once the maker's services answer.
    supportButton->SetActive(false);
    // The button is hidden before this call, so that an answer that came at once would not be
    // undone.
    BackofficeInitializer().Init({this, [this](bool success) { supportButton->SetActive(success); }});
}

void UISceneLoadingScreen::ChangeLoadingMode(LoadingMode mode) {
    // The mode is stored in any case, but the updater restarts only on a real change in an open
    // window. Call this after opening, because OnOpen goes back to Default.
    if (std::exchange(currentMode, mode) != mode && IsOpened()) StartProgress();
}

void UISceneLoadingScreen::StartProgress() {
    reachedMode = std::max(reachedMode, currentMode); // the first mode may come back, when the rest has none to tell
    progressBarUpdater->StartUpdater({this, &UISceneLoadingScreen::ShowProgress}, updateProgressbarInterval, true);
}

void UISceneLoadingScreen::ShowProgress() {
    // The enum's value is the index, so a new LoadingMode needs its row in `modes` at the same
    // place.
    const Mode& mode = modes[int(currentMode)];
    const float progress = mode.progress();
    // Half of Resources gives 0.4 * 0.5 = 0.2, half of Locations 0.4 + 0.6 * 0.5 = 0.7. The
    // maximum keeps the bar from running back: a return to Default offers 0, and 0.7 stays.
    reached = std::max(reached, mode.begin + (mode.end - mode.begin) * progress);
    std::string text = Language::Get(mode.text, "Predefined");
    if (currentMode == LoadingMode::Resources) {
        // The percentage is cut, not rounded, so 0.999 reads 99%. At exactly 0 or 1 the general
        // loading text stands instead.
        if (progress > 0 && progress < 1)
            text = engine::Format("{0} ({1}%)", text, int(progress * 100));
        else
            text = Language::Get(modes[0].text, "Predefined");
    }
    loadingTextElement->SetText(text);
}

void UISceneLoadingScreen::OnFrame() {
    const float shown = progressBar->Value();
    // Each frame covers a part of what is left, about a fifth at 60 frames a second. The limit of
    // 1 keeps a frame longer than 1/12 second from overshooting the target.
    progressBar->SetValue(shown + (reached - shown) * std::min(1.f, Clock::UnscaledDelta() * 12));
}

void UISceneLoadingScreen::ShowRandomHintText() {
    // An empty list has to leave here, since the choice below is used as an index.
    if (!hintTextBackImage || hintTextKeys.empty()) return;
    hintTextBackImage->SetActive(true);
    hintTextElement->SetText(Language::Get(hintTextKeys[ChooseFresh("Hinted", hintTextKeys)], "Predefined"));
}

void UISceneLoadingScreen::HideRandomHintText() {
    if (hintTextBackImage) hintTextBackImage->SetActive(false);
}

void UISceneLoadingScreen::HideHints() {
    for (const Ref<SceneObject>& hint : Hints)
        if (hint) hint->SetActive(false);
}

void UISceneLoadingScreen::Close() {
    HideRandomHintText();
    progressBarUpdater->StopUpdater();
    // The hint pictures go later than the bar and the water, which vanish at once.
    InvokeHelper::Invoke({this, &UISceneLoadingScreen::HideHints}, 1);
    progressBar->Object().Parent()->SetActive(false);
    if (water) water->SetActive(false);
    UILoadingScreen::Close();
}

bool UISceneLoadingScreen::IsWindowPlayAnim() const {
    return uiTweenWindowAnimation && uiTweenWindowAnimation->IsAnimationPlaying();
}

void UISceneLoadingScreen::ShowFAQ() {
    CoreSDK::SpeakLikeTheGame();
    QuillonSDK::Support::ShowFaq();
}

// ---- While a location is downloaded

void UIBundlesLoadingScreen::Describe(ClassInfo<UIBundlesLoadingScreen>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, progressTextElement, progressTextUpdater);
}

void UIBundlesLoadingScreen::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    progressTextUpdater->StartUpdater({this, &UIBundlesLoadingScreen::ShowProgress}, 1);
}

void UIBundlesLoadingScreen::ShowProgress() {
    // Open this window only while there is a game, since every tick reads through it.
    progressTextElement->SetText(Game()->Locations()->GetLoadingProgressString());
}

void UIBundlesLoadingScreen::Close() {
    progressTextUpdater->StopUpdater();
    BaseDialog::Close();
}
