#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

namespace engine {
class Image;
class Sprite;
class Text;
} // namespace engine

// What hangs on the village's notice-board. The words of card 7 are "7.Headline", "7.Line1" and "7.Line2" in the sheet
// "NoticeBoard", its drawing is base_ui/card_07.
struct NoticeCard {
    static void Describe(ClassInfo<NoticeCard>& c) { FIELDS(c, id, who, face, faceLower, from, until, paper, ink); }
    int id = 0;
    std::string who, face;   // who pinned it; empty: nobody saw him
    float faceLower = 0;     // of a child, whose face lies lower in the picture
    std::string from, until; // chapters; "end" is when the story is over
    std::string paper;
    Color ink;
    Ref<engine::Sprite> Drawing() const;
};

class NoticeCards : public engine::Asset {
public:
    static void Describe(ClassInfo<NoticeCards>& c) {
        c.Base<Asset>();
        FIELDS(c, cards);
    }
    // Those that hang there at this point of the story, in any order.
    static std::vector<const NoticeCard*> Hanging();
    // One that wasn't read lately: never the same twice running. It counts as read from now on.
    static const NoticeCard* Next();
    static const NoticeCard* Find(int id);

    std::vector<NoticeCard> cards;
};

// Shows one card, as large as one reads it.
class NoticeCardView : public Component {
public:
    static void Describe(ClassInfo<NoticeCardView>& c);
    void Show(const NoticeCard& card);

private:
    Ref<engine::Image> paper, drawing, face;
    Ref<engine::Text> headline, line1, line2, signature;
    Ref<SceneObject> who;
};
