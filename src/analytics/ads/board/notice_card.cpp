/*
 * Decides which cards hang on the board, draws the next one and fills its view. Hanging filters
 * the asset's cards by the story's chapters; Next picks one of those at random and keeps a list of
 * read ids in the preferences, so the order lasts beyond a session. Words are found by the card's
 * id and pictures by path. The card pointers handed out lead into the asset's own list and are
 * good only as long as that stays unchanged.
 */
#include "analytics/ads/board/notice_card.h"

#include "core/settings/resource_manager.h"
#include "data/language/language.h"
#include "data/language/localized_asset.h"
#include "engine/files/preferences.h"
#include "engine/text/number.h"
#include "engine/text/pieces.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "story/quests/quest_system.h"

static constexpr const char* ReadCards = "NoticeBoard.Read"; // "12,3,7", the last one at the end

static Ref<NoticeCards> AllCards() { return engine::AssetStore::Get<NoticeCards>("settings", "NoticeCards"); }

static Ref<engine::Sprite> PictureAt(const std::string& path) { return engine::FindAsset<engine::Sprite>(path); }

Ref<engine::Sprite> NoticeCard::Drawing() const {
    // The zero fills up ids below ten, so 12 gives base_ui/card_12; then the picture for the
    // player's language is taken.
    return LocalizedAsset::InLanguage(PictureAt((id < 10 ? "base_ui/card_0" : "base_ui/card_") + std::to_string(id)));
}

// ---- The board

std::vector<const NoticeCard*> NoticeCards::Hanging() {
    std::vector<const NoticeCard*> hanging;
    const Ref<NoticeCards> all = AllCards();
    // Before there is a story the board counts as empty.
    if (!all || !QuestSystem::HasInstance()) return hanging;
    const QuestSystem& story = *QuestSystem::Instance();
    // Whether the story has come to that chapter.
    const auto reached = [&story, isOver = story.IsQuestsLockedByGameSettings()](const std::string& chapter) {
        if (chapter == "end") return isOver;
        return story.chapters.find(chapter) <= story.chapters.find(story.currentChapterId);
    };
    // The first chapter is included and the last is not: a card from the third until the fifth
    // hangs during the third and fourth.
    for (const NoticeCard& card : all->cards)
        if (reached(card.from) && (card.until.empty() || !reached(card.until))) hanging.push_back(&card);
    return hanging;
}

const NoticeCard* NoticeCards::Next() {
    std::vector<const NoticeCard*> hanging = Hanging();
    std::vector<int> read;
    const std::string list = engine::Preferences::GetText(ReadCards);
    // Each round cuts one piece off the front; a piece that is no number is skipped.
    for (std::string_view rest = list; !rest.empty();)
        if (int id = 0; engine::ParseNumber(engine::TakeUntil(rest, ','), id)) read.push_back(id);
    const auto wasRead = [&read](const NoticeCard* card) { return std::ranges::find(read, card->id) != read.end(); };
    // Once all are read one begins anew, but not with the last.
    if (std::ranges::all_of(hanging, wasRead) && read.size() > 1) read.erase(read.begin(), read.end() - 1);
    // A lone card stays even if it was read, or nothing would come. With 3, 7 and 12 hanging and
    // "12,3,7" read, the list shrinks to 7, and 3 or 12 is drawn; if it is 3, "7,3" is stored.
    if (hanging.size() > 1) std::erase_if(hanging, wasRead);
    if (hanging.empty()) return nullptr;
    const NoticeCard* card = hanging[Random::Range(0, int(hanging.size()))];
    // Removed and put at the end, so that each id stands there once and the last one drawn can be
    // told from its place.
    std::erase(read, card->id);
    read.push_back(card->id);
    std::string text;
    for (const int id : read) text += (text.empty() ? "" : ",") + std::to_string(id);
    // Stored when the card is drawn, whether or not it is then read to the end.
    engine::Preferences::SetText(ReadCards, text);
    return card;
}

const NoticeCard* NoticeCards::Find(int id) {
    const Ref<NoticeCards> all = AllCards();
    // Looks through all cards, also those that don't hang at this point of the story.
    const auto found = std::ranges::find(all->cards, id, &NoticeCard::id);
    return found == all->cards.end() ? nullptr : &*found;
}

// ---- One card

void NoticeCardView::Describe(ClassInfo<NoticeCardView>& c) {
    c.Base<Component>();
    FIELDS(c, paper, drawing, face, headline, line1, line2, signature, who);
}

void NoticeCardView::Show(const NoticeCard& card) {
    const auto words = [&card](const char* part) {
        return Language::Get(std::to_string(card.id) + part, "NoticeBoard");
    };
    paper->SetSprite(PictureAt("base_ui/paper_" + card.paper));
    drawing->SetSprite(card.Drawing());
    headline->SetText(words(".Headline"));
    headline->SetColor(card.ink);
    line1->SetText(words(".Line1"));
    line2->SetText(words(".Line2"));
    who->SetActive(!card.who.empty());
    // For a card without a name, signature and face are left as they were.
    if (card.who.empty()) return;
    const std::string neighbour = "CharacterName." + card.who;
    // A name without an entry in the sheet is shown as it is written in the card.
    signature->SetText(Language::Has(neighbour, "Dialogues") ? Language::Get(neighbour, "Dialogues") : card.who);
    face->SetSprite(PictureAt(card.face));
    // A neighbour's half-figure is larger than a villager's portrait, and only its face is shown.
    const bool isPortrait = card.face.starts_with("commonresources/");
    face->Transform().SetSize(isPortrait ? Vector2(52, 52) : Vector2(118, 135));
    // A larger faceLower raises the half-figure: 0 puts it at -18, 10 at -8.
    face->Transform().SetAnchoredPosition(isPortrait ? Vector2() : Vector2(3, card.faceLower - 18));
}
