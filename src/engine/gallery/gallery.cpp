/*
 * Builds the gallery and the samples on its pages. GalleryStart opens the bundles and makes the
 * layout of pages; Gallery then adds a tab for each page, whose button calls Show by its text, and
 * Show leaves one page active. The samples fill themselves: TweenTable when it is enabled for the
 * first time, Effect anew each time it is enabled or Replay asks for it. Layouts reach these
 * classes and their methods by the names given in the Describe functions and AddGalleryClasses.
 */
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
        METHODS(c, Close);
    }
    // The object is only switched off, so the window can be shown again.
    void Close() { Object().SetActive(false); }
};

class WellDoneWindow : public SampleWindow {
public:
    static void Describe(ClassInfo<WellDoneWindow>& c) {
        c.Base<SampleWindow>();
        FIELDS(c, descriptionText, rewards, soundToggle);
        // The layout's button asks for "OnCollectClick"; the inherited Close answers under that
        // name.
        c.Method("OnCollectClick", &WellDoneWindow::Close);
    }
    // Rewards and icons are paired up to the end of the shorter list: with five rewards the last
    // two keep the picture from the layout, with two the third icon isn't used.
    void OnStarted() override {
        descriptionText->SetText("You found everything in <b>1:12</b>");
        static constexpr const char* icons[] = {"base_ui/coin", "base_ui/key", "base_ui/energy"};
        for (size_t i = 0; i < rewards.size() && i < std::size(icons); ++i)
            rewards[i]->SetSprite(FindAsset<Sprite>(icons[i]));
    }

private:
    Ref<Text> descriptionText;
    std::vector<Ref<Image>> rewards;
    Ref<Toggle> soundToggle;
};

// A dot on its way for each ease, and below them a picture for each kind of tween.
class TweenTable : public Component {
public:
    void OnEnabled() override {
        // Enabled again, the table still has its children; without this they would all be added a
        // second time.
        if (Object().ChildCount()) return;
        int i = 0;
        for (const auto& [name, value] : TypeOf<Ease>().names().All()) {
            if (Ease(value) == Ease::Default || Ease(value) == Ease::Custom) continue;
            // Eleven to a column, then on to the next. For i = 13 the column is 1 and the row 2,
            // so x = -165 and y = 134. The skipped eases don't count and leave no gap.
            const float x = -525 + 360 * float(i / 11), y = 196 - 31 * float(i % 11);
            ++i;
            AddName(name, {x + 60, y})->SetAlign("left");
            const Ref<Image> dot = Theme::AddImage(Object(), name + "Dot", "soft_circle");
            dot->SetColor(Color::Hex(0xe4685b));
            dot->Transform().SetSizeDelta({22, 22});
            dot->Transform().SetAnchoredPosition({x + 150, y});
            // Each dot covers the same 160 units in the same time, so the rows differ by nothing
            // but their ease.
            Tween::MoveAnchored(&dot->Transform(), {x + 310, y}, 1.4f).Ease(Ease(value)).Loops(-1, Loop::BackAndForth);
        }

        using On = const Ref<SceneObject>&;
        // The points are steps from where the picture stands, not places in the table, hence
        // Relative. The last, {0, 0}, leads back to the start.
        AddKind("Path", [](On o) {
            return Tween::Path(o, {{14, 8}, {0, 16}, {-14, 8}, {0, 0}}, 2, PathKind::Curved, true).Relative();
        });
        AddKind("Rotate", [](On o) { return Tween::RotateLocal(o, {0, 0, 360}, 2, Turn::Full); });
        AddKind("Scale", [](On o) { return Tween::Scale(o, 0.5f, 1); });
        AddKind("PunchPosition", [](On o) { return Tween::PunchPosition(o, {0, 20}, 1, 6); });
        AddKind("PunchScale", [](On o) { return Tween::PunchScale(o, {0.3f, 0.3f}, 1, 6); });
        AddKind("PunchRotation", [](On o) { return Tween::PunchRotation(o, {0, 0, 25}, 1, 6); });
        AddKind("Tint", [](On o) { return Tween::Tint(o->Get<Image>(), Color::Hex(0xffd76a), 1); });
        AddKind("Fade", [](On o) { return Tween::Fade(o->Get<Image>(), 0.2f, 1); });
        AddKind("Fill", [](On o) {
            o->Get<Image>()->SetKind(Image::Kind::Filled);
            return Tween::Fill(o->Get<Image>(), 0, 1);
        });
        // Reveal works on a text, so it needs no picture. The nine kinds above end at x = 411,
        // which leaves the right edge for it.
        Tween::Reveal(AddName("Reveal", {525, -180}), 1).Loops(-1, Loop::BackAndForth);
    }

private:
    Ref<Text> AddName(const std::string& name, Vector2 place) {
        const Ref<Text> text = Theme::AddText(Object(), name, "small", name);
        text->Transform().SetSizeDelta({120, 30});
        text->Transform().SetAnchoredPosition(place);
        return text;
    }
    // Puts a picture with its name below into the next place of the bottom row, 117 apart: the
    // third one is at x = -291. `start` is a plain function pointer, so the lambdas given to it
    // can't capture anything.
    void AddKind(const std::string& name, Tween (*start)(const Ref<SceneObject>&)) {
        const float x = -525 + 117 * float(kinds++);
        AddName(name, {x, -228});
        const Ref<Image> picture = Theme::AddImage(Object(), name + "Picture", "plus_button");
        picture->Transform().SetAnchoredPosition({x, -180});
        start(&picture->Object()).Loops(-1, Loop::BackAndForth);
    }
    int kinds = 0;
};

// Plays an effect from the content, again and again.
class Effect : public Component {
public:
    static void Describe(ClassInfo<Effect>& c) {
        c.Base<Component>();
        FIELDS(c, effect);
    }
    void OnEnabled() override { Play(); }
    // The old effect goes before the new one is made, so there is one at most. Without a layout
    // `made` becomes empty.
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
        FIELDS(c, bundles);
    }
    void OnStarted() override {
        // All are opened before the layout is asked for and made, so that it finds what it refers
        // to.
        for (const std::string& bundle : bundles) AssetStore::Open(bundle);
        AssetStore::Get<Layout>("gallery", "pages")->Make();
    }

private:
    std::vector<std::string> bundles;
};

} // namespace

void Gallery::Describe(ClassInfo<Gallery>& c) {
    c.Base<Component>();
    FIELDS(c, pages, tabs, title, note);
    // Show must be listed here, since the tabs call it by its name.
    METHODS(c, Show, Note, Replay);
}

// Tab i belongs to page i, and Show relies on that when it goes by tabs->Child(i). So `tabs` has
// to be empty before this, and the pages have to keep their order.
void Gallery::OnStarted() {
    for (size_t i = 0; i < pages->ChildCount(); ++i) {
        const Ref<Image> image = Theme::AddImage(*tabs, pages->Child(i).Name() + "Tab", "button_gold");
        image->raycastTarget = true;
        image->Transform().SetSizeDelta({132, 62});
        const Ref<Button> tab = image->Object().Add<Button>();
        tab->SetText(pages->Child(i).Name());
        // The call is written as text, "Show(2)" for the third page.
        tab->onClick.wire = Wire("Show(" + std::to_string(i) + ")");
    }
    Show(0);
}

// `page` must be the index of an existing page, as the title is read from it without a check. The
// other pages are switched off, not destroyed, and keep what they have built.
void Gallery::Show(int page) {
    for (size_t i = 0; i < pages->ChildCount(); ++i) {
        pages->Child(i).SetActive(int(i) == page);
        Tween::Scale(&tabs->Child(i), int(i) == page ? 1.1f : 0.95f, 0.15f).Ease(Ease::OutBack);
    }
    title->SetText(pages->Child(size_t(page)).Name());
    Note("");
}

void Gallery::Note(const std::string& text) { note->SetText(text); }

void Gallery::Replay() {
    for (const Ref<Effect>& effect : World::Get().FindAll<Effect>()) effect->Play();
}

// SampleWindow gets no name here: it serves only as the base of WellDoneWindow.
void AddGalleryClasses() {
    Classes::Add<Gallery>("Gallery");
    Classes::Add<WellDoneWindow>("WellDoneWindow");
    Classes::Add<TweenTable>("TweenTable");
    Classes::Add<Effect>("Effect");
    Classes::Add<GalleryStart>("GalleryStart");
}

} // namespace engine
