/*
 * Checks the help desk in two ways. The first tests read the real answers and localized texts and
 * make sure that the search finds what players type and what the game calls things, that pictures
 * exist, and that names and addresses are judged correctly. The last one taps at random through
 * the open desk while the server gives good, empty and broken answers, and regularly checks that
 * the desk can be closed. The language and the web settings are shared, so the tests that change
 * them set them back.
 */
#include "engine/app/app.h"
#include "engine/files/files.h"
#include "engine/input/input.h"
#include "engine/text/format.h"
#include "engine/text/pieces.h"
#include "engine/text/unicode.h"
#include "game_with_server.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/core/core_sdk.h"
#include "sdk/overlays/localization_manager.h"
#include "sdk/overlays/support/support_overlay_controller.h"
#include "sdk/overlays/support/support_windows.h"
#include "sdk/support/cache_utility.h"
#include "sdk/support/support.h"
#include "ui/windows/ui_main_controller.h"

#include <random>
#include <ranges>

using namespace QuillonSDK;

namespace {

// Flattens the topics of one language into a single list. A file that can't be loaded gives an
// empty list, which the tests notice by their counts or failed searches.
std::vector<Shared<QuillonSDK::Question>> AnswersIn(const std::string& language) {
    const std::string file = engine::ContentFolders().back() + "/help/" + language + "_here.json";
    const auto topics = CacheUtility::LoadDataFromCache<std::vector<Topic>>(file);
    std::vector<Shared<QuillonSDK::Question>> all;
    if (topics)
        for (const Topic& topic : *topics) all.insert(all.end(), topic.questions.begin(), topic.questions.end());
    return all;
}

// An answer counts as found only among the first three results.
bool Finds(const std::vector<Shared<QuillonSDK::Question>>& answers, const std::string& typed, std::string_view id) {
    const auto found = BaseFaqListWindow::Find(answers, typed + " "); // as keyboards on a screen leave it
    return std::ranges::any_of(found | std::views::take(3), [&](const auto& answer) { return answer->id == id; });
}

// A text as somebody has written it: `"KEY": "Text"`, or `{"key": "KEY", "value": "Text"}`.
std::string WrittenAs(const std::string& sheet, std::string_view key) {
    // Finds the quoted key and then the next colon with a quoted text, which fits both forms: in
    // the second the key is itself a value, and the next such colon is the one after "value". For
    // an unknown key begin is meaningless, but it isn't used then.
    const size_t at = sheet.find(engine::Format("\"{0}\"", key)), begin = sheet.find(": \"", at) + 3;
    return at == sheet.npos ? "" : sheet.substr(begin, sheet.find('"', begin) - begin);
}

} // namespace

// What people type is listed beside the answers.
TEST(HelpDesk, FindsWhatPlayersType) {
    for (const auto& folder : std::filesystem::directory_iterator(SOURCE_DIR "/content/localization")) {
        const std::string language = engine::ToLower(folder.path().filename().string());
        const std::string text = engine::Files::Read(folder.path().string() + "/answers.txt").value();
        // The list runs from its heading to the end of the file; 9 is the length of the heading
        // with its two line breaks. The views point into text, which has to live as long as they
        // do.
        std::string_view rest = std::string_view(text).substr(text.find("\n[typed]\n") + 9);
        const auto answers = AnswersIn(language);
        // Set before the search, so that the current language is that of the answers being
        // searched.
        LocalizationManager::UpdateLanguage(language);
        int count = 0;
        while (!rest.empty()) {
            std::string_view line = engine::TakeUntil(rest, '\n');
            if (line.empty()) continue;
            // TakeUntil also shortens its argument, so line now holds just the id of the expected
            // answer.
            const std::string typed(engine::TakeUntil(line, '|'));
            EXPECT_TRUE(Finds(answers, typed, line)) << typed << " should find " << line << " in " << language;
            ++count;
        }
        // Without a lower bound an empty or shortened list would pass unnoticed.
        EXPECT_GE(count, 65) << language;
    }
    LocalizationManager::UpdateLanguage("en");
}

// Takes names from the game's own texts, so that renaming something in a translation without
// teaching the help desk the new name is noticed.
TEST(HelpDesk, KnowsWhatTheGameCallsThings) {
    const std::string list = engine::Files::Read(SOURCE_DIR "/content/help/help.answers").value();
    for (const auto& folder : std::filesystem::directory_iterator(SOURCE_DIR "/content/localization")) {
        const std::string language = engine::ToLower(folder.path().filename().string());
        const auto answers = AnswersIn(language);
        LocalizationManager::UpdateLanguage(language);
        int count = 0;
        std::string_view rest = std::string_view(list).substr(list.find("\n[names]\n") + 9);
        while (!rest.empty()) {
            std::string_view line = engine::TakeUntil(rest, '\n');
            // A line has the form id|sheet|KEY KEY. The two parts are taken in the order they are
            // declared, and the keys stay in line.
            const std::string_view id = engine::TakeUntil(line, '|'), sheet = engine::TakeUntil(line, '|');
            const std::string texts =
                engine::Files::Read(engine::Format("{0}/{1}.json", folder.path().string(), sheet)).value();
            while (!line.empty()) {
                const std::string name = WrittenAs(texts, engine::TakeUntil(line, ' '));
                // An empty name means the key isn't in the sheet. It is tested first, because a
                // search for nothing would say nothing about the answer.
                EXPECT_TRUE(!name.empty() && Finds(answers, name, id))
                    << name << " should find " << id << " in " << language;
                ++count;
            }
        }
        EXPECT_GE(count, 40) << language;
    }
    LocalizationManager::UpdateLanguage("en");
}

TEST(HelpDesk, AnswersHavePicturesAndLists) {
    int lists = 0, pictures = 0;
    for (const char* language : {"en", "de"})
        for (const auto& answer : AnswersIn(language))
            for (const Article& part : answer->article) {
                // Adds one for a list with at least two entries; a list with one entry doesn't
                // count.
                lists += part.type == ArticleType::List && part.list.size() > 1;
                for (const std::string& address : part.images) {
                    const std::string name = address.substr(std::string_view("PICTURES/").size());
                    EXPECT_TRUE(engine::Files::Exists(engine::ContentFolders().back() + "/help/" + name)) << address;
                    ++pictures;
                }
            }
    EXPECT_GE(lists, 6);
    EXPECT_GE(pictures, 4);
}

// The last part of an address becomes the name of a file, so whatever could lead to another folder
// gives an empty name: "..", a leading dot, or %2F, which decodes to a slash. An address without a
// folder or a name gives one too.
TEST(HelpDesk, KeepsOnlyPlainNames) {
    EXPECT_EQ(CacheUtility::ConvertUrlToPath("https://a.example/x/pic.png"), "pic.png");
    for (const char* url : {"pic.png", "https://a/..", "https://a/.hidden", "https://a/a%2Fb", "https://a/"})
        EXPECT_EQ(CacheUtility::ConvertUrlToPath(url), "") << url;
}

// The address may be left empty. Otherwise it needs something before the @ and an ending longer
// than one letter. Names may use letters of any script, but no pictures.
TEST(HelpDesk, SeesWhatCanBeNamesAndAddresses) {
    for (const char* fine : {"", "a@b.de", "A.b+c@x-y.museum"})
        EXPECT_TRUE(TicketFormWindow::IsEmailValid(fine)) << fine;
    for (const char* bad : {"a@b.c", "a@b", "@b.de", "a b@c.de"})
        EXPECT_FALSE(TicketFormWindow::IsEmailValid(bad)) << bad;
    EXPECT_TRUE(TicketFormWindow::IsNameValid("Zoë שלום"));
    EXPECT_FALSE(TicketFormWindow::IsNameValid("Zoë 🐸"));
}

// Whatever is tapped and whatever the server says: each page can be closed, and the game has its back key again.
TEST_F(GameWithServer, TheHelpDeskCanAlwaysBeLeft) {
    engine::ExpectedErrors errors;
    const std::string account = R"({"id": 8, "uid": 9, "tk": "t8", "on": true, "email": "ann@home", "apps": []})";
    // Has to be set before the web becomes reachable, as calling an empty std::function throws. It
    // keeps its own generator with a fixed seed, apart from the one that chooses the taps.
    answer = [this, account, random = std::mt19937(7)]() mutable {
        static const char* const replies[] = {
            R"({"faq": {"url": "URL", "modified": 3}, "cache": true, "tickets": 2})",
            R"([{"title": "Rooms", "questions": [{"id": "a", "title": "A?", "keywords": "a", "article": [{"type": 0, "text": "See <a href=\"b\">b</a>"}]},
                {"id": "b", "title": "B?", "keywords": "b", "article": [{"type": 2, "images": ["URL"]}, {"type": 3, "list": ["x"]}]}]}])",
            R"([{"id": "1", "issue": 1, "subject": "S", "lastmessage": "L", "status": 6, "unread": 1}])",
            R"([{"id": "1.0", "name": "Finch", "role": 3, "type": 1, "text": "🐸 [a] <b>", "time": 1750000000000}])",
            "{}",
            "null",
            "",
            "[",
            R"({"code": 7, "msg": "no"})"};
        // Kinds 0 to 8 pick a reply regardless of what was asked; the remaining three of twelve
        // give a valid account, so that logging in succeeds now and then.
        const int kind = int(random() % 12);
        if (kind >= 9) return LocalServer::Reply(account);
        std::string reply = replies[kind];
        // Puts in the address of the test server, which isn't known when the table is written.
        for (size_t at; (at = reply.find("URL")) != reply.npos;) reply.replace(at, 3, server.Url("/x.png"));
        return LocalServer::Reply(reply, kind == 8 ? "400 No" : "200 OK");
    };
    engine::Web::SetReachable(true);
    engine::Web::SetHome(server.Url());
    Random::Seed(7);
    const auto desk = [] { return Support::Service()->Overlay(); };
    // Asked anew each time instead of being kept, because a click or a frame can close the desk.
    const auto canvas = [&] { return desk() && desk()->IsShown() ? desk()->CurrentOverlay->Canvas() : nullptr; };
    int showings = 0;
    for (int tap = 0; tap < 10'000; ++tap) {
        // A start may fail on a bad reply, so it is tried again in later rounds.
        if (!CoreSDK::IsInitialized()) CoreSDK::Init({});
        if (!canvas()) {
            ++showings;
            // The upper bound is exclusive, so three of four showings open the questions and one
            // the form.
            if (Random::Range(0, 4))
                Support::ShowFaq();
            else
                Support::ShowCreateTicket();
        }
        engine::Web::trouble = {.off = Random::Range(0, 20) == 0, .slow = Random::Range(0, 10) == 0 ? 1.0 : 0.0};
        Frame(Random::Range(1, 4));
        // The desk may have closed during these frames, and then there is nothing to tap.
        if (!canvas()) continue;
        if (Random::Range(0, 12) == 0) {
            engine::Input::FeedKey(engine::Key::Back, true);
            engine::Input::FeedKey(engine::Key::Back, false);
        }
        for (const auto& field : canvas()->Object().GetAllInChildren<engine::InputField>())
            if (Random::Range(0, 3) == 0) field->SetText(Random::Range(0, 2) ? "a 🐸" : "");
        const auto buttons = canvas()->Object().GetAllInChildren<engine::Button>();
        if (!buttons.empty()) buttons[size_t(Random::Range(0, int(buttons.size())))]->Click();
        // The check that follows is made at every 500th tap if the desk is open then, so at most
        // 20 times.
        if (tap % 500) continue;

        // The connection is made good first and given 120 frames, so that slow requests can finish
        // before leaving is tried.
        engine::Web::trouble = {};
        Frame(120);
        // Those on top first: a board's own button, then the page's.
        for (int last = 0; last < 2 && canvas(); ++last) {
            // LeaveServiceWindow comes first; if there was nothing for it to leave, the first
            // button named quitButton is pressed. Two rounds are enough for a board lying over a
            // page.
            if (!canvas()->LeaveServiceWindow())
                for (const auto& button : canvas()->Object().GetAllInChildren<engine::Button>())
                    if (button->Object().Name() == "quitButton") {
                        button->Click();
                        break;
                    }
            Frame(60);
        }
        EXPECT_FALSE(canvas()) << tap;
        errors.Take();
    }
    // Shows that the taps really closed the desk again and again, and didn't spend the whole run
    // on one page.
    EXPECT_GT(showings, 100);
    engine::Web::trouble = {};
    if (canvas()) desk()->Close();
    Frame(60);
    // A block left behind by a closed page would keep the back key from working in the game.
    EXPECT_FALSE(Windows()->BlockEscapeButton.Any());
    engine::Web::SetHome({});
    errors.Take();
}
