#pragma once
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"
#include "engine/ui/text.h"
#include "sdk/overlays/framework/overlay_texts.h"
#include "sdk/support/emoji_service.h"

namespace QuillonSDK {

// A text with emoji, which no font has in colour: each becomes a wide blank, and its picture lies over that. Ranges
// between certain tags get a line below or through them.
class TextManager : public Component {
public:
    static constexpr int MAX_REQUEST_COUNT = 5; // tries after the first one for a picture, a second apart
    struct Tag {
        std::string openTag, closeTag;
        static void Describe(ClassInfo<Tag>& c) { FIELDS(c, openTag, closeTag); }
    };

    static void Describe(ClassInfo<TextManager>& c);
    // `keepsPlaces`: one character is shown for each, so that a cursor finds its place.
    void SetText(const Shared<EmojiService>& service, std::string_view text, bool keepsPlaces = false);
    void OnLateFrame() override { PlacePictures(); }

protected:
    virtual void Show(const std::string& text) { Get<engine::Text>()->SetText(text); }
    virtual size_t LinkCount() const { return 0; } // so many pairs of brackets disappear

private:
    struct EmojiPosition {
        int position = 0; // of its blank
        std::string emoji;
        Ref<engine::RawImage> picture;
    };
    struct TaggedLine {
        int first = 0, last = -1; // characters
        const Tag* tag = nullptr;
        float shift = 0;
    };
    bool TakeTag(std::string_view& rest, int at, const std::vector<Tag>& tags, float shift);
    void Load(size_t index, int tries);
    void PlacePictures();
    void PlaceLines(engine::TextLayout& layout);
    // Pictures over this text, used again for the next one.
    template <class T> struct Pool {
        std::vector<Ref<T>> images;
        size_t used = 0;
        Ref<T> Take(SceneObject& text);
        void HideOthers() {
            for (size_t i = used; i < images.size(); ++i) images[i]->Object().SetActive(false);
        }
    };

    std::string emojiPlace; // where it stands, for whoever counts failures
    float bigImageSize = 0; // the font's size for a text that is one emoji; 0: as always
    std::vector<Tag> underlineTags, lineThroughTags;
    float lineHeight = 2, underlineShift = -0.12f, lineThroughShift = 0.28f; // the shifts in parts of the font's size

    Shared<EmojiService> emojiService;
    std::vector<EmojiPosition> emoji;
    std::vector<TaggedLine> lines;
    Pool<engine::RawImage> rawImagePool;
    Pool<engine::Image> linePool;
    float usualSize = 0;
};

// The same for answers: what stands in brackets can be tapped.
class ActionTextHelper : public TextManager {
public:
    static void Describe(ClassInfo<ActionTextHelper>& c) {
        c.Base<TextManager>();
        c.Needs<ActionText>();
    }
    void SetData(const Shared<EmojiService>& service, std::vector<Action<>> actions, const std::string& text);

protected:
    void Show(const std::string& text) override { Get<ActionText>()->SetText(text); }
    size_t LinkCount() const override { return linkCount; }

private:
    size_t linkCount = 0;
};

// Beside a field to write in: shows emoji, and keeps the cursor of a long text in view. While something lies over it
// nobody writes there.
class InputFieldManager : public Component {
public:
    static void Describe(ClassInfo<InputFieldManager>& c);
    void SetData(Shared<EmojiService> service);
    const std::string& Text() const { return Field().GetText(); }
    void SetText(const std::string& text) { Field().SetText(text); }
    void Clear() { Field().SetText(""); }
    bool IsFocused() const { return Field().IsFocused(); }
    void SetActiveFakeText(bool isCovered);
    float TextHeight() const; // of all of it, in as many lines as it takes here
    Event<std::string> onValueChangedEvent;

    void OnCreated() override;
    void OnLateFrame() override;

private:
    void ScrollAlong() const;
    engine::InputField& Field() const { return *Get<engine::InputField>(); }
    Ref<TextManager> typed;
    Shared<EmojiService> emojiService;
};

} // namespace QuillonSDK
