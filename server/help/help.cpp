/*
 * Answers the game's help desk: ready answers from files, letters from players, replies to these,
 * and a few web pages. A letter is a row in letters, and what is said in it are rows in
 * letter_notes; Create and Post store the player's words and set waits to the present time. No
 * timer writes the replies: List, Messages and the check for repeated words call LetFinchWrite
 * first, which takes letters that have waited long enough, picks an answer with FindBest and
 * stores it. Opinions kept by Judge hold back answers that didn't help. AddHelp ties the handlers
 * to their paths.
 */
#include "server/calls/calls.h"
#include "server/content.h"
#include "server/help/search.h"
#include "server/languages.h"
#include "server/people/villagers.h"
#include "server/words.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <sys/stat.h>

// The help desk: what the makers know already, and letters to Finch, who reads every one.
namespace server {
namespace {

namespace fs = std::filesystem;

constexpr int64_t FinchTakes = 90'000;  // milliseconds, with one biscuit
constexpr int64_t SameLetter = 600'000; // the same words within that time are a letter whose answer was lost
// TextOf counts this in characters, with a line break as one. LetFinchWrite reads twice as much,
// but in bytes: 4000 bytes are some 1333 Chinese characters.
constexpr size_t LongestNote = 2000;
// Create removes a letter when 50 are there, and AddNote removes notes whose place is 200 or more
// behind the new one.
constexpr int64_t MostLetters = 50, MostNotes = 200; // of an account, and in a letter: the oldest make room

// As the game numbers them.
constexpr int ThePlayer = 1, Finch = 3;      // who wrote a note
constexpr int Written = 1, Rating = 3;       // what it is
// Create stores New. Post sets Open, even on a solved letter. LetFinchWrite leaves Solved if it
// found an answer and Open if it didn't.
constexpr int New = 1, Open = 2, Solved = 6; // how a letter stands

// Lines stay, but nothing that hides or turns others.
std::string TextOf(const Json& body, const char* name) {
    const Json value = body.value(name, Json());
    if (!value.is_string()) return {};
    const std::string& all = value.get_ref<const std::string&>();
    std::string text;
    // What is left is shared by all lines, so many short lines can't add up to more than one long
    // one.
    size_t left = LongestNote;
    for (size_t from = 0; from <= all.size() && left > 0;) {
        const size_t end = std::min(all.find('\n', from), all.size());
        const std::string line = OneLine(std::string_view(all).substr(from, end - from), left);
        // Bytes of the form 10xxxxxx continue a UTF-8 character, so counting the others counts
        // characters: "é" has two bytes and counts once.
        const auto letters = std::count_if(line.begin(), line.end(), [](char c) { return (c & 0xc0) != 0x80; });
        // The break goes before a line, and not while the text is empty. So empty lines at the
        // start vanish, while those in the middle stay.
        if (!text.empty()) text += '\n';
        text += line;
        // The line break costs one more. As left has no sign, 5 less 6 would wrap to a huge
        // number; min makes it 0, which ends the loop.
        left -= std::min(left, size_t(letters) + 1);
        from = end + 1;
    }
    while (!text.empty() && text.back() == '\n') text.pop_back();
    // Nothing but empty lines gives an empty text, which Create and Post refuse.
    return text;
}

// ---- What is known already

// As addresses and files have it.
std::string InAddress(std::string language) {
    // tolower is undefined for negative values, which a plain char may have, hence the cast.
    for (char& c : language) c = char(std::tolower(uint8_t(c)));
    return language;
}

// Cooked from the texts. Inside the game other things are true than with a valley that many devices reach.
fs::path AnswersFile(const Options& options, const std::string& language) {
    // AR becomes help/ar_here.json inside the game and help/ar_away.json elsewhere.
    return fs::path(options.bundles) / "help" /
           (InAddress(language) + (options.insideGame ? "_here.json" : "_away.json"));
}

std::string ReadAll(const fs::path& path) {
    // A file that can't be opened gives an empty string. Answers turns that into a 404, and
    // LetFinchWrite into a reply without an answer.
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

// Games keep the answers as long as this doesn't grow. So it never goes back, whatever becomes of the file's date.
int64_t StampOf(Call& call, const std::string& language) {
    const fs::path path = AnswersFile(call.options, language);
    // The setting holds the last stamp, a blank and the first 16 characters of the content's hash.
    // The content decides whether there is something new; the file's date merely helps to choose
    // the next stamp.
    const std::string name = "answers_" + InAddress(language), hash = HashOf(ReadAll(path)).substr(0, 16);
    const std::string known = call.sql("select value from settings where name = $1", name).Text();
    // Reading stops at the blank before the hash. Without a setting yet the text is empty and this
    // is 0.
    const int64_t last = std::strtoll(known.c_str(), nullptr, 10);
    if (known.ends_with(hash)) return last;
    struct stat about{};
    ::stat(path.c_str(), &about);
    // With a last stamp of 500, changed content in a file dated 400 gets 501, and in one dated 900
    // gets 900. If stat fails, the date stays 0 and the stamp still grows by one.
    const int64_t stamp = std::max(last + 1, int64_t(about.st_mtime));
    call.sql(
        "insert into settings (name, value) values ($1, $2) on conflict (name) do update set value = excluded.value",
        name, std::to_string(stamp) + " " + hash);
    return stamp;
}

std::string AddressHere(const Call& call, const std::string& path) {
    // The host is the one the game itself asked for, so links lead back the same way. A proxy that
    // ends https tells so in this header; without it the link is plain http.
    const std::string scheme = call.Header("x-forwarded-proto") == "https" ? "https://" : "http://";
    return scheme + call.Header("host") + "/" + path;
}

Reply Init(Call& call) {
    const std::string language = LanguageOf(call.Text("language", 10));
    // Without a file for this language the address stays empty, so that the game isn't sent to a
    // 404.
    const bool isThere = fs::is_regular_file(AnswersFile(call.options, language));
    Json answers{{"url", isThere ? AddressHere(call, "help/answers/" + InAddress(language)) : ""}, {"modified", 0}};
    // A copy of a file on the same disk would only get old.
    const bool isKept = isThere && !call.options.insideGame;
    // Asked for only if the game keeps a copy, since StampOf may write to the settings. Otherwise
    // modified stays 0.
    if (isKept) answers["modified"] = StampOf(call, language);
    return Json{{"faq", answers},
                {"cache", isKept},
                {"messagesUnread", 0},
                {"tickets", call.sql("select count(*) from letters where account = $1", call.account).Int()}};
}

// One handler for both votes, with helped as 1 or 0. Account and answer together are the key, so a
// second vote on the same answer replaces the first. LetFinchWrite leaves out answers with 0.
template <int helped> Reply Judge(Call& call) {
    const std::string answer = call.Text("faq_id", 60);
    if (answer.empty()) throw Refused(Refused::Unfit, "which answer?");
    call.sql(
        "insert into opinions (account, answer, helped) values ($1, $2, $3) on conflict (account, answer) do update "
        "set helped = excluded.helped",
        call.account, answer, helped);
    return Json::object();
}

// ---- What Finch finds

// Null if there is none that is worth a reply.
Json FindAnswer(const Json& topics, const std::string& letter, const std::string& little) {
    // Both lists grow together, so an index from FindBest fits either. The pointers lead into
    // topics, which therefore has to outlive them; what is returned is a copy.
    std::vector<const Json*> answers;
    std::vector<Findable> texts;
    for (const Json& topic : topics)
        for (const Json& answer : topic.at("questions")) {
            answers.push_back(&answer);
            texts.push_back({answer.value("title", ""), answer.value("keywords", "")});
        }
    const int found = FindBest(texts, letter, little);
    return found < 0 ? Json() : *answers[size_t(found)];
}

// An answer as one writes it in a letter, without pictures and ways to others.
std::string WordsIn(const Json& article) {
    // Parts are joined by line breaks, with none before the first text. A part may have a text, a
    // list or both; one with neither, such as a picture, adds nothing.
    std::string words;
    for (const Json& part : article) {
        if (part.contains("text")) words += (words.empty() ? "" : "\n") + part.at("text").get<std::string>();
        if (part.contains("list"))
            for (const Json& line : part.at("list")) words += "\n- " + line.get<std::string>();
    }
    for (size_t at; (at = words.find('<')) != words.npos;) words.erase(at, words.find('>', at) - at + 1);
    return words;
}

std::string Fill(std::string text, const std::string& place, const std::string& with) {
    // Replaces the first such place and doesn't look at what it has put in. A text without the
    // place comes back as it was.
    const size_t at = text.find(place);
    return at == text.npos ? text : text.replace(at, place.size(), with);
}

void AddNote(Call& call, int64_t letter, int64_t time, int role, int kind, const std::string& text,
             const std::string& answer = {}) {
    // Places count up from 0 and go on from the highest, which the clearing below never reaches.
    // So a place isn't given twice within a letter, and Messages can build lasting ids from it.
    const int64_t place =
        call.sql("select coalesce(max(place) + 1, 0) from letter_notes where letter = $1", letter).Int();
    // Place 200 removes place 0, which leaves 1 to 199 and the new one: 200 notes. For lower
    // places the bound is negative and nothing goes.
    call.sql("delete from letter_notes where letter = $1 and place <= $2", letter, place - MostNotes);
    call.sql(
        "insert into letter_notes (letter, place, time, role, kind, text, answer) values ($1, $2, $3, $4, $5, $6, $7)",
        letter, place, time, role, kind, text, answer);
}

// He needs no clock that ticks: whoever looks 90 seconds after his last letter finds the reply there. Others wait
// while he reads, so he takes three letters at a time, and of each what fits on a page or two.
void LetFinchWrite(Call& call) {
    // waits is the time of the player's last words, or 0 if no reply is due. Those who have waited
    // longest come first; what is beyond three is left for the next call.
    for (const Row& row : call.sql("select id, language, waits from letters where account = $1 and waits > 0 "
                                   "and waits <= $2 order by waits limit 3",
                                   call.account, call.now - FinchTakes)) {
        // The reply bears the time at which he was done, not that of the call: words from
        // 1,000,000 are answered at 1,090,000, even if the player looks an hour later.
        const int64_t letter = row[0].Int(), time = row[2].Int() + FinchTakes;
        const std::string language = LanguageOf(row[1].Text());
        std::string asked;
        for (const Row& note :
             call.sql("select text from letter_notes where letter = $1 and role = 1 and kind = 1 "
                      "and place > (select coalesce(max(place), -1) from letter_notes where letter = $1 "
                      "and role = 3) order by place limit 5",
                      letter))
            asked += note[0].Text() + "\n";
        // min keeps a short text as it is, as resize would fill it up with zero bytes.
        asked.resize(std::min(asked.size(), 2 * LongestNote));
        const Json& words = SaidIn(language).at("finch");
        // A missing or broken file doesn't throw here but gives something that is no array. Then
        // nothing is found, and the player still gets the reply for that case.
        const Json topics = Json::parse(ReadAll(AnswersFile(call.options, language)), nullptr, false);
        Json found = topics.is_array() ? FindAnswer(topics, asked, words.at("little")) : Json();
        // Never one that has failed this player, and none twice. The next best would sound as if he hadn't listened.
        for (const Row& known : call.sql("select answer from opinions where account = $1 and helped = 0 "
                                         "union select answer from letter_notes where letter = $2 and answer <> ''",
                                         call.account, letter))
            if (found.is_object() && found.at("id") == known[0].Text()) found = Json();
        // After a match above found is null, and is_object keeps the loop from asking null for an
        // id. The reply is then the same as if nothing had been found.
        std::string text = words.at(found.is_null() ? "nobody" : "found");
        if (!found.is_null()) {
            // The title goes in before the answer, so "{question}" within an answer's own words
            // stays untouched.
            text = Fill(text, "{question}", found.at("title"));
            text = Fill(text, "{answer}", WordsIn(found.at("article")));
        }
        // The answer's id is kept with the note, since the query above uses it to avoid telling
        // the same twice. Without an answer it is empty, which that query skips.
        AddNote(call, letter, time, Finch, Written, text, found.is_null() ? "" : found.at("id").get<std::string>());
        // With waits at 0 the letter isn't picked again until Post sets it anew. Without this each
        // call would add another reply.
        call.sql("update letters set waits = 0, updated = $2, status = $3 where id = $1", letter, time,
                 found.is_null() ? Open : Solved);
    }
}

// ---- Letters. Each belongs to the account that wrote it.

Json LettersOf(Call& call, int64_t only = 0) {
    // An only of 0 means all letters. Create draws ids from 1 upwards, so 0 can't be one of them.
    Json letters = Json::array();
    // Unread are Finch's notes later than seen, which MarkRead moves on. The last message is of
    // kind 1, so a rating doesn't show up there as text. A rating of 0 means none yet and goes out
    // as null.
    for (const Row& row : call.sql(
             "select id, number, created, updated, subject, status, type, rating, (select count(*) from letter_notes "
             "where letter = letters.id), (select count(*) from letter_notes where letter = letters.id and role = 3 "
             "and time > letters.seen), (select text from letter_notes where letter = letters.id and kind = 1 "
             "order by place desc limit 1) from letters where account = $1 and (id = $2 or $2 = 0) "
             "order by updated desc",
             call.account, only))
        letters.push_back(Json{{"id", std::to_string(row[0].Int())},
                               {"issue", row[1]},
                               {"created", row[2]},
                               {"updated", row[3]},
                               {"subject", row[4]},
                               {"status", row[5]},
                               {"type", row[6]},
                               {"rating", row[7].Int() ? Json(row[7]) : Json()},
                               {"messages", row[8]},
                               {"unread", row[9]},
                               {"lastmessage", OneLine(row[10].Text(), 100)}});
    return letters;
}

void CheckRoom(Call& call) {
    // Known accounts pass at once, and HasRoom is asked for the others only. Callers do this
    // before they store or remove anything, so a refusal leaves the letters as they were.
    if (!call.IsKnown() && !call.HasRoom()) throw Refused(Refused::TooOften);
}

int64_t LetterOf(Call& call) {
    // Handlers that get a letter's number from the game take it through here. The account is part
    // of the query, so somebody else's letter gets the same refusal as one that doesn't exist.
    const int64_t letter = call.Int("ticket_id", 1, INT64_MAX);
    if (call.sql("select id from letters where id = $1 and account = $2", letter, call.account).empty())
        throw Refused(Refused::Unfit, "there is no such letter");
    return letter;
}

// Whether the player has just said the same; then only the answer was lost. After a reply of Finch's he means it again.
bool IsRepeated(Call& call, int64_t letter, const std::string& text) {
    // A reply that is due has to be there first, as it decides who spoke last. It also gets its
    // place before the words that Post may add next.
    LetFinchWrite(call);
    const Rows last = call.sql(
        "select text, time, role from letter_notes where letter = $1 and kind = 1 order by place desc limit 1", letter);
    // The same words after 60 seconds are a repetition, as Finch isn't done yet. After 100 seconds
    // his reply, once written, stands last, and they count as new although ten minutes haven't
    // passed.
    return !last.empty() && last[0][0].Text() == text && last[0][2].Int() == ThePlayer &&
           call.now - last[0][1].Int() < SameLetter;
}

Reply List(Call& call) {
    // Replies that are due are written first, so that status, unread count and last message
    // include them.
    LetFinchWrite(call);
    return LettersOf(call);
}

Reply Create(Call& call) {
    const std::string text = TextOf(call.Body(), "message");
    if (text.empty()) throw Refused(Refused::Unfit, "the letter is empty");
    // Read before any letter is removed: the next number builds on this one and goes on rising
    // even if that very letter has to make room.
    const Rows newest =
        call.sql("select id, number from letters where account = $1 order by number desc limit 1", call.account);
    // The game gets the letter it already has, in the same form as a new one, and nothing is
    // stored.
    if (!newest.empty() && IsRepeated(call, newest.Int(), text)) return LettersOf(call, newest.Int()).at(0);
    CheckRoom(call);
    if (call.sql("select count(*) from letters where account = $1", call.account).Int() >= MostLetters) {
        // The one that nobody has touched for longest makes room.
        const int64_t oldest =
            call.sql("select id from letters where account = $1 order by updated limit 1", call.account).Int();
        // The notes go with their letter, since they are found by its id alone.
        call.sql("delete from letter_notes where letter = $1", oldest);
        call.sql("delete from letters where id = $1", oldest);
    }
    const Json device = call.Body().value("metadata", Json::object());
    // The metadata comes from the game and may be anything. value() throws on what isn't an
    // object, and get on what isn't a string, so both are checked before use.
    const Json language = device.is_object() ? device.value("language", Json()) : Json();
    std::string subject = call.Text("subject", 60);
    // Without a subject the first line serves. It isn't empty, because TextOf drops empty lines at
    // the start.
    if (subject.empty()) subject = OneLine(text.substr(0, text.find('\n')), 60);
    // Up to 2^52 a double holds whole numbers exactly, so an id survives programs that read
    // numbers that way.
    const int64_t letter = call.Random(1, int64_t(1) << 52);
    // Created, updated and waits share $4, so Finch's 90 seconds begin now. The device is written
    // in pure ASCII, with other characters as escapes, so the cut at 4000 can't split a character.
    call.sql(
        "insert into letters (id, account, number, created, updated, waits, seen, type, status, rating, name, email, "
        "answer, language, device, subject) values ($1, $2, $3, $4, $4, $4, 0, $5, $6, 0, $7, $8, $9, $10, $11, $12)",
        letter, call.account, newest.empty() ? 1 : newest[0][1].Int() + 1, call.now, call.Int("type", 0, 5), New,
        call.Text("name", 40), call.Text("email", 80), call.Text("faq_id", 60),
        LanguageOf(language.is_string() ? language.get<std::string>() : ""), device.dump(-1, ' ', true).substr(0, 4000),
        subject);
    // This has to come before LettersOf, which counts the notes and shows the last one.
    AddNote(call, letter, call.now, ThePlayer, Written, text);
    return LettersOf(call, letter).at(0);
}

Reply Messages(Call& call) {
    LetFinchWrite(call);
    const int64_t letter = LetterOf(call);
    const Row writer = call.sql("select name, language from letters where id = $1", letter).at(0);
    // His name follows the language stored with the letter, as his replies do, not the one the
    // game uses now.
    const std::string finch = FindVillager(1)->NameIn(writer[1].Text());
    Json notes = Json::array();
    for (const Row& row :
         call.sql("select place, time, role, kind, text from letter_notes where letter = $1 order by place", letter)) {
        const bool isFinch = row[2].Int() == Finch;
        // Letter 77 and place 3 give "77.3". It goes on naming the same note when older ones have
        // been dropped.
        notes.push_back(Json{{"id", std::to_string(letter) + "." + std::to_string(row[0].Int())},
                             {"name", isFinch ? finch : writer[0].Text()},
                             {"time", row[1]},
                             {"role", row[2]},
                             {"type", row[3]},
                             {"text", row[4]},
                             {"agentPhoto", isFinch ? AddressHere(call, "help/pictures/finch.png") : ""}});
    }
    return notes;
}

Reply Post(Call& call) {
    const int64_t letter = LetterOf(call);
    const std::string text = TextOf(call.Body(), "message");
    if (text.empty()) throw Refused(Refused::Unfit, "the letter is empty");
    if (IsRepeated(call, letter, text)) return Json::object();
    CheckRoom(call);
    AddNote(call, letter, call.now, ThePlayer, Written, text);
    // The 90 seconds start again with each note. Someone who writes twice in a row gets one reply,
    // for which LetFinchWrite reads both.
    call.sql("update letters set waits = $2, updated = $2, status = $3 where id = $1", letter, call.now, Open);
    return Json::object();
}

Reply Rate(Call& call) {
    const int64_t letter = LetterOf(call), stars = call.Int("rating", 1, 5);
    // Only the first rating counts: afterwards rating isn't 0, no row changes and no further note
    // is added. As waits stays the same, Finch doesn't reply to stars.
    if (call.sql("update letters set rating = $2 where id = $1 and rating = 0", letter, stars).changed)
        AddNote(call, letter, call.now, ThePlayer, Rating, "{\"rating\":" + std::to_string(stars) + "}");
    return Json::object();
}

Reply MarkRead(Call& call) {
    call.sql("update letters set seen = $2 where id = $1", LetterOf(call), call.now);
    return Json::object();
}

// ---- Files and pages, for everybody

Reply Answers(Call& call) {
    // Without a slash rfind gives npos, and one more wraps to 0, so the whole rest is taken.
    const std::string language = LanguageOf(std::string_view(call.rest).substr(call.rest.rfind('/') + 1));
    std::string answers = ReadAll(AnswersFile(call.options, language));
    if (answers.empty()) return Raw{.status = 404};
    // Their pictures lie here, whatever the player calls this place.
    const std::string address = Json(AddressHere(call, "help/pictures/")).dump(), place = "\"PICTURES/";
    for (size_t at = 0; (at = answers.find(place, at)) != answers.npos; at += address.size())
        answers.replace(at, place.size(), address, 0, address.size() - 1);
    return Raw{.bytes = std::move(answers), .type = "application/json"};
}

template <const char* folder> Reply Picture(Call& call) {
    // What stands before the last slash is ignored, and IsFileName allows neither slashes nor a
    // dot in front, so the path stays in its folder.
    const std::string name = call.rest.substr(call.rest.rfind('/') + 1);
    if (!IsFileName(name) || !name.ends_with(".png")) return Raw{.status = 404};
    return Raw{.type = "image/png", .file = fs::path(call.options.bundles) / "help" / folder / name};
}
// A string literal can't be a template argument, but an array with a fixed address can.
constexpr char EmojiFolder[] = "emoji", PicturesFolder[] = "";

// "<" becomes "&#60;". Both kinds of quotes are replaced, too, so the result also fits between the
// quotes of an attribute, as Page needs it.
std::string InHtml(std::string_view text) {
    std::string html;
    for (const char c : text)
        html += std::string_view("<>&\"'").find(c) == std::string_view::npos ? std::string(1, c)
                                                                             : "&#" + std::to_string(int(c)) + ";";
    return html;
}

// The text with each such word as an element of that class, which the page's script can fill anew.
std::string Filled(std::string text, const std::string& word, const std::string& name, const std::string& filling) {
    // The class has no quotes around it, so name must be one word without blanks. Only the filling
    // is escaped; the text goes in as it is.
    const std::string element = "<span class=" + name + ">" + InHtml(filling) + "</span>";
    for (size_t at = 0; (at = text.find(word, at)) != text.npos; at += element.size())
        text.replace(at, word.size(), element);
    return text;
}

Reply Page(Call& call) {
    const std::string language = LanguageOf(call.Header("accept-language"));
    const Json& pages = SaidIn(language).at("pages");
    // Slashes in front are skipped. If there is nothing else, npos becomes the length and the name
    // is empty.
    std::string name = call.rest.substr(std::min<size_t>(call.rest.find_first_not_of('/'), call.rest.size()));
    // Decided before the name is replaced, because the status below depends on it: an unknown page
    // shows the valley's text but answers 404.
    const bool isThere = name.empty() || pages.contains(name);
    if (name.empty() || !isThere) name = "valley"; // tells what this is
    const Json& words = pages.at(name);
    const std::string title = words.at("title"), first = words.at("text").at(0), server = AddressHere(call, "");
    std::string code = language, link = server + "pages/" + name;
    // HTML wants a hyphen in a language's code where ours has an underscore.
    std::ranges::replace(code, '_', '-');
    for (const char* who : {"f", "s"}) // whose invitation it is
        if (const std::string value = call.Argument(who); IsFileName(value))
            link += (link.find('?') == link.npos ? "?" : "&") + std::string(who) + "=" + value;
    // Chats show title, first lines and picture beside a link.
    std::string html = "<!doctype html><html lang=" + code + (code == "AR" ? " dir=rtl" : "") +
                       "><meta charset=utf-8><meta name=viewport content='width=device-width'><title>" + title +
                       "</title><meta property=og:title content='" + InHtml(title) +
                       "'><meta property=og:description content='" + InHtml(first) +
                       "'><meta property=og:image content='" + InHtml(server) +
                       "help/pictures/door.png'><style>body{font:20px/1.6 sans-serif;max-width:34em;margin:2em auto;"
                       "padding:0 1em;color:#5b3a21;background:#fff6e3}img{width:100%;height:auto;border-radius:1em}"
                       "h1{line-height:1.2}code{direction:ltr;unicode-bidi:isolate;overflow-wrap:anywhere;"
                       "-webkit-user-select:all;user-select:all;background:#f3e2bd;"
                       "display:inline-block;text-align:left}</style>"
                       "<img src=../help/pictures/door.png width=720 height=402 alt=''><h1>" +
                       title + "</h1>";
    for (const Json& line : words.at("text"))
        html += "<p>" + Filled(Filled(line, "SERVER", "server", server), "LINK", "link", link);
    // A page may have one more paragraph for play inside the game or away from it; without one
    // nothing is added.
    const char* const where = call.options.insideGame ? "here" : "away";
    if (words.contains(where)) html += "<p>" + words.at(where).get<std::string>();
    // Behind a proxy only the browser knows by which address somebody came, and that is what he starts the game with.
    // An apostrophe in it would end the quotes, and the rest were commands.
    html += "<script>for(const [name,text] of [['server',location.origin+'/'],"
            "['link',location.href.replaceAll(\"'\",'%27')]])"
            "for(const e of document.getElementsByClassName(name))e.textContent=text</script>";
    return Raw{.bytes = html, .type = "text/html; charset=utf-8", .status = isThere ? 200 : 404};
}

} // namespace

void AddHelp(Calls& calls) {
    const std::string desk = "help/api/v2/";
    calls.Changes(desk + "support.init", Init);
    calls.Changes(desk + "faq.like", Judge<1>);
    calls.Changes(desk + "faq.dislike", Judge<0>);
    calls.Reads(desk + "faq.view", [](Call&) { return Json::object(); });
    // List and Messages stand among the changes although they show things, because LetFinchWrite
    // may store replies on the way. Init may store a stamp.
    calls.Changes(desk + "ticket.list", List);
    calls.Changes(desk + "ticket.messages", Messages);
    const Calls::How isRead{.worth = 10};
    calls.Changes(desk + "ticket.create", Create, isRead);
    calls.Changes(desk + "ticket.post", Post, isRead);
    calls.Changes(desk + "ticket.rate", Rate);
    calls.Changes(desk + "ticket.read", MarkRead);
    calls.Reads("help/answers/", Answers, {.anybody = true});
    calls.Reads("help/emoji/", Picture<EmojiFolder>, {.anybody = true});
    calls.Reads("help/pictures/", Picture<PicturesFolder>, {.anybody = true});
    calls.Reads("pages/", Page, {.anybody = true});
}

} // namespace server
