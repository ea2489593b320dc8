/*
 * Builds the elements that a window lacks from the description of its class's fields. Elements
 * that exist go to the fields of the same name first; then Filler chooses where new ones go: a
 * whole new panel if the object has no children, the element "rest" if there is one, or a new
 * "rest" if a part is still missing. Operations that get a button on the way are noted in `wired`,
 * so the buttons for the remaining ones have to come last. Afterwards PlainPanel fits the height
 * of a new panel to its column while the window is shown.
 */
#include "engine/ui/plain_window.h"

#include "engine/text/unicode.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/input_field.h"
#include "engine/ui/scroll_rect.h"
#include "engine/ui/theme.h"
#include "engine/ui/toggle.h"

namespace engine {
namespace {

constexpr float PanelWidth = 760, LeastHeight = 250, MostHeight = 600;
constexpr int ListLength = 3; // elements for a list whose length only its code knows
// Ends the descent for a class that has a field of its own kind. Each component inside another
// takes one off; at 0 a part is still made, but its own fields stay empty.
constexpr int Depth = 3;      // parts of parts of the window

// Finds the words anywhere in the text, so "title" is also found in "Subtitle". Only the text is
// made small: the words have to be given in small letters.
bool Has(std::string_view text, std::initializer_list<std::string_view> words) {
    const std::string lower = ToLower(text);
    return std::any_of(words.begin(), words.end(), [&](auto w) { return lower.find(w) != std::string::npos; });
}

// What is left of a name without the words that only say what it is.
std::string Core(std::string_view name) { return ToLower(WordsOf(name)); }

// Null for whatever is no reference, lists too; IsPart takes that null as a no.
const Class* ClassIn(const Type& type) { return type.kind == Kind::Ref && type.record ? &type.record() : nullptr; }
bool IsPart(const Class* c) { return c && (c == &ClassOf<SceneObject>() || c->IsA(ClassOf<Component>())); }

class Filler {
public:
    Filler(Component& window, std::span<const Field* const> unwanted) : window(window), unwanted(unwanted) {}

    void Run() {
        SceneObject& object = window.Object();
        // Has to come before LacksParts, which would otherwise count fields whose element is
        // already there under their name.
        TakeNamesakes();
        if (object.ChildCount() == 0) {
            MakePanel(object);
        } else if (const Ref<SceneObject> rest = object.FindBelow("rest")) {
            // An existing "rest" keeps the layout it has; a column layout is only added to one
            // that is made here.
            column = rest.Get();
        } else if (LacksParts(window)) {
            column = &Theme::AddPart(object, "rest").Object();
            AddColumn(*column);
        } else {
            return;
        }
        FillFields(window, *column, Depth);
        // Only MakePanel sets buttonRow, so a window with a layout of its own gets no buttons for
        // operations that no field asks for.
        if (buttonRow) AddOperations();
    }

private:
    // A field takes the element that is named like it.
    void TakeNamesakes() {
        // The cast to void* gives the start of the whole object, whatever base the reference has,
        // to go with the class that GetClass names.
        window.GetClass().ForEachField(dynamic_cast<void*>(&window), [&](const Field& field, void* part) {
            FieldValue value(field, part);
            if (!IsWanted(field) || !IsPart(ClassIn(*field.type)) || field.type->target(value.Data())) return;
            const Ref<SceneObject> namesake = window.Object().FindBelow(field.name);
            if (!namesake) return;
            // A field may want the object itself or one of its components. The object is offered
            // first, then its components in turn, until one is taken.
            bool taken = field.type->point(value.Data(), namesake.Get());
            for (Component* component : namesake->Components())
                taken = taken || field.type->point(value.Data(), component);
            value.Store();
        });
    }

    // Compares addresses: `unwanted` has to hold the class's own field descriptions, not copies of
    // them.
    bool IsWanted(const Field& field) const { return std::ranges::count(unwanted, &field) == 0; }

    // An empty list is not counted, since ClassIn gives null for it. A list alone therefore brings
    // no "rest", but FillFields fills it once there is a column.
    bool LacksParts(Component& owner) const {
        bool lacks = false;
        owner.GetClass().ForEachField(dynamic_cast<void*>(&owner), [&](const Field& field, void* part) {
            lacks |=
                IsWanted(field) && IsPart(ClassIn(*field.type)) && !field.type->target(FieldValue(field, part).Data());
        });
        return lacks;
    }

    static LayoutGroup& AddColumn(SceneObject& object) {
        const Ref<ColumnLayout> layout = object.Add<ColumnLayout>();
        layout->spacing = {12, 12};
        layout->fitsContent = true;
        return *layout;
    }

    // Sets the three places that later steps use: `column` for most elements, `titleParent` for
    // the first title and `buttonRow` for buttons. PlainPanel sits on the panel and finds the
    // column as the content of the scroll below it, so that nesting has to stay.
    void MakePanel(SceneObject& object) {
        object.GetOrAdd<RectTransform>()->Stretch();
        const Ref<Image> shade = Theme::AddImage(object, "shade", "");
        shade->Transform().Stretch(-600, -600, -600, -600);
        shade->SetColor(Color::Hex(0x241a45, 0.6f));
        shade->raycastTarget = true;

        const Ref<Image> panel = Theme::AddImage(object, "panel", "panel");
        panel->raycastTarget = true;
        panel->Transform().SetSizeDelta({PanelWidth, 480});
        const Ref<ScrollRect> scroll = Theme::AddPart(panel->Object(), "scroll").Object().Add<ScrollRect>();
        scroll->Transform().Stretch(44, 82, 44, 62);
        RectTransform& content = Theme::AddPart(scroll->Object(), "column");
        // Held at the top edge and as wide as the scroll, the column grows downwards when elements
        // are added.
        content.SetPivot({0.5f, 1});
        content.SetAnchors({0, 1}, {1, 1});
        content.SetSizeDelta({});
        AddColumn(content.Object());
        scroll->SetContent(&content);
        column = &content.Object();

        const Ref<Image> ribbon = Theme::AddImage(panel->Object(), "ribbon", "ribbon");
        ribbon->Transform().SetSizeDelta({440, 92});
        ribbon->Transform().SetAnchors({0.5f, 1}, {0.5f, 1});
        ribbon->Transform().SetAnchoredPosition({0, -10});
        titleParent = &ribbon->Object();

        const Ref<Button> close = AddButton(panel->Object(), "closeButton", "close_button");
        close->Transform().SetAnchors({1, 1}, {1, 1});
        close->Transform().SetAnchoredPosition({-16, -20});
        close->onClick.wire = Wire("Close");

        buttonRow = &Theme::AddPart(panel->Object(), "buttons").Object();
        const Ref<RowLayout> row = buttonRow->Add<RowLayout>();
        row->spacing = {16, 16};
        row->SetAlign({0.5f, 0.5f});
        RectTransform& place = *RectTransform::Of(buttonRow);
        place.SetAnchors({0, 0}, {1, 0});
        place.SetAnchoredPosition({0, 14});
        place.SetSizeDelta({-60, 98});
        panel->Object().Add<PlainPanel>();
    }

    static Ref<Button> AddButton(SceneObject& parent, std::string name, std::string_view picture) {
        const Ref<Image> image = Theme::AddImage(parent, std::move(name), picture);
        image->raycastTarget = true;
        return image->Object().Add<Button>();
    }

    // ---- One element for each field that is none

    void FillFields(Component& owner, SceneObject& parent, int depth) {
        void* whole = dynamic_cast<void*>(&owner);
        owner.GetClass().ForEachField(whole, [&](const Field& field, void* part) {
            const bool list = field.type->kind == Kind::List;
            // For a list it is the class of its items that counts.
            const Class* wanted = ClassIn(list ? *field.type->item : *field.type);
            if (!IsPart(wanted) || !IsWanted(field)) return;
            FieldValue value(field, part);
            if (!list) {
                // What the layout or a namesake has filled stays as it is.
                if (field.type->target(value.Data())) return;
                if (Watched* made = Make(*wanted, field.name, parent, depth)) field.type->point(value.Data(), made);
            } else {
                if (field.type->count(value.Data()) || wanted->IsWindow()) return;
                SceneObject& row = Theme::AddPart(parent, field.name).Object();
                const Ref<RowLayout> layout = row.Add<RowLayout>();
                layout->spacing = {12, 12};
                layout->fitsContent = true;
                // A list "slots" gets slots1, slots2 and slots3 in a row named "slots". An item is
                // added to the list only after Make has given something for it, so no empty items
                // come about.
                for (int i = 0; i < ListLength; ++i)
                    if (Watched* made = Make(*wanted, field.name + std::to_string(i + 1), row, depth))
                        field.type->item->point(field.type->add(value.Data()), made);
            }
            value.Store();
        });
    }

    // Returns what the field shall point to, or null if its class can't be made here. Texts and
    // buttons go first because they may belong on the ribbon or in the button row instead of in
    // `parent`.
    Watched* Make(const Class& wanted, const std::string& name, SceneObject& parent, int depth) {
        if (wanted.IsA(ClassOf<Text>())) return MakeText(name, parent);
        if (wanted.IsA(ClassOf<Button>())) return MakeButton(name, parent);
        const bool needsName =
            wanted.IsA(ClassOf<Toggle>()) || wanted.IsA(ClassOf<Slider>()) || wanted.IsA(ClassOf<Dropdown>());
        SceneObject& object = Theme::AddPart(needsName ? AddNamedRow(parent, name) : parent, name).Object();
        if (&wanted == &ClassOf<SceneObject>() || &wanted == &ClassOf<RectTransform>()) {
            // Code is likely to put things into a bare object, so they get a column that arranges
            // them.
            AddColumn(object);
            if (&wanted == &ClassOf<SceneObject>()) return &object;
            return RectTransform::Of(&object);
        }
        if (!wanted.CanCreate() || wanted.IsWindow()) {
            // The element already lies in its parent by now and would stay there empty.
            object.DestroyNow();
            return nullptr;
        }
        if (wanted.IsA(ClassOf<ScrollRect>())) {
            const Ref<Image> ground = object.Add<Image>();
            ground->SetSprite(Theme::Picture("rounded"));
            ground->SetColor(Color::Hex(0xe2bf85, 0.35f));
        }
        Component* made = object.AddComponent(wanted);
        if (auto* image = dynamic_cast<Image*>(made)) {
            image->raycastTarget = false;
            image->hidesEmpty = true;
            image->largest = 120;
        } else if (auto* scroll = dynamic_cast<ScrollRect*>(made)) {
            scroll->Transform().SetSizeDelta({PanelWidth - 100, 200});
        } else if (auto* field = dynamic_cast<InputField*>(made)) {
            field->SetPlaceholder(WordsOf(name));
        } else if (dynamic_cast<Control*>(made) || dynamic_cast<Graphic*>(made) || dynamic_cast<LayoutGroup*>(made)) {
            // Controls make their own parts.
        } else if (depth > 0) {
            // Any other component is treated like a small window: its fields get elements inside
            // its own object, one level less deep. A layout that is already there is kept.
            if (!object.Get<LayoutGroup>()) AddColumn(object);
            FillFields(*made, object, depth - 1);
        }
        // A pattern to be copied is built and given to its field like the rest, but being inactive
        // it takes no place in the layout.
        if (Has(name, {"template", "prefab"})) object.SetActive(false);
        return made;
    }

    // A control with its name on its left.
    static SceneObject& AddNamedRow(SceneObject& parent, const std::string& name) {
        SceneObject& row = Theme::AddPart(parent, name + "Row").Object();
        const Ref<RowLayout> layout = row.Add<RowLayout>();
        layout->spacing = {36, 0};
        layout->fitsContent = true;
        const Ref<Text> text = Theme::AddText(row, "name", "quiet", WordsOf(name));
        text->SetAlign("right");
        text->Transform().SetSizeDelta({220, 40});
        return row;
    }

    Text* MakeText(const std::string& name, SceneObject& parent) {
        // The exchange empties titleParent, so a second text of that sort goes on to the checks
        // below, and AddOperations adds no title of its own. The words come from the class:
        // "ShopWindow" gives "Shop".
        if (titleParent && Has(name, {"title", "header", "caption"})) {
            SceneObject& ribbon = *std::exchange(titleParent, nullptr);
            return MakeTitle(ribbon, name, WordsOf(window.GetClass().ShortName()));
        }
        // A text named like a button becomes the label of a new one. The field gets the label, so
        // what the window writes there is seen on the button.
        if (buttonRow && Has(name, {"button", "btn"})) {
            const Ref<Button> button = AddButton(*buttonRow, name + "Button", "button_green");
            button->SetText("OK");
            button->onClick.wire = Wire(OperationFor(""));
            const Ref<Text> label = button->GetInChildren<Text>(true);
            label->Object().SetName(name);
            return label.Get();
        }
        const Ref<Text> text = Theme::AddText(parent, name, "text");
        return text.Get();
    }

    static Text* MakeTitle(SceneObject& ribbon, const std::string& name, std::string words) {
        const Ref<Text> title = Theme::AddText(ribbon, name, "title", std::move(words));
        title->Transform().Stretch(52, 18, 52, 10);
        return title.Get();
    }

    Button* MakeButton(const std::string& name, SceneObject& parent) {
        // Field and operation meet by what is left of their names: "collectButton" and
        // "OnCollectButtonClick" both come down to "collect".
        const std::string operation = OperationFor(Core(name));
        const bool closes = Core(name) == "close";
        // The panel has its closing button already, beside the row. It takes the field's name, and
        // no second one is made.
        if (closes && buttonRow) {
            const Ref<SceneObject> close = buttonRow->Find("../closeButton");
            if (close) {
                close->SetName(name);
                return close->Get<Button>().Get();
            }
        }
        const Ref<Button> button = AddButton(buttonRow ? *buttonRow : parent, name, "button_green");
        button->SetText(WordsOf(name));
        // Without a matching operation the button stays unwired, for the window's code to use.
        if (!operation.empty()) button->onClick.wire = Wire(operation);
        return button.Get();
    }

    // ---- Operations: what the window's own classes offer without an argument

    template <class F> static void ForEachOperation(const Class& c, F&& visit) {
        // Also ends the way up through the bases, so nothing above the common window class is
        // visited either.
        if (c.window) return; // what every window can do needs no button of its own
        for (const Class::BaseLink& link : c.Bases()) ForEachOperation(*link.base, visit);
        // Methods named "On..." count only if they sound like a finger: "OnAcceptButtonClick" is
        // visited, "OnEnabled" isn't.
        for (const Method& m : c.Methods())
            if (!m.argument && !Has(m.name, {"anim"}) &&
                (!m.name.starts_with("On") || Has(m.name, {"click", "tap", "press", "button"})))
                visit(m.name);
    }

    // The one whose name says the same; for a button without a name of its own the one that accepts or closes.
    std::string OperationFor(const std::string& core) {
        std::string found;
        const Class& c = window.GetClass();
        ForEachOperation(c, [&](const std::string& name) {
            // A later match replaces an earlier one. Bases are visited first, so the window's own
            // class wins over them.
            if (!core.empty() && Core(name) == core) found = name;
        });
        // An empty core takes the first of these that the class has; "accept" fits only the first
        // of them, "close" only the last.
        for (const char* common : {"OnAcceptButtonClick", "OnDeclineButtonClick", "Close"})
            if (found.empty() && c.HasMethod(common) && (core.empty() || Core(common) == core)) found = common;
        // Noted here so that AddOperations makes no second button for it.
        if (!found.empty()) wired.push_back(found);
        return found;
    }

    void AddOperations() {
        if (titleParent) MakeTitle(*titleParent, "title", WordsOf(window.GetClass().ShortName()));
        ForEachOperation(window.GetClass(), [&](const std::string& name) {
            if (std::find(wired.begin(), wired.end(), name) != wired.end()) return;
            const Ref<Button> button = AddButton(*buttonRow, name, "button_green");
            button->SetText(WordsOf(name));
            button->onClick.wire = Wire(name);
        });
        // Sees to it that there is at least one button, which the division by `count` below relies
        // on.
        if (buttonRow->ChildCount() == 0) {
            const Ref<Button> button = AddButton(*buttonRow, "okButton", "button_green");
            button->SetText("OK");
            button->onClick.wire = Wire(OperationFor(""));
        }
        // A few stand on the panel's edge, more of them go into the column.
        const size_t count = buttonRow->ChildCount();
        const bool many = count > 4;
        // Moving a child takes it out of the row, so the loop here ends with an empty row, and the
        // one after it finds nothing to resize: the grid's cells set the size.
        if (many) {
            SceneObject& grid = Theme::AddPart(*column, "operations").Object();
            const Ref<GridLayout> layout = grid.Add<GridLayout>();
            // Three cells and two gaps make 3 * 212 + 2 * 10 = 656, within the 672 that the
            // scroll's margins leave of the panel.
            layout->cell = {212, 80};
            layout->columns = 3;
            layout->spacing = {10, 6};
            layout->fitsContent = true;
            while (buttonRow->ChildCount()) buttonRow->Child(0).SetParent(&grid, Keep::Local);
        }
        // One or two buttons are 270 wide, three 212 and four 155. The 16 taken off is the row's
        // spacing, so that four need 4 * 155 + 3 * 16 = 668 of the row's 700.
        for (SceneObject* child : buttonRow->Children())
            RectTransform::Of(child)->SetSizeDelta({std::min(270.f, 684.f / float(count) - 16), 98});
    }

    Component& window;
    // Not owned: the caller's fields have to outlive Run, which they do as Filler lives within one
    // call of FillWindow.
    std::span<const Field* const> unwanted;
    // Without a panel of its own making titleParent and buttonRow stay null, and titles and
    // buttons go where the other elements go.
    SceneObject *column = nullptr, *titleParent = nullptr, *buttonRow = nullptr;
    std::vector<std::string> wired;
};

} // namespace

void PlainPanel::OnLateFrame() {
    const Ref<ScrollRect> scroll = GetInChildren<ScrollRect>();
    const Ref<RectTransform> content = scroll ? scroll->Content() : nullptr;
    const Ref<LayoutGroup> column = content ? content->Get<LayoutGroup>() : nullptr;
    if (!column) return;
    // The height compared below is only right once waiting changes have been laid out.
    column->RebuildIfDirty();
    if (content->Height() == fitted) return;
    // A stretched scroll has a negative size delta. Turned round, it is what the margins take: 44
    // + 44 = 88 across and 82 + 62 = 144 in height.
    const Vector2 around = -scroll->Transform().SizeDelta();
    const float width = PanelWidth - around.x;
    float scale = 1, height = 0;
    for (; scale > 0.55f; scale -= 0.1f) {
        // The smaller the scale, the wider the column, so that it still fills the scroll: at 0.8
        // it is 672 / 0.8 = 840 wide. The new width can change the height, hence the Rebuild
        // before measuring. A height of 560 then gives 560 * 0.8 + 144 = 592, which fits into 600.
        content->SetSizeDelta({width / scale - width, content->SizeDelta().y});
        column->Rebuild();
        height = content->Height() * scale + around.y;
        if (height <= MostHeight) break;
    }
    content->Object().SetLocalScale({scale, scale, 1});
    RectTransform::Of(&Object())->SetHeight(std::clamp(height, LeastHeight, MostHeight));
    // Taken after the last Rebuild and without the scale, just as the check above reads it;
    // otherwise the search would run again in the next frame.
    fitted = content->Height();
}

std::string WordsOf(std::string_view name) {
    // Words begin at capitals; a row of capitals is one.
    std::vector<std::string> words;
    for (size_t i = 0; i < name.size(); ++i) {
        const char c = name[i];
        if (c == '_') continue;
        const bool capital = c >= 'A' && c <= 'Z';
        const bool afterCapital = i > 0 && name[i - 1] >= 'A' && name[i - 1] <= 'Z';
        const bool beforeSmall = i + 1 < name.size() && name[i + 1] >= 'a' && name[i + 1] <= 'z';
        // A capital begins a word after anything but a capital, or before a small letter:
        // "HTTPServer" gives "http" and "server".
        if (words.empty() || (capital && (!afterCapital || beforeSmall))) words.emplace_back();
        // Bit 32 makes an ASCII capital small; other characters stay as they are.
        words.back() += char(c | (capital ? 32 : 0));
    }
    static const std::vector<std::string> empty{"on",      "button", "btn",    "click",    "clicked", "text",
                                                "element", "label",  "dialog", "window",   "popup",   "immediately",
                                                "toggle",  "slider", "field",  "dropdown", "image",   "icon"};
    const auto says = [](const std::string& w) { return std::find(empty.begin(), empty.end(), w) == empty.end(); };
    std::string text;
    // "TurnOnButton" gives "Turn on". A name made up of such words alone, like "Button", gives an
    // empty text, which OperationFor takes as a button without a name of its own.
    for (size_t i = 0; i < words.size(); ++i)
        // "on" only says nothing at the beginning.
        if (says(words[i]) || (words[i] == "on" && i > 0)) text += (text.empty() ? "" : " ") + words[i];
    if (!text.empty() && text[0] >= 'a' && text[0] <= 'z') text[0] -= 32;
    return text;
}

void FillWindow(Component& window, std::span<const Field* const> unwanted) { Filler(window, unwanted).Run(); }

std::unique_ptr<SceneObject> MakePlainWindow(const Class& itsClass) {
    auto object = SceneObject::CreateTemplate(std::string(itsClass.ShortName()));
    object->Add<RectTransform>()->Stretch();
    Component* window = object->AddComponent(itsClass);
    // The unfinished object goes away with its unique_ptr, so the caller gets a whole window or
    // null.
    if (!window) return nullptr;
    FillWindow(*window);
    return object;
}

} // namespace engine
