/*
 * Turns support text into a label with emoji pictures and drawn lines over it, and keeps the
 * cursor of a writing field in view. SetText goes through the text once, notes by character index
 * where pictures and lines belong, shows the cleaned text and then asks for the pictures. These
 * arrive later, and PlacePictures lays everything over the label's layout on each late frame. The
 * noted indexes must therefore match the layout's characters exactly. InputFieldManager shows its
 * field through the same code, but keeps one shown character for each typed emoji part so that the
 * cursor still fits.
 */
#include "sdk/overlays/support/text_manager.h"

#include "engine/fonts/line_ends.h"
#include "engine/text/format.h"
#include "engine/text/unicode.h"
#include "engine/ui/mirroring.h"
#include "engine/ui/theme.h"
#include "sdk/core/core_sdk.h"
#include "sdk/events/custom_params.h"

namespace QuillonSDK {

using engine::RectTransform;

// Both count as characters in the layout, but the first is a wide blank with room for a picture
// and the second takes no width. The first is reserved for pictures, so SetText turns one found in
// the text into a plain blank.
static constexpr char32_t EMOJI_SPACE = 0x2001, NothingWide = 0x2060;

// How an emoji should look, what joins several to one, and their colour of skin: without a picture of the whole they
// say nothing.
static bool IsEmojiDetail(char32_t c) { return c == 0xfe0f || c == 0x200d || (c >= 0x1f3fb && c <= 0x1f3ff); }

void TextManager::Describe(ClassInfo<TextManager>& c) {
    c.Base<Component>();
    FIELDS(c, emojiPlace, bigImageSize, underlineTags, lineThroughTags, lineHeight, underlineShift, lineThroughShift);
}

void TextManager::SetText(const Shared<EmojiService>& service, std::string_view text, bool keepsPlaces) {
    emojiService = service;
    emoji.clear();
    lines.clear();
    // With nothing counted as used, HideOthers hides the whole pool. The objects stay for the next
    // text.
    rawImagePool.used = linePool.used = 0;
    rawImagePool.HideOthers();
    linePool.HideOthers();

    std::string shown;
    int at = 0; // the character that comes next
    size_t links = LinkCount();
    const Ref<engine::Text> label = Get<engine::Text>();
    // Whatever the layout counts as a character has to go through here. PhraseStart and the
    // brackets of links are added to the string directly, because they must not move the index.
    const auto append = [&](char32_t character) {
        engine::AppendUtf8(shown, character);
        ++at;
    };
    for (std::string_view rest = text; !rest.empty();) {
        // A tag is swallowed without raising the index. Underline tags are tried first, so a tag
        // in both lists gives an underline.
        if (TakeTag(rest, at, underlineTags, underlineShift) || TakeTag(rest, at, lineThroughTags, lineThroughShift))
            continue;
        // Keeps the view from before the character is taken, since an emoji may span several
        // characters and is looked up from its first one.
        const std::string_view here = rest;
        char32_t character = engine::TakeCharacter(rest);
        const bool isPicture = character > 0xffff || engine::IsOtherSymbol(character);
        if (const auto [name, size] = isPicture && service ? service->Find(here) : std::pair<std::string, size_t>();
            size) {
            emoji.push_back({at, name, {}});
            append(EMOJI_SPACE);
            rest = here.substr(size);
            // Fills up the places of a joined emoji. A hand with a skin colour is two characters,
            // so it becomes the blank and one character without width, and the cursor's index
            // still fits.
            for (size_t more = engine::CountCharacters(here.substr(0, size)); keepsPlaces && more > 1; --more)
                append(NothingWide);
            continue;
        }
        if (character == engine::PhraseStart) engine::AppendUtf8(shown, character);
        if (character == engine::PhraseStart || character == '\r' || character == 0) continue;
        if (IsEmojiDetail(character)) {
            if (keepsPlaces) append(NothingWide);
            continue;
        }
        if (character == EMOJI_SPACE) character = ' ';
        // A symbol with neither a picture nor a glyph in the font leaves a wide blank. The substr
        // cuts out just the bytes of the character taken: with 10 bytes before and 6 left, the
        // first 4.
        if (isPicture && !label->HasCharacters(here.substr(0, here.size() - rest.size()))) character = EMOJI_SPACE;
        // The count falls with each closing bracket, so only as many pairs vanish as there are
        // links. With one link, "[a] [b]" loses the first pair and shows the second.
        if (links && (character == '[' || character == ']')) { // not part of what is seen
            engine::AppendUtf8(shown, character);
            links -= character == ']';
            continue;
        }
        append(character);
    }
    // Read once, before the size is ever changed here; read later, it could take the big size for
    // the usual one.
    if (!usualSize) usualSize = label->FontSize();
    if (bigImageSize) label->SetFontSize(emoji.size() == 1 && at == 1 ? bigImageSize : usualSize);
    Show(shown);
    // Comes after Show, since an answer leads to PlacePictures, which needs the layout of the new
    // text.
    for (size_t i = 0; i < emoji.size(); ++i) Load(i, 0);
}

bool TextManager::TakeTag(std::string_view& rest, int at, const std::vector<Tag>& tags, float shift) {
    for (const Tag& tag : tags) {
        if (!tag.openTag.empty() && rest.starts_with(tag.openTag)) {
            rest.remove_prefix(tag.openTag.size());
            // The line points at the tag inside the member list, so that list must not change
            // while lines exist. A last of -1 means still open, and a range never closed draws
            // nothing.
            lines.push_back({at, -1, &tag, shift});
            return true;
        }
        if (tag.closeTag.empty() || !rest.starts_with(tag.closeTag)) continue;
        rest.remove_prefix(tag.closeTag.size());
        // Ends the earliest open range of this tag. Opened at index 3 and closed at 7, it covers
        // characters 3 to 6. A closing tag without an opening one is swallowed too.
        for (TaggedLine& line : lines)
            if (line.tag == &tag && line.last < 0) {
                line.last = at - 1;
                break;
            }
        return true;
    }
    return false;
}

// ---- Pictures

void TextManager::Load(size_t index, int tries) {
    const auto onAnswer = [this, index, tries, name = emoji[index].emoji](const LoadEmojiResponse& response) {
        if (index >= emoji.size() || emoji[index].emoji != name) return; // the window shows another text by now
        if (response.texture) {
            // Taken only once the texture is here, so a failed picture uses up no object.
            emoji[index].picture = rawImagePool.Take(Object());
            emoji[index].picture->SetTexture(response.texture.get());
            return PlacePictures();
        }
        // Only the first failure is reported; the later tries of the same picture fail silently.
        if (tries == 0) {
            CustomParams params;
            params.PutString("Type", "Emoji");
            params.PutString("Place", emojiPlace);
            params.PutString("Url", response.url);
            params.PutInt("ServerError", response.code);
            CoreSDK::SendEvent("SupportError", params);
            Log::Warning(engine::Format("An emoji of {0} did not load. Url {1} ServerError {2}", emojiPlace,
                                        response.url, response.code));
        }
        // The first request has tries 0 and the last has 5, so there are at most six. A hidden
        // text stops asking.
        if (tries >= MAX_REQUEST_COUNT || !IsActive()) return;
        CallLater(1, [this, index, tries, name] {
            if (index < emoji.size() && emoji[index].emoji == name) Load(index, tries + 1);
        });
    };
    // The service can't be null here, because SetText notes emoji only when it has one.
    emojiService->LoadEmojiTexture(emoji[index].emoji, tries > 0)->Done({this, onAnswer});
}

template <class T> Ref<T> TextManager::Pool<T>::Take(SceneObject& text) {
    if (used == images.size()) {
        images.push_back(engine::Theme::AddPart(text, "picture").Object().template Add<T>());
        // Otherwise the picture would catch taps meant for the text or field below it.
        images.back()->raycastTarget = false;
    }
    images[used]->Object().SetActive(true);
    return images[used++];
}

void TextManager::PlacePictures() {
    if (emoji.empty() && lines.empty()) return;
    const Ref<engine::Text> text = Get<engine::Text>();
    engine::TextLayout& layout = text->GetLayout();
    const Vector2 middle = text->Transform().LocalRect().Center();
    for (const EmojiPosition& place : emoji) {
        if (!place.picture) continue;
        const bool isThere = size_t(place.position) < layout.Characters().size();
        const engine::TextCharacter character =
            isThere ? layout.Characters()[size_t(place.position)] : engine::TextCharacter();
        place.picture->Object().SetActive(character.line >= 0); // a character without a line was cut off
        // Slightly larger than the font: at size 20 the side is 21.6, and the middle lies 6.8
        // above the baseline.
        const float side = character.size * 1.08f;
        RectTransform& picture = *RectTransform::Of(&place.picture->Object());
        picture.SetSizeDelta({side, side});
        picture.SetAnchoredPosition(
            engine::Mirroring::TurnedBack(
                text->Transform(), {character.x + character.width / 2, character.baseline + 0.34f * character.size}) -
            middle);
    }
    if (!lines.empty()) PlaceLines(layout);
}

// A range may go on over several lines.
void TextManager::PlaceLines(engine::TextLayout& layout) {
    const RectTransform& text = Get<engine::Text>()->Transform();
    const Vector2 middle = text.LocalRect().Center();
    const auto& characters = layout.Characters();
    // Lines are dealt out afresh on every call, and HideOthers at the end hides those no longer
    // needed.
    linePool.used = 0;
    for (const TaggedLine& tagged : lines)
        for (int first = tagged.first; first <= tagged.last && first < int(characters.size());) {
            int last = first;
            // Collects the characters on one line of text. For a range 3 to 9 with a break after
            // 6, this gives one strip for 3 to 6 and another for 7 to 9.
            while (last < tagged.last && last + 1 < int(characters.size()) &&
                   characters[size_t(last + 1)].line == characters[size_t(first)].line)
                ++last;
            const engine::TextCharacter &from = characters[size_t(first)], &to = characters[size_t(last)];
            const float width = to.x + to.width - from.x;
            if (from.line >= 0 && width > 0) {
                const Ref<engine::Image> line = linePool.Take(Object());
                line->SetColor(Get<engine::Text>()->GetColor());
                RectTransform& place = *RectTransform::Of(&line->Object());
                place.SetSizeDelta({width, lineHeight});
                place.SetAnchoredPosition(engine::Mirroring::TurnedBack(
                                              text, {from.x + width / 2, from.baseline + tagged.shift * from.size}) -
                                          middle);
            }
            first = last + 1;
        }
    linePool.HideOthers();
}

void ActionTextHelper::SetData(const Shared<EmojiService>& service, std::vector<Action<>> actions,
                               const std::string& text) {
    // Set before SetText, which asks LinkCount how many pairs of brackets to hide, and before the
    // move empties the list.
    linkCount = actions.size();
    Get<ActionText>()->SetActions(std::move(actions));
    SetText(service, text);
}

// ---- Writing

void InputFieldManager::Describe(ClassInfo<InputFieldManager>& c) {
    c.Base<Component>();
    FIELDS(c, typed);
}

void InputFieldManager::OnCreated() {
    // Replaces how the field shows its text. Places are kept, since the cursor counts the
    // characters typed.
    Field().show = [this](const std::string& text) { typed->SetText(emojiService, text, true); };
    Field().onChange.Add(this, [this](const std::string& text) { onValueChangedEvent.Raise(text); });
}

void InputFieldManager::SetData(Shared<EmojiService> service) {
    emojiService = std::move(service);
    // Shows the present text again, as it may have been laid out without a service and so without
    // pictures.
    typed->SetText(emojiService, Text(), true);
}

void InputFieldManager::SetActiveFakeText(bool isCovered) {
    if (isCovered) Field().Leave();
    Field().SetInteractable(!isCovered);
}

float InputFieldManager::TextHeight() const {
    const Ref<engine::Text> text = typed->Get<engine::Text>();
    return Text().empty() ? 0 : text->PreferredSize(text->Transform().Width()).y;
}

void InputFieldManager::OnLateFrame() {
    if (!typed->Get<engine::Text>()->Style().wrap) return ScrollAlong();
    RectTransform& text = *RectTransform::Of(&typed->Object());
    // Never less than the room, so the last clamp below has a range that isn't negative.
    const float room = RectTransform::Of(typed->Object().Parent())->Height(), height = std::max(TextHeight(), room);
    text.SetHeight(height);
    float up = text.AnchoredPosition().y;
    if (const Ref<SceneObject> cursor = Field().IsFocused() ? typed->Object().Find("cursor") : nullptr) {
        const float foot = height / 2 - RectTransform::Of(cursor.Get())->AnchoredPosition().y;
        // Moves only as far as the cursor needs. With room 100, a cursor 250 below the top, font
        // size 20 and no scroll yet, the bounds are 154 and 226, so the text goes up by 154. The
        // inner max keeps the upper bound from falling below the lower one in a very low field.
        up = std::clamp(up, foot - room + 4,
                        std::max(foot - typed->Get<engine::Text>()->FontSize() * 1.2f, foot - room + 4));
    }
    text.SetAnchoredPosition({text.AnchoredPosition().x, std::clamp(up, 0.f, height - room)});
}

// A single line. It begins at its beginning again once nobody writes there.
void InputFieldManager::ScrollAlong() const {
    constexpr float CursorWidth = 4;
    RectTransform& text = *RectTransform::Of(&typed->Object());
    const float room = RectTransform::Of(typed->Object().Parent())->Width(),
                width = std::max(typed->Get<engine::Text>()->PreferredSize().x + CursorWidth, room);
    text.SetWidth(width);
    float left = 0;
    if (const Ref<SceneObject> cursor = Field().IsFocused() ? typed->Object().Find("cursor") : nullptr) {
        const float at = width / 2 + RectTransform::Of(cursor.Get())->AnchoredPosition().x;
        // The same sideways: with room 100 and the cursor at 250, a text not yet moved shifts by
        // 154, which leaves the cursor's 4 units just inside the right edge.
        left = std::clamp(-text.AnchoredPosition().x, at + CursorWidth - room, std::max(at - CursorWidth, 0.f));
    }
    text.SetAnchoredPosition({-std::clamp(left, 0.f, width - room), text.AnchoredPosition().y});
}

} // namespace QuillonSDK
