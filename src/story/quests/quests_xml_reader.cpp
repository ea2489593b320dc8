/*
 * Builds the story from quest XML: chapters with their days and quests, then event packs with
 * their unlock conditions and quests. ReadXml looks for a text asset to use and hands its text to
 * Parse, which runs a fresh StoryReader over the root element. The reader fills one Story and one
 * set of used names as it goes down the tree, so a name taken in a chapter is also taken for the
 * packs read later. A broken rule throws from where it is noticed and abandons that whole
 * document; ReadXml then goes on to its next candidate.
 */
#include "story/quests/quests_xml_reader.h"

#include "data/experiments/ab_helper.h"
#include "engine/text/pieces.h"
#include "engine/text/unicode.h"

#include <set>

namespace {

using engine::XmlElement;

// Keeps the names that the file has used, since each may stand only once.
class StoryReader {
public:
    // The result is moved out at the end, so a reader serves for one document only.
    Story Read(const XmlElement& root) {
        for (const XmlElement& main : Everywhere(root, "mainstory"))
            for (const XmlElement& location : main.FindAll("location"))
                for (const XmlElement& chapter : location.FindAll("chapter")) ReadChapter(chapter, location.Get("id"));
        for (const XmlElement& events : Everywhere(root, "events"))
            for (const XmlElement& pack : events.FindAll("eventpack")) ReadPack(pack);
        return std::move(story);
    }

private:
    // The section may be the root itself, and then it is the only one looked at; otherwise the
    // root is searched for it.
    static std::vector<XmlElement> Everywhere(const XmlElement& root, std::string_view name) {
        return root.Name() == name ? std::vector{root} : root.FindAll(name);
    }
    // Only absence fails. An attribute that is there but empty passes as an empty string.
    static std::string Required(const XmlElement& e, const std::string& attribute) {
        if (!e.Has(attribute)) e.Fail(attribute + " is missing");
        return std::string(e.Get(attribute));
    }
    // An absent attribute means false, but one that is present and empty goes to Flag, which
    // rejects it.
    static bool Bool(const XmlElement& e, std::string_view attribute) {
        return e.Has(attribute) && QuestsXMLReader::Flag(e, e.Get(attribute));
    }
    // The kind is part of the key, so a chapter and a quest may share a name while two quests may
    // not.
    std::string Unique(const XmlElement& e, const std::string& kind, const std::string& name) {
        if (!used.insert(kind + " " + name).second) e.Fail("a second " + kind + " " + name);
        return name;
    }

    void ReadChapter(const XmlElement& e, std::string_view scene) {
        const auto chapter = MakeShared<Chapter>();
        chapter->id = Unique(e, "chapter", Required(e, "id"));
        // Counted before this chapter is stored, so with two chapters already read the third gets
        // 2 + 1 = 3. Unique ids ensure that each stored chapter adds an entry.
        chapter->no = int(story.chapters.size()) + 1;
        chapter->locationIndex = e.Int("locationindex");
        for (const XmlElement& itsDay : e.FindAll("day")) {
            const Shared<Day> day = chapter->days.emplace_back(MakeShared<Day>());
            // The day is already in the chapter's list when the count is taken; moving this above
            // the append would change what is counted.
            day->id = chapter->GetTotalDaysCount();
            day->title = itsDay.Get("title");
            day->locationID = scene;
            day->parentChapter = chapter;
            // ReadQuest returns a reference, not a pointer, so this relies on the day's list
            // holding the quest by then.
            for (const XmlElement& quest : itsDay.FindAll("quest")) ReadQuest(quest, *day).parentDay = day;
            for (const XmlElement& rewards : itsDay.FindAll("rewards"))
                for (const XmlElement& r : rewards.FindAll("progressReward"))
                    day->progressRewards.push_back(
                        {r.Int("sid"), r.Int("questnumber"), std::string(r.Get("rewardId"))});
        }
        // Day ids are met from 1 here; 0 stands for a chapter without days.
        chapter->currentDayId = chapter->days.empty() ? 0 : 1;
        story.chapters[chapter->id] = chapter;
    }

    void ReadPack(const XmlElement& e) {
        const auto pack = MakeShared<EventPack>();
        pack->id = Unique(e, "event pack", Required(e, "id"));
        for (const XmlElement& conditions : e.FindAll("unlockconditions"))
            for (const XmlElement& condition : conditions.FindAll("condition"))
                pack->unlockConditions.push_back(ReadUnlockCondition(condition));
        for (const XmlElement& quests : e.FindAll("quests"))
            for (const XmlElement& quest : quests.FindAll("quest")) ReadQuest(quest, *pack).parentEventPack = pack;
        story.eventPacks[pack->id] = pack;
    }

    Quest& ReadQuest(const XmlElement& e, QuestList& list) {
        const auto quest = MakeShared<Quest>();
        Quest& q = *quest;
        q.id = Unique(e, "quest", Required(e, "id"));
        q.saveId = e.Int("sid");
        // The save id must be unique too, across chapters and packs. The parsed number is
        // compared, not the text as written.
        Unique(e, "sid", std::to_string(q.saveId));
        q.groupId = e.Has("groupId") ? std::string(e.Get("groupId")) : q.id;
        q.iconId = e.Get("icon");
        q.title = e.Get("title");
        // Both lists must be written out even when they are empty, and an empty one becomes a
        // single empty string, so readers of these lists must expect empty names.
        q.questsOnStart = QuestsXMLReader::List(Required(e, "questsOnStart"));
        q.questsOnFinish = QuestsXMLReader::List(Required(e, "questsOnFinish"));
        q.priceKeys = e.Int("priceKeys");
        q.priceStars = e.Int("priceStars");
        q.frendies = e.Int("friendies");
        q.currency = e.Int("currency");
        q.typeCurrency = ReadCurrency(e);
        q.canBuy = Bool(e, "canbuy");
        q.isLastQuestDay = Bool(e, "isLastQuestDay");
        q.duration = q.durationTotal = e.Int("duration");
        q.actionsOnAvailable = e.Get("onavailable");
        q.actionsOnStart = e.Get("onstart");
        q.actionsOnFinish = e.Get("onfinish");
        q.autostart = Bool(e, "autostart");
        q.eventsQuest = Bool(e, "eventsquest");
        q.rewardId = e.Get("rewardid");
        const size_t groups = list.questGroups.size();
        list.AddQuest(quest);
        // A longer list means that this quest opened a group, whose name must then be new to the
        // whole document. A quest that joined a group isn't checked. So once one day has opened
        // group "g", a later day that opens "g" again fails.
        if (list.questGroups.size() > groups) Unique(e, "group", q.groupId);
        return q;
    }

    // An empty value gives Unknown, a name listed for the enum gives its value, and other text is
    // read as a number.
    static CrossCurrency ReadCurrency(const XmlElement& e) {
        const std::string_view name = e.Get("typeCurrenecy");
        if (name.empty()) return CrossCurrency::Unknown;
        const auto named = engine::TypeOf<CrossCurrency>().names().ValueOf(name);
        return CrossCurrency(named ? *named : e.Int("typeCurrenecy"));
    }

    Story story;
    std::set<std::string> used;
};

} // namespace

Story QuestsXMLReader::ReadXml(std::string_view fileName) {
    if (AssetBundlesLoader::HasInstance())
        for (const std::string& name : {AbHelper::GetAbFormattedString(fileName), std::string(fileName)}) {
            const auto file = engine::AssetStore::Get<engine::TextAsset>("settings", name);
            // The try stands inside the loop so that a broken first candidate still lets the
            // second one be read. The file is fetched outside it, because the handler needs its
            // path for the log.
            try {
                if (file) return Parse(file->Text());
            } catch (const engine::FormatError& error) {
                Log::Error(file->AssetPath() + ", " + error.what());
            }
        }
    // Reached when there is no bundle loader, when neither name is found, or when what was found
    // didn't parse.
    Log::Info("Problem loading XML");
    return {};
}

Story QuestsXMLReader::Parse(std::string_view xml) { return StoryReader().Read(XmlElement::Parse(xml)); }

std::vector<std::string> QuestsXMLReader::List(std::string_view text) {
    // Starting with one piece makes n commas give n + 1 pieces: "a,,b" becomes "a", "" and "b",
    // and an empty text becomes one empty piece. Spaces stay, so "a, b" ends in " b".
    std::vector<std::string> pieces(1);
    for (const char letter : text)
        if (letter == ',')
            pieces.emplace_back();
        else
            pieces.back() += letter;
    return pieces;
}

bool QuestsXMLReader::Flag(const XmlElement& element, std::string_view text) {
    // Blanks around the word are ignored, while the error quotes the text untrimmed.
    const std::string_view word = engine::Trim(text);
    if (engine::EqualsIgnoreCase(word, "true")) return true;
    if (!engine::EqualsIgnoreCase(word, "false")) element.Fail("'" + std::string(text) + "' is neither true nor false");
    return false;
}
