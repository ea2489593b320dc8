/*
 * Lets the player edit a line or a block of text. Focus opens the keyboard, and OnFrame then turns
 * typed characters and keys into calls of Type and Erase until Leave ends it. The text is UTF-8,
 * while the cursor counts characters, so each edit converts positions with ByteOf. The marked
 * field and the frame whose keys are used up are shared by all fields. While a field is marked its
 * cursor stands at the end of the text, which Erase(0, at) relies on.
 */
#include "engine/ui/input_field.h"

#include "engine/base/clock.h"
#include "engine/fonts/line_ends.h"
#include "engine/input/input.h"
#include "engine/text/unicode.h"
#include "engine/ui/mirroring.h"
#include "engine/ui/theme.h"

namespace engine {
namespace {

// Where the character `index` begins, in bytes.
size_t ByteOf(std::string_view text, int index) {
    // Bytes of the form 10xxxxxx continue a character and are not counted: in "aéb" index 2 gives
    // byte 3, as é takes two. An index at or past the end gives the size of the text.
    size_t at = 0;
    for (; at < text.size(); ++at)
        if ((text[at] & 0xc0) != 0x80 && index-- == 0) break;
    return at;
}

// The field in which all is marked: what is typed takes its place.
const InputField* markedField = nullptr;

// The frame whose keys belong to the field that Tab has left.
int64_t keysTaken = -1;

void Unmark(const InputField& field) {
    // Only the field's own mark is lifted, so a change to one field leaves the mark of another
    // alone.
    if (markedField == &field) markedField = nullptr;
}

} // namespace

void Describe(EnumNames<InputField::Content>& e) {
    e.Add("any", InputField::Content::Any).Add("number", InputField::Content::Number);
    e.Add("password", InputField::Content::Password);
}

void InputField::Describe(ClassInfo<InputField>& c) {
    c.Base<Control>();
    FIELDS(c, label);
    c.Field("placeholderLabel", &InputField::placeholder);
    c.Field("placeholder", &InputField::hint);
    c.Property("text", &InputField::GetText, &InputField::SetTextQuietly);
    FIELDS(c, characterLimit, multiLine, content, onChange, onEndEdit, onSubmit);
}

void InputField::MakeParts() {
    sinks = 0;
    const Ref<Image> image = Get<Image>();
    if (image && !image->GetSprite()) {
        image->SetSprite(Theme::Picture("input_field"));
        if (Transform().IsUnsized()) Transform().SetSizeDelta({360, 64});
    }
    const auto add = [this](const char* name, const char* look) {
        const Ref<Text> made = Theme::AddText(Object(), name, look);
        made->Transform().Stretch(22, 8, 22, 8);
        TextStyle style = made->Style();
        style.alignX = TextAlignX::Left;
        style.alignY = multiLine ? TextAlignY::Top : TextAlignY::Middle;
        style.wrap = multiLine;
        // Tags must stay visible characters, or the cursor's index in the text would no longer
        // match the characters of the label.
        style.richText = false;
        made->SetStyle(style);
        return made;
    };
    // Parts that were already assigned are kept, with their own style.
    if (!placeholder) placeholder = add("placeholder", "quiet");
    if (!label) label = add("label", "text");
    if (!hint.empty()) placeholder->SetText(hint);
    cursor = Theme::AddImage(label->Object(), "cursor", "white");
    cursor->SetColor(label->GetColor());
    // The pivot is at the middle of the bottom edge, since ShowCursor works out where the foot
    // belongs.
    cursor->Transform().SetPivot({0.5f, 0});
    cursor->Object().SetActive(false);
}

void InputField::OnEnabled() {
    Control::OnEnabled();
    ShowText();
}

void InputField::OnDisabled() {
    // Does nothing unless the field was being edited; then the keyboard goes and onEndEdit is
    // raised before the base class is disabled.
    Leave();
    Control::OnDisabled();
}

void InputField::SetPlaceholder(const std::string& value) {
    // Kept as well, so that a hint set before the parts exist is put in by MakeParts.
    hint = value;
    if (placeholder) placeholder->SetText(value);
}

void InputField::SetTextQuietly(const std::string& value) {
    text = value;
    // The old position could lie beyond the new text, so the cursor goes to the end. Neither the
    // limit nor validate is applied here; they concern only what goes through Type.
    at = int(CountCharacters(text));
    Unmark(*this);
    ShowText();
}

void InputField::SetText(const std::string& value) {
    if (text == value) return;
    SetTextQuietly(value);
    onChange.Raise(*this, text, text);
}

void InputField::OnPointerClick(PointerEvent& e) {
    if (!Works()) return;
    // Comes before the cursor is placed, because gaining focus moves it to the end. In a field
    // that already has the focus this returns at once and the tap just moves the cursor.
    Focus();
    const Canvas* canvas = Canvas::RootOf(Object());
    if (canvas && label && label->GetColor().a > 0) // else it shows elsewhere, and goes on at its end
        at = std::clamp(label->GetLayout().CursorAt(Mirroring::TurnedBack(
                            label->Transform(), label->Transform().ToLocal(canvas->ScreenToWorld(e.position)))),
                        0, int(CountCharacters(text)));
    Unmark(*this);
    ShowCursor();
}

void InputField::Focus() {
    if (focused || !Works()) return;
    // Must come before ShowKeyboard: if another field is deselected by this, its Leave hides the
    // keyboard.
    Pointers::Select(&Object());
    focused = true;
    at = int(CountCharacters(text));
    const Canvas* canvas = Canvas::RootOf(Object());
    const auto corners = Transform().WorldCorners();
    if (canvas) {
        // Left and right may change places on the way to the screen, hence the smaller x and the
        // absolute width.
        const Vector2 low = canvas->WorldToScreen(corners[0]), high = canvas->WorldToScreen(corners[2]);
        Input::ShowKeyboard({std::min(low.x, high.x), low.y, std::abs(high.x - low.x), high.y - low.y});
    }
    ShowCursor();
}

void InputField::Leave() {
    if (!focused) return;
    // Cleared first, so that a further call from a listener or a deselection returns at once and
    // the end is told only once.
    focused = false;
    Unmark(*this);
    Input::HideKeyboard();
    ShowCursor();
    onEndEdit.Raise(*this, text, text);
}

// As if it had been tapped. From the last one it goes to the first.
void InputField::GoToNext() {
    const Canvas* canvas = Canvas::RootOf(Object());
    if (!canvas) return;
    // The next field may have its own OnFrame still to come in this frame, and would see the same
    // Tab and pass it on.
    keysTaken = Clock::Frame();
    std::vector<Ref<InputField>> fields = canvas->Object().GetAllInChildren<InputField>();
    if (Input::KeyHeld(Key::Shift)) std::ranges::reverse(fields);
    const auto self = std::ranges::find_if(fields, [this](const Ref<InputField>& f) { return f.Get() == this; });
    // Puts those after this one first and this one last: from B in A B C D the order becomes C D A
    // B.
    if (self != fields.end()) std::rotate(fields.begin(), self + 1, fields.end());
    for (const Ref<InputField>& field : fields) {
        const Vector2 middle = canvas->WorldToScreen(field->Transform().WorldRect().Center());
        // Only a field that a tap on its middle would reach is taken, so covered ones are passed
        // over.
        if (Pointers::FindHandler<IPointerClick>(Pointers::HitAt(middle).object) == &field->Object())
            return field->Focus();
    }
}

void InputField::OnFrame() {
    if (!focused || keysTaken == Clock::Frame()) return;
    const int before = at;
    const std::string old = text;
    if (!Input::Typed().empty()) Type(Input::Typed());
    // This empties the text and sets the cursor to 0, so the two ordinary cases below find nothing
    // more to erase.
    if (markedField == this && (Input::KeyDown(Key::Backspace) || Input::KeyDown(Key::Delete))) Erase(0, at);
    if (Input::KeyDown(Key::Backspace) && at > 0) Erase(at - 1, at);
    if (Input::KeyDown(Key::Delete)) Erase(at, at + 1);
    if (Input::KeyHeld(Key::Control) && Input::KeyDown(Key('v'))) Type(Input::Clipboard());
    if (Input::KeyHeld(Key::Control) && Input::KeyDown(Key('c'))) Input::SetClipboard(text);
    if (multiLine && Input::KeyDown(Key::Enter)) Type("\n");
    const int count = int(CountCharacters(text));
    if (Input::KeyDown(Key::Left) != Input::KeyDown(Key::Right)) {
        const auto& letters = label->GetLayout().Characters();
        // In right-to-left text the Right key goes back through the characters. At the end of the
        // text the last letter decides.
        const bool isFromRight = !letters.empty() && letters[std::min(size_t(at), letters.size() - 1)].rightToLeft;
        const bool isForwards = Input::KeyDown(Key::Right) != isFromRight;
        at = std::clamp(at + (isForwards ? 1 : -1), 0, count);
    }
    if (Input::KeyDown(Key::Home)) at = 0;
    if (Input::KeyDown(Key::End)) at = count;
    for (const Key key : {Key::Left, Key::Right, Key::Home, Key::End})
        if (Input::KeyDown(key)) Unmark(*this);
    // Comes after the keys that lift the mark, so a mark set in this frame stays. An empty text is
    // never marked.
    if (Input::KeyHeld(Key::Control) && Input::KeyDown(Key('a')) && count > 0) {
        at = count;
        markedField = this;
    }
    // Comparing with the text from the start of the frame gives one onChange for all edits
    // together, and none if they cancel out.
    if (text != old) {
        ShowText();
        onChange.Raise(*this, text, text);
    }
    if (Input::KeyDown(Key::Tab)) return GoToNext();
    // Restarting the blink keeps the cursor lit just after it has moved.
    if (at != before) blinkStart = Clock::UnscaledNow();
    const bool isDone = !multiLine && Input::KeyDown(Key::Enter);
    if (isDone || Input::KeyDown(Key::Back)) Leave();
    if (isDone) onSubmit.Raise(*this, text, text);
    ShowCursor();
}

void InputField::Type(std::string_view typed) {
    if (markedField == this) { // a marked text makes room, unless nothing of what was typed may stand here
        const std::string old = text;
        // Erase also lifts the mark, so the inner Type takes the ordinary path instead of coming
        // here again.
        Erase(0, at);
        Type(typed);
        // Nothing got in, as when "x" is typed over a marked "12" in a number field: text, cursor
        // and mark come back.
        if (text.empty()) {
            text = old;
            at = int(CountCharacters(old));
            markedField = this;
        }
        return;
    }
    while (!typed.empty()) {
        char32_t c = TakeCharacter(typed);
        if (c == PhraseStart || (c < ' ' && !(multiLine && c == '\n'))) continue;
        if (content == Content::Number && !(c >= '0' && c <= '9') && !(c == '-' && at == 0)) continue;
        if (characterLimit > 0 && int(CountCharacters(text)) >= characterLimit) return;
        // Asked with the text as it is before the insertion. Its answer goes in without another
        // look at content.
        if (validate) c = validate(text, at, c);
        if (!c) continue;
        std::string bytes;
        AppendUtf8(bytes, c);
        text.insert(ByteOf(text, at), bytes);
        ++at;
    }
}

void InputField::Erase(int from, int to) {
    const size_t first = ByteOf(text, from), last = ByteOf(text, to);
    text.erase(first, last - first);
    at = from;
    Unmark(*this);
}

void InputField::ShowText() {
    // A password gets one star per character, not per byte, so that cursor positions on the label
    // still fit the text.
    if (show)
        show(text);
    else if (label)
        label->SetText(content == Content::Password ? std::string(CountCharacters(text), '*') : text);
    if (placeholder) placeholder->Object().SetActive(text.empty());
}

// All lines together.
static Rect AreaOf(const TextLayout& layout) {
    // Needs at least one line. With y upwards, a first baseline of 40 with ascent 10 and a last
    // baseline of 0 with descent 4 give a bottom of -4 and a height of 54.
    float left = layout.Lines().front().x, right = left;
    for (const TextLine& line : layout.Lines()) {
        left = std::min(left, line.x);
        right = std::max(right, line.x + line.width);
    }
    const TextLine &first = layout.Lines().front(), &last = layout.Lines().back();
    const float bottom = last.baseline - last.descent;
    return {left, bottom, right - left, first.baseline + first.ascent - bottom};
}

void InputField::ShowCursor() {
    if (!cursor) return;
    // Lit for the first 0.55 of each second; a mark is shown without blinking.
    const bool lit = markedField == this || (focused && std::fmod(Clock::UnscaledNow() - blinkStart, 1.0) < 0.55);
    cursor->Object().SetActive(lit);
    if (!lit) return;
    const Color ink = label->GetColor();
    cursor->SetColor({ink.r, ink.g, ink.b, markedField == this ? 0.25f : ink.a});
    const float size = label->GetLayout().Size();
    RectTransform& place = cursor->Transform();
    if (markedField == this && !label->GetLayout().Lines().empty()) { // the cursor lies over the whole text
        const Rect all = AreaOf(label->GetLayout());
        place.SetSizeDelta({all.width + 6, all.height});
        const Vector2 foot = Mirroring::TurnedBack(label->Transform(), {all.Center().x, all.y});
        return place.SetAnchoredPosition(foot - label->Transform().LocalRect().Center());
    }
    place.SetSizeDelta({2.5f, size});
    Vector2 foot = Mirroring::TurnedBack(label->Transform(), label->GetLayout().CursorPlace(at));
    const Rect area = label->Transform().LocalRect();
    const bool isAtTop = label->Style().alignY == TextAlignY::Top;
    // The middle of the first line, for an empty text that has no character to stand at. With size
    // 30 and a middle at 0, the foot goes to -9 here and to -15 below, so the bar reaches from -15
    // to 15.
    const float firstLine = isAtTop ? area.y + area.height - 0.6f * size : area.Center().y;
    if (text.empty()) foot = {area.x, firstLine - 0.3f * size};
    place.SetAnchoredPosition(foot - area.Center() - Vector2{0, 0.2f * size});
}

} // namespace engine
