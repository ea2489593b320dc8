/*
 * Holds the code of several small components that work independently of each other: fading,
 * delayed activation, links, scrolling, localized text and the like. Their Describe functions name
 * the fields and methods that the engine's class information gets. AddSmallComponents registers
 * the classes by name, together with some that are declared in other headers.
 */
#include "data/components/small_components.h"

#include "data/atlases/atlas_manager.h"
#include "data/components/animation_extras.h"
#include "data/components/video_subtitles.h"
#include "data/device/app_utils.h"
#include "data/language/language.h"
#include "engine/input/pointer_events.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace CustomTools {

void AlphaSwitcherComponent::Describe(ClassInfo<AlphaSwitcherComponent>& c) {
    c.Base<Component>();
    c.Base<Events>();
    FIELDS(c, Panel, Duration, AlphaValue);
    METHODS(c, Show, Hide, HideImideatly, Disable);
}

// onStart is called even without a panel, but onEnd only when a tween has finished. The tween's
// callback copies onEnd, since a reference might not last that long.
void AlphaSwitcherComponent::Fade(float to, const engine::Wire& onStart, const engine::Wire& onEnd) {
    onStart.Call(*this);
    if (Panel) AlphaTweener = engine::Tween::Fade(Panel, to, Duration).Then(this, [this, onEnd] { onEnd.Call(*this); });
}

// Sets the alpha directly, without a tween and without calling a wire.
void AlphaSwitcherComponent::HideImideatly() {
    if (Panel) Panel->SetAlpha(0);
}

void AlphaSwitcherComponent::Disable() {
    Hide();
    AlphaTweener.Kill();
}

} // namespace CustomTools

void DelayActivateComponent::Describe(ClassInfo<DelayActivateComponent>& c) {
    c.Base<Component>();
    FIELDS(c, OnActivate);
    METHODS(c, Activate, ActivateAfter, CancelDelay);
}

void DelayActivateComponent::ActivateAfter(float delay) {
    // The call remembers the value of cancellations at its start and does nothing if that has
    // changed by the time it is due. So one change of the counter voids all pending calls, while
    // those started afterwards still count.
    CallLater(delay, [this, before = cancellations] {
        if (cancellations == before) OnActivate.Call(*this);
    });
}

void OpenUrlButton::Describe(ClassInfo<OpenUrlButton>& c) {
    c.Base<Component>();
    FIELDS(c, _urlEditor, _urlAndroid, _urlIOS, singleUrl);
    METHODS(c, OpenUrl);
}

void OpenUrlButton::OpenUrl() {
    // With singleUrl the address is _urlEditor, otherwise _urlAndroid. An empty one opens nothing.
    if (const std::string& url = singleUrl ? _urlEditor : _urlAndroid; !url.empty()) AppUtils::OpenLinkInNewTab(url);
}

void EventSystemDragArea::Describe(ClassInfo<EventSystemDragArea>& c) {
    c.Base<Component>();
    FIELDS(c, pixelDragThreshold);
}

void EventSystemDragArea::OnStarted() { engine::Pointers::SetDragThreshold(float(pixelDragThreshold)); }

void InvertedToggleCheckmark::Describe(ClassInfo<InvertedToggleCheckmark>& c) {
    c.Base<Component>();
    METHODS(c, Invert);
}

void ScrollRawImage::Describe(ClassInfo<ScrollRawImage>& c) {
    c.Base<Component>();
    FIELDS(c, speed);
}

void ScrollRawImage::OnStarted() { image = Get<engine::RawImage>(); }

void ScrollRawImage::OnFrame() {
    if (!image) return;
    Rect part = image->Part();
    // At speed 0.25 and time 10 the product is 2.5, which leaves 0.5. With a negative speed the
    // remainder is negative too.
    part.x = float(std::fmod(Clock::Now() * speed, 1)); // the texture repeats, and a float would lose its small steps
    image->SetPart(part);
}

void FXDisabler::Describe(ClassInfo<FXDisabler>& c) {
    c.Base<Component>();
    METHODS(c, OnSplashClosed);
}

void FXDisabler::OnDestroyed() {
    if (Object().IsPresent()) OnSplashClosed();
}

void EmptyKinetor::RunAlone(Routine routine) {
    // The routine gets an object made just for it, so it needs none of the caller's.
    SceneObject::Create("EmptyKinetor")->Add<EmptyKinetor>()->Run(std::move(routine));
}

// The routine is taken by value, so that this coroutine owns it while waiting. The object goes
// once the routine is done.
Routine EmptyKinetor::RunAndGo(Routine routine) {
    co_await routine;
    Object().Destroy();
}

void LocalizedTextMesh::Describe(ClassInfo<LocalizedTextMesh>& c) {
    c.Base<Component>();
    FIELDS(c, keyValue);
}

// The text is looked up once, at creation; nothing here follows a later change of language.
// Without a key the existing text stays. The object must have an engine::Text, since it is used
// unchecked.
void LocalizedTextMesh::OnCreated() {
    if (keyValue.empty())
        return Log::Error("Please set the KeyValue that should be used for this TextMesh (" + Object().Name() + ")");
    Get<engine::Text>()->SetText(Language::Get(keyValue));
}

// Each string is the name a class is registered under, separate from its C++ name, so keep the
// string when renaming a class. Namespaces are written with a dot.
void AddSmallComponents() {
    Classes::Add<LocalizedTextMesh>("LocalizedTextMesh");
    Classes::Add<LazyAnimationLoader>("LazyAnimationLoader");
    Classes::Add<AdditionalEmotion>("AdditionalEmotion");
    Classes::Add<VideoSubtitles>("VideoSubtitles");
    Classes::Add<SubtitlesSO>("SubtitlesSO");
    Classes::Add<AtlasBundleManager>("AtlasBundleManager");
    Classes::Add<SpriteAtlasesManagment::AtlasManager>("SpriteAtlasesManagment.AtlasManager");
    Classes::Add<CustomTools::AlphaSwitcherComponent>("CustomTools.AlphaSwitcherComponent");
    Classes::Add<DelayActivateComponent>("DelayActivateComponent");
    Classes::Add<OpenUrlButton>("OpenUrlButton");
    Classes::Add<EventSystemDragArea>("EventSystemDragArea");
    Classes::Add<InvertedToggleCheckmark>("InvertedToggleCheckmark");
    Classes::Add<ScrollRawImage>("ScrollRawImage");
    Classes::Add<FXDisabler>("FXDisabler");
    Classes::Add<DontDestroy>("DontDestroy");
    Classes::Add<EmptyKinetor>("EmptyKinetor");
}
