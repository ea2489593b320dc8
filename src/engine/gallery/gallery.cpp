#include "engine/gallery/gallery.h"

#include "engine/animation/tween.h"
#include "engine/assets/asset_store.h"
#include "engine/scene/layout.h"
#include "engine/scene/world.h"
#include "engine/ui/plain_window.h"
#include "engine/ui/scroll_rect.h"
#include "engine/ui/theme.h"

namespace engine {
namespace {

// A window whose layout nobody wrote.
class SampleWindow : public Component {
public:
    static void Describe(ClassInfo<SampleWindow>& c) {
        c.Base<Component>();
        c.Window();
        c.Method("Close", &SampleWindow::Close);
    }
    void Close() { Object().SetActive(false); }
};

class WellDoneWindow : public SampleWindow {
public:
    static void Describe(ClassInfo<WellDoneWindow>& c) {
        c.Base<SampleWindow>();
        c.Field("descriptionText", &WellDoneWindow::descriptionText);
        c.Field("rewards", &WellDoneWindow::rewards);
        c.Field("soundToggle", &WellDoneWindow::soundToggle);
        c.Method("OnCollectClick", &WellDoneWindow::Close);
    }
    void OnStarted() override {
        descriptionText->SetText("You found everything in <b>1:12</b>");
        static constexpr const char* icons[] = {"base_ui/coin", "base_ui/key", "base_ui/energy"};
        for (size_t i = 0; i < rewards.size() && i < std::size(icons); ++i)
            rewards[i]->SetSprite(dynamic_cast<Sprite*>(findAsset(&ClassOf<Sprite>(), icons[i])));
    }

private:
    Ref<Text> descriptionText;
    std::vector<Ref<Image>> rewards;
    Ref<Toggle> soundToggle;
};

// Moves a coin along a line for each way to start and stop.
class EaseTable : public Component {
public:
    static void Describe(ClassInfo<EaseTable>& c) { c.Base<Component>(); }
    void OnEnabled() override {
        if (Object().ChildCount()) return;
        int i = 0;
        for (const auto& [name, value] : TypeOf<Ease>().names().All()) {
            if (Ease(value) == Ease::Default || Ease(value) == Ease::Custom) continue;
            const float x = -525 + 360 * float(i / 11), y = 190 - 42 * float(i % 11);
            ++i;
            const Ref<Text> text = Theme::AddText(Object(), name, "small", name);
            text->SetAlign("left");
            text->Transform().SetSizeDelta({120, 30});
            text->Transform().SetAnchoredPosition({x + 60, y});
            const Ref<Image> dot = Theme::AddImage(Object(), name + "Dot", "soft_circle");
            dot->SetColor(Color::Hex(0xe4685b));
            dot->Transform().SetSizeDelta({24, 24});
            dot->Transform().SetAnchoredPosition({x + 150, y});
            Tween::Property(Ref<RectTransform>(&dot->Transform()), &RectTransform::AnchoredPosition,
                            &RectTransform::SetAnchoredPosition, Vector2{x + 310, y}, 1.4f)
                .Ease(Ease(value))
                .Loops(-1, Loop::BackAndForth);
        }
    }
};

// Plays an effect from the content, again and again.
class Effect : public Component {
public:
    static void Describe(ClassInfo<Effect>& c) {
        c.Base<Component>();
        c.Field("effect", &Effect::effect);
    }
    void OnEnabled() override { Play(); }
    void Play() {
        if (made) made->Destroy();
        made = effect ? effect->Make(&Object()) : Ref<SceneObject>();
    }

private:
    Ref<Layout> effect;
    Ref<SceneObject> made;
};

class GalleryStart : public Component {
public:
    static void Describe(ClassInfo<GalleryStart>& c) {
        c.Base<Component>();
        c.Field("bundles", &GalleryStart::bundles);
    }
    void OnStarted() override {
        for (const std::string& bundle : bundles) AssetStore::Open(bundle);
        AssetStore::Get<Layout>("gallery", "pages")->Make();
    }

private:
    std::vector<std::string> bundles;
};

} // namespace

void Gallery::Describe(ClassInfo<Gallery>& c) {
    c.Base<Component>();
    c.Field("pages", &Gallery::pages);
    c.Field("tabs", &Gallery::tabs);
    c.Field("title", &Gallery::title);
    c.Field("note", &Gallery::note);
    c.Method("Show", &Gallery::Show);
    c.Method("Note", &Gallery::Note);
    c.Method("Replay", &Gallery::Replay);
}

void Gallery::OnStarted() {
    for (size_t i = 0; i < pages->ChildCount(); ++i) {
        const Ref<Image> image = Theme::AddImage(*tabs, pages->Child(i).Name() + "Tab", "button_gold");
        image->raycastTarget = true;
        image->Transform().SetSizeDelta({132, 62});
        const Ref<Button> tab = image->Object().Add<Button>();
        tab->SetText(pages->Child(i).Name());
        tab->onClick.wire = Wire("Show(" + std::to_string(i) + ")");
    }
    Show(0);
}

void Gallery::Show(int page) {
    for (size_t i = 0; i < pages->ChildCount(); ++i) pages->Child(i).SetActive(int(i) == page);
    title->SetText(pages->Child(size_t(page)).Name());
    Note("");
}

void Gallery::Note(const std::string& text) { note->SetText(text); }

void Gallery::Replay() {
    for (const Ref<Effect>& effect : World::Get().FindAll<Effect>()) effect->Play();
}

void AddGalleryClasses() {
    Classes::Add<Gallery>("Gallery");
    Classes::Add<WellDoneWindow>("WellDoneWindow");
    Classes::Add<EaseTable>("EaseTable");
    Classes::Add<Effect>("Effect");
    Classes::Add<GalleryStart>("GalleryStart");
}

} // namespace engine
