/*
 * Makes the help desk's answers into one JSON text for each language and valley, and reads the
 * list of single pictures. ReadSources first collects numbers and names of things for all
 * languages; an AnswersReader then reads one language's answers.txt, putting numbers into texts as
 * rows come in and adding names to the keywords once all answers are known. Its constructor does
 * all the reading, so Write only picks the answers of one valley. Mistakes go to Complain, and the
 * code then carries on with what it has.
 */
#include "help.h"

#include "engine/formats/json.h"
#include "engine/text/unicode.h"
#include "json.h"
#include "languages.h"
#include "phrases.h"
#include "picture.h"

#include <algorithm>

namespace pack {
namespace {

constexpr const char* Valleys[] = {"here", "away"};

using Settings = std::map<std::string, std::string>; // numbers by the names that answers give them

// Lines of the file that stand below a heading, with their places.
template <class Take> void ReadRows(const fs::path& file, Take take) {
    // A heading keeps its brackets, so callers compare with "[names]"; rows above the first
    // heading come with an empty section.
    std::string section;
    int number = 0;
    const std::string all = ReadFile(file);
    for (const std::string_view line : Lines(all)) {
        const std::string where = file.string() + ":" + std::to_string(++number);
        if (line.empty() || line[0] == '#') continue;
        if (line[0] == '[')
            section = line;
        else
            take(where, section, Split(std::string(line), '|'));
    }
}

bool Has(size_t count, const std::vector<std::string>& parts, const std::string& where) {
    if (parts.size() != count) Complain(where, "should have " + std::to_string(count) + " parts");
    return parts.size() == count;
}

// What the game calls a thing, and the answer that people look for who type that.
struct Name {
    std::string where, answer, sheet, key;
};

struct Sources {
    Settings settings;
    std::vector<Name> names;
};

Sources ReadSources(const fs::path& file, const fs::path& content) {
    Sources sources;
    ReadRows(file, [&](const std::string& where, const std::string& section, const std::vector<std::string>& parts) {
        if (section != "[settings]" && section != "[names]") return Complain(where, "belongs to no section");
        if (!Has(3, parts, where)) return;
        if (section == "[names]") {
            for (const std::string& key : Split(parts[2], ' '))
                sources.names.push_back({where, parts[0], parts[1], key});
            return;
        }
        Json value = ReadJson(content / parts[1]);
        // Goes one step down for each part between dots; in a list a part is an item's number, so
        // "prices.0" is the first price. The copy is needed because value[key] lies within value,
        // which the assignment would otherwise overwrite while reading from it. A missing step
        // leads to an empty value without a number, reported below.
        for (const std::string& key : Split(parts[2], '.')) value = Json(value[key]);
        if (!value.number) return Complain(where, "there is no number " + parts[2] + " in " + parts[1]);
        char text[40];
        std::snprintf(text, sizeof text, "%g", *value.number);
        sources.settings[parts[0]] = text;
    });
    return sources;
}

// What the desk knows in one language.
class AnswersReader {
public:
    AnswersReader(const fs::path& content, const fs::path& icons, const std::string& language, const Sources& sources)
        : settings(sources.settings), phrases(content, language, icons) {
        // The decimal mark must be in place before the rows are read, since Fill copies numbers
        // into the texts at once: with a comma, 2.5 becomes 2,5. It changes this reader's own
        // copy, so the next language still finds the dot.
        const std::string mark = ReadJson(SheetOf(content, language, "language"))["decimalMark"].text;
        for (auto& [name, number] : settings)
            if (const size_t dot = number.find('.'); dot != number.npos) number.replace(dot, 1, mark);
        ReadRows(content / "localization" / language / "answers.txt",
                 [this](const std::string& place, const std::string& section, const std::vector<std::string>& parts) {
                     where = place;
                     Read(section, parts);
                 });
        // Comes after the answers, whose keywords it adds to. A sheet is read once, however many
        // names point into it.
        std::map<std::string, Texts> sheets;
        for (const Name& name : sources.names) {
            if (!sheets.contains(name.sheet)) sheets[name.sheet] = TextsOf(content, language, name.sheet);
            const Texts& texts = sheets.at(name.sheet);
            const auto text = std::ranges::find(texts, name.key, &Texts::value_type::first);
            if (text == texts.end()) Complain(name.where, name.sheet + " has no text " + name.key);
            // Goes through all answers, as an id can occur once for each valley and both then get
            // the name.
            for (Answer& answer : answers)
                if (answer.id == name.answer && text != texts.end())
                    answer.keywords += ", " + engine::ToLower(text->second);
        }
    }

    std::string Write(const std::string& valley) const {
        std::string text;
        engine::JsonWriter out(text);
        out.List(topics.size());
        for (const Topic& topic : topics) {
            // Gathered first, because the list is told its length before its items are written.
            std::vector<const Answer*> here;
            for (const Answer& answer : answers)
                if (answer.topic == topic.id && (answer.valley.empty() || answer.valley == valley))
                    here.push_back(&answer);
            out.Map(2);
            Put(out, "title", phrases.Mark(topic.title));
            out.Key("questions");
            out.List(here.size());
            for (const Answer* answer : here) WriteAnswer(out, *answer);
            out.ListEnd();
            out.MapEnd();
        }
        out.ListEnd();
        return text;
    }

private:
    struct Topic {
        std::string id, title;
    };
    struct Answer {
        std::string id, topic, valley, title, text, keywords;
    };

    // A row of answers has id, topic, valley, title, text and keywords, in this order, and only
    // the text is filled from the settings. Rows below other headings are passed over.
    void Read(const std::string& section, const std::vector<std::string>& parts) {
        if (section == "[topics]" && Has(2, parts, where))
            AddTopic({parts[0], parts[1]});
        else if (section == "[answers]" && Has(6, parts, where))
            Add({parts[0], parts[1], parts[2], parts[3], Fill(parts[4]), parts[5]});
        else if (section.empty())
            Complain(where, "belongs to no section");
    }

    void AddTopic(Topic topic) {
        constexpr size_t room = 32; // letters on the desk's sign. Search words that got here by mistake need more
        if (engine::CountCharacters(topic.title) > room) Complain(where, "is too long for the name of a topic");
        topics.push_back(std::move(topic));
    }

    // Topics must stand above their answers, since an answer is checked against those read so far.
    void Add(Answer answer) {
        const auto isTopic = [&](const Topic& topic) { return topic.id == answer.topic; };
        if (std::none_of(topics.begin(), topics.end(), isTopic)) Complain(where, "there is no topic " + answer.topic);
        // An id may come again for another valley: "move" for here and "move" for away go
        // together. With an empty valley, which means both, one of them would meet a second "move"
        // in the same place.
        for (const Answer& other : answers)
            if (other.id == answer.id &&
                (other.valley == answer.valley || other.valley.empty() || answer.valley.empty()))
                Complain(where, "a second " + answer.id);
        answers.push_back(std::move(answer));
    }

    // "{moves} more" -> "5 more"
    std::string Fill(std::string text) const {
        // In "{moves} more" open is 0 and close is 6, so five letters are the name and seven
        // characters are replaced. An unknown name becomes a question mark, so its brace goes too
        // and the loop can end. Without a closing brace, the rest of the text counts as the name.
        for (size_t open; (open = text.find('{')) != text.npos;) {
            const size_t close = std::min(text.find('}', open), text.size());
            const std::string name = text.substr(open + 1, close - open - 1);
            const auto setting = settings.find(name);
            if (setting == settings.end()) Complain(where, "there is no setting " + name);
            text.replace(open, close - open + 1, setting == settings.end() ? "?" : setting->second);
        }
        return text;
    }

    // As the game numbers them.
    enum PartType { TextPart = 0, PicturePart = 2, ListPart = 3 };
    // Written as 0 and 1, so their order matters.
    enum LineType { Dashes, Numbers };

    static void PutList(engine::JsonWriter& out, const char* key, const std::vector<std::string>& items) {
        out.Key(key);
        out.List(items.size());
        for (const std::string& item : items) out.Text(item);
        out.ListEnd();
    }

    // What stands in brackets: "pictures: helpers", "list: this; that" or "steps: first this; then that".
    void WriteBracket(engine::JsonWriter& out, const std::string& kind, const std::string& content,
                      const std::string& where) const {
        std::vector<std::string> items = Split(content, ';');
        for (std::string& item : items) item.erase(0, item.find_first_not_of(' '));
        const bool isPicture = kind == "pictures";
        // An unknown kind is reported, then written as a list with dashes, because WriteAnswer has
        // already counted it as a part.
        if (!isPicture && kind != "list" && kind != "steps") Complain(where, "nothing is called [" + kind);
        out.Map(isPicture ? 2 : 3);
        out.Key("type");
        out.Int(isPicture ? PicturePart : ListPart);
        if (isPicture) {
            for (std::string& item : items) item = "PICTURES/" + item + ".png"; // the desk knows its address
        } else {
            out.Key("listType");
            out.Int(kind == "steps" ? Numbers : Dashes);
            for (std::string& item : items) item = phrases.Mark(item);
        }
        PutList(out, isPicture ? "images" : "list", items);
        out.MapEnd();
    }

    void WriteAnswer(engine::JsonWriter& out, const Answer& answer) const {
        out.Map(4);
        Put(out, "id", answer.id);
        Put(out, "title", phrases.Mark(answer.title));
        Put(out, "keywords", answer.keywords);
        out.Key("article");
        std::vector<std::string> parts; // by turns a text and what stood in brackets
        // "Do [list: a; b] now" becomes "Do ", "list: a; b" and " now", so what stood in brackets
        // has an odd place. This holds only while Split returns empty pieces too, as before a
        // bracket that opens the text.
        for (const std::string& half : Split(answer.text, '['))
            for (std::string& part : Split(half, ']')) parts.push_back(std::move(part));
        const auto isThere = [](const std::string& part) { return part.find_first_not_of(' ') != part.npos; };
        out.List(size_t(std::count_if(parts.begin(), parts.end(), isThere)));
        for (size_t i = 0; i < parts.size(); ++i) {
            if (!isThere(parts[i])) continue;
            // Brackets without a colon and a blank inside become plain text, as does a colon
            // outside of brackets.
            if (const size_t colon = parts[i].find(": "); i % 2 && colon != std::string::npos) {
                // The answer's id serves as the place, since the member where now holds the last
                // row read.
                WriteBracket(out, parts[i].substr(0, colon), parts[i].substr(colon + 2), answer.id);
                continue;
            }
            out.Map(2);
            out.Key("type");
            out.Int(TextPart);
            // isThere has made sure that something other than blanks is found; otherwise substr
            // would throw.
            Put(out, "text", phrases.Mark(parts[i].substr(parts[i].find_first_not_of(' '))));
            out.MapEnd();
        }
        out.ListEnd();
        out.MapEnd();
    }

    std::string where;
    Settings settings;
    Phrases phrases;
    std::vector<Topic> topics;
    std::vector<Answer> answers;
};

} // namespace

std::map<std::string, std::string> CookAnswers(const fs::path& file, const fs::path& content, const fs::path& icons) {
    const Sources sources = ReadSources(file, content);
    std::map<std::string, std::string> texts;
    for (const std::string& language : LanguagesIn(content)) {
        const AnswersReader reader(content, icons, language, sources);
        for (const std::string valley : Valleys)
            texts[engine::ToLower(language) + "_" + valley + ".json"] = reader.Write(valley);
    }
    return texts;
}

std::vector<SinglePicture> ReadPictureList(const fs::path& file, const fs::path& content) {
    std::vector<SinglePicture> pictures;
    for (const auto& [where, words, isIndented] : ReadLines(file)) {
        if (words.size() != 4 || words[1] != "=") {
            Complain(where, "should read: name = drawing or icon, pixels");
            continue;
        }
        SinglePicture picture{.name = words[0]};
        // The scale is the wanted pixels divided by this width: 160 pixels for a drawing with
        // width="80" give 2, and so do 64 pixels for an icon. A drawing that states no width
        // counts as 32 wide, too.
        float width = 32; // of an icon
        if (words[2].ends_with(".svg")) {
            picture.svg = ReadDrawing(file.parent_path() / words[2], content);
            const size_t at = picture.svg.find("width=\"");
            // strtof stops where the number ends, so "80px" gives 80. The lower bound of 1 keeps
            // the division below from a width of 0.
            if (at != std::string::npos) width = std::max(1.f, std::strtof(&picture.svg[at + 7], nullptr));
        } else {
            picture.icon = words[2];
        }
        picture.scale = float(Number(words[3], where)) / width;
        pictures.push_back(std::move(picture));
    }
    return pictures;
}

} // namespace pack
