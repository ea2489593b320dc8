/*
 * Shows the option at the chosen index and builds the list of all options anew at each opening.
 * The list hangs below the root canvas, not below the dropdown, and the reference to it is also
 * the mark of being open. A tap on a row closes the list first and then sets the value, so
 * listeners find it closed. The hold on the back key outlasts the list until OnLateFrame or
 * OnDisabled lets it go.
 */
#include "engine/ui/dropdown.h"

#include "engine/input/input.h"
#include "engine/ui/scroll_rect.h"
#include "engine/ui/theme.h"

namespace engine {

void Dropdown::Describe(ClassInfo<Dropdown>& c) {
    c.Base<Control>();
    FIELDS(c, label);
    c.Property("options", &Dropdown::Options, &Dropdown::SetOptions);
    // The quiet setter neither clamps nor raises onChange, so an index set before its options
    // survives.
    c.Property("value", &Dropdown::Value, &Dropdown::SetValueQuietly);
    FIELDS(c, longest, onChange);
}

void Dropdown::MakeParts() {
    sinks = 0;
    const Ref<Image> image = Get<Image>();
    if (image && !image->GetSprite()) {
        image->SetSprite(Theme::Picture("input_field"));
        if (Transform().IsUnsized()) Transform().SetSizeDelta({280, 64});
        const Ref<Image> sign = Theme::AddImage(Object(), "sign", "sign_down");
        sign->SetColor(Color::Hex(0x8a6a4a));
        RectTransform& place = sign->Transform();
        place.SetAnchors({1, 0.5f}, {1, 0.5f});
        place.SetAnchoredPosition({-34, 0});
    }
    // The wide margin of 60 keeps the text off the sign at the right edge.
    if (label) return;
    label = Theme::AddText(Object(), "label", "text");
    label->Transform().Stretch(22, 8, 60, 8);
    label->SetAlign("left");
}

void Dropdown::OnEnabled() {
    Control::OnEnabled();
    ShowValue();
}

void Dropdown::OnDisabled() {
    // The list is no child of this object, so it has to be closed explicitly.
    Close();
    backKey = {};
    Control::OnDisabled();
}

void Dropdown::OnFrame() {
    if (IsOpen() && Input::LeavesSheet()) Close();
}

void Dropdown::OnLateFrame() {
    if (!IsOpen()) backKey = {}; // the windows have asked for the key by now
}

void Dropdown::SetOptions(std::vector<std::string> texts) {
    options = std::move(texts);
    // Rows of an open list carry indices into the old options. The value itself stays, even where
    // it no longer fits.
    Close();
    ShowValue();
}

void Dropdown::ShowValue() {
    // With two options a value of 3 shows an empty text instead of reading past the end.
    if (label) label->SetText(value >= 0 && size_t(value) < options.size() ? options[size_t(value)] : std::string());
}

void Dropdown::SetValueQuietly(int index) {
    value = index;
    ShowValue();
}

void Dropdown::SetValue(int index) {
    // With four options 9 becomes 3. Without options the upper bound is 0 rather than -1, which
    // keeps the clamp valid.
    index = std::clamp(index, 0, std::max(int(options.size()) - 1, 0));
    if (index == value) return;
    SetValueQuietly(index);
    onChange.Raise(*this, index, index);
}

void Dropdown::OnPointerClick(PointerEvent& e) {
    if (!Works()) return;
    PlaySound();
    if (IsOpen())
        Close();
    else
        Open();
}

void Dropdown::Open() {
    Canvas* root = Canvas::RootOf(Object());
    if (IsOpen() || options.empty() || !root) return;

    // Over everything: a tap beside the list closes it, and so does the back key.
    backKey = Input::sheets.Take();
    const Ref<Canvas> over = Theme::AddPart(root->Object(), "options").Object().Add<Canvas>();
    list = &over->Object();
    // Below the root its layer and order count only with this set.
    over->SetOverrideSorting(true);
    over->SetSortingLayer(root->SortingLayer());
    over->SetSortingOrder(30000);
    RectTransform::Of(list.Get())->Stretch();
    // Made before the panel, so it lies behind it and gets only the taps that the panel and its
    // rows don't take.
    const Ref<Button> outside = Theme::AddPart(*list, "outside").Object().Add<TouchCatcher>()->Object().Add<Button>();
    outside->Transform().Stretch();
    outside->onClick.Add(this, &Dropdown::Close);

    constexpr float RowHeight = 58;
    const Ref<Image> panel = Theme::AddImage(*list, "panel", "panel_small");
    panel->raycastTarget = true;
    // Three options need 3 * 58 + 36 = 210 units; ten would need 616 and are cut to `longest`, the
    // rest being scrolled. The 36 are the scroll area's two margins of 18.
    const float height = std::min(longest, float(options.size()) * RowHeight + 36);
    RectTransform& place = panel->Transform();
    const auto corners = Transform().WorldCorners();
    const RectTransform& sheet = *RectTransform::Of(list.Get());
    const Vector2 low = sheet.ToLocal(corners[0]), high = sheet.ToLocal(corners[2]);
    // It opens downwards only if it ends above the sheet's lower edge. With that edge at -360 and
    // a height of 210, a dropdown whose bottom is at -100 has room (-310), one at -200 has not
    // (-410) and opens upwards.
    const bool below = low.y - height > sheet.LocalRect().y;
    place.SetPivot({0.5f, below ? 1.f : 0.f});
    place.SetSizeDelta({high.x - low.x, height});
    place.SetAnchoredPosition({(low.x + high.x) / 2, below ? low.y : high.y});

    const Ref<ScrollRect> scroll = Theme::AddPart(panel->Object(), "scroll").Object().Add<ScrollRect>();
    scroll->Transform().Stretch(14, 18, 14, 18);
    for (size_t i = 0; i < options.size(); ++i) {
        const Ref<Image> row = Theme::AddImage(scroll->Content()->Object(), options[i], "rounded_small");
        row->raycastTarget = true;
        // Only the chosen row is tinted; the others are fully transparent, yet still targets for
        // the finger.
        row->SetColor(Color::Hex(0xf7dfb3, int(i) == value ? 1.f : 0.f));
        row->Transform().SetSizeDelta({high.x - low.x - 28, RowHeight});
        const Ref<Text> text = Theme::AddText(row->Object(), "label", "text", options[i]);
        text->Transform().Stretch(12, 4, 12, 4);
        const Ref<Button> button = row->Object().Add<Button>();
        button->onClick.Add(Action<>(this, [this, i] {
            PlaySound();
            Close();
            SetValue(int(i));
        }));
    }
    // 1 is the top: of five options the first gives 1, the second 0.75, the last 0. The inner
    // maximum avoids dividing by zero for a single option.
    scroll->SetVerticalPosition(1 - float(value) / std::max(float(options.size()) - 1, 1.f)); // to the chosen one
}

void Dropdown::Close() {
    if (list) list->Destroy();
    list = nullptr;
}

} // namespace engine
