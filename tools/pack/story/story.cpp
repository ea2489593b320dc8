/*
 * Turns the story scripts into quests.xml and the JSON files of scenes, presents and more,
 * gathered in a map from path to content. A first pass collects the quest ids. The main pass then
 * takes the blocks in order, appends to strings in which XML elements stay open, and looks one
 * block ahead to learn where a day, a chapter or a side story closes. Chapters, days and quests
 * share state such as the day's line and its presents, so the order of the blocks carries meaning.
 * People and places reach the names when their block's turn comes, so they belong before the
 * scenes that use them.
 */
#include "story.h"

#include "everyday.h"
#include "scene.h"

#include <algorithm>
#include <set>

namespace pack::story {
namespace {

// Goes through the scripts from the first chapter to the last.
class Book {
public:
    explicit Book(const fs::path& content) : names(content) {
        // The set puts the paths in order, as a directory is listed in no fixed one. They compare
        // as text, so a file 10.story would come before 2.story.
        std::set<fs::path> scripts;
        for (const auto& entry : fs::directory_iterator(content / "settings/story"))
            if (entry.path().extension() == ".story") scripts.insert(entry.path());
        for (const fs::path& script : scripts)
            for (Block& block : ReadScript(script)) blocks.push_back(std::move(block));
    }

    std::map<std::string, std::string> Cook() {
        // Ids are gathered before anything is cooked, so that opens= and the conditions of side
        // stories may name quests that come later.
        for (const Block& block : blocks)
            if (block.head.Word(0) == "quest" && !questIds.insert(block.head.Word(1)).second)
                block.head.Fail("a second quest '" + block.head.Word(1) + "'");
        xml = "<quests>\n<mainstory>\n<location id=\"GardenScene\">\n";
        // The index is a member because Next() looks at the block after it.
        for (at = 0; at < blocks.size(); ++at) {
            const Line& head = blocks[at].head;
            if (head.Word(0) == "chapter")
                Chapter(head);
            else if (head.Word(0) == "day")
                Day(head);
            else if (head.Word(0) == "side")
                Side(blocks[at]);
            else if (head.Word(0) == "quest")
                Quest(blocks[at]);
            else if (head.Word(0) == "event")
                files["scenes/" + head.Word(1) + ".json"] = Scenario(blocks[at], false, false);
            else if (head.Word(0) == "people")
                People(head);
            else if (head.Word(0) == "places")
                Places(blocks[at]);
            else if (head.Word(0) == "idle")
                everyday.AddIdle(blocks[at]);
            else if (head.Word(0) == "lines")
                everyday.AddLines(blocks[at]);
            else
                head.Fail("should begin with people, places, chapter, day, side, quest, event, idle or lines");
        }
        // Comes after the loop, since idle and lines blocks may stand anywhere among the others.
        everyday.Write(files);
        if (!sides.empty()) sides = "<events>\n" + sides + "</events>\n";
        files["quests.xml"] = xml + "</location>\n</mainstory>\n" + sides + "</quests>\n";
        return files;
    }

private:
    // Begins with a blank, so that attributes can be strung together right after an element's
    // name.
    static std::string Attribute(const char* name, const std::string& value) {
        return " " + std::string(name) + "=\"" + value + "\"";
    }
    // A missing setting counts as 0 and a fraction is cut off: price=2.7 becomes 2.
    static std::string Whole(const Line& line, const char* key) {
        return std::to_string(int(Number(line.Setting(key, "0"), line.where)));
    }
    // At the end of the scripts this is empty, which differs from every keyword, so the last quest
    // closes its day and its chapter too.
    std::string Next() const { return at + 1 < blocks.size() ? blocks[at + 1].head.Word(0) : ""; }

    void People(const Line& head) {
        for (size_t i = 1; i < head.words.size(); ++i) {
            names.CheckFile(head, "figure", head.words[i], "gardenscene/characters/" + head.words[i] + ".xml");
            names.people.insert(head.words[i]);
        }
    }

    void Places(const Block& block) {
        const auto read = [](const Line& line, const std::string& text) {
            const auto xy = Split(text, ',');
            if (xy.size() != 2) {
                line.Fail("should read: name x,y");
                return Point();
            }
            return Point{Number(xy[0], line.where), Number(xy[1], line.where)};
        };
        const Point middle = read(block.head, block.head.Word(1));
        // Places are given relative to the middle in the block's head: with 100,50 there, a line
        // with 20,-10 means 120,40.
        for (const Line& line : block.body) names.places[line.Word(0)] = middle + read(line, line.Word(1));
    }

    void Chapter(const Line& head) {
        chapter = head.Word(1);
        // Here lastQuest is still the final quest of the chapter before. The first chapter has
        // none and so gets no entry.
        if (!lastQuest.empty()) beginnings[chapter] = lastQuest;
        head.Allow({});
        if (Next() != "day") head.Fail("a chapter begins with a day");
        daysOfChapter = 0;
        xml += "<chapter" + Attribute("id", head.Word(1)) + " locationindex=\"1\">\n";
    }

    void Day(const Line& head) {
        head.Allow({"stars", "pieces"});
        if (Next() != "quest") head.Fail("a day begins with a quest");
        names.CheckText(head, "Journal", "day_" + head.Word(1));
        names.CheckFile(head, "photo", head.Word(1), "commonresources/StoryPhotos/" + head.Word(1) + ".svg");
        // The line is kept because its stars and pieces are needed only when the day's last quest
        // is reached.
        day = head;
        ++daysOfChapter;
        questsToday = 0;
        presents.clear();
        xml += "<day" + Attribute("title", head.Word(1)) + ">\n";
    }

    // A story beside the main one. The lines below it are the conditions that open it, as the game reads them.
    void Side(const Block& block) {
        if (Next() != "quest") block.head.Fail("a side story begins with a quest");
        // Stays set until a quest that no other quest follows. Until then quests are written to
        // the side stories instead of the main one.
        isAside = true;
        // The side story's id takes the chapter's place, so the icons of its quests are looked for
        // in story/quests_ followed by that id.
        chapter = block.head.Word(1);
        names.CheckText(block.head, "Journal", "evt_" + chapter);
        sides += "<eventpack" + Attribute("id", chapter) + ">\n<unlockconditions>\n";
        for (const Line& line : block.body) {
            sides += "<condition" + Attribute("type", line.Word(0));
            for (const auto& [key, value] : line.settings) sides += Attribute(key.c_str(), value);
            sides += "/>\n";
            if (const std::string quests = line.Setting("questname"); !quests.empty())
                for (const std::string& quest : Split(quests, ','))
                    if (!questIds.contains(quest)) line.Fail("there is no quest '" + quest + "'");
        }
        sides += "</unlockconditions>\n<quests>\n";
    }

    void Quest(const Block& block) {
        const Line& head = block.head;
        head.Allow({"number", "price", "opens", "present", "duration", "groupId", "onstart", "onavailable", "rewardid",
                    "currency", "typeCurrenecy", "canbuy", "friendies"});
        const std::string id = head.Word(1);
        const bool automatic = head.Word(2) == "automatic";
        // Anything but a quest ends the day, and anything but a day after that ends the chapter.
        // An event between two days would therefore close the chapter early, so such blocks belong
        // elsewhere.
        const bool endsDay = !isAside && Next() != "quest", endsChapter = endsDay && Next() != "day";
        // Hides the member of the same name on purpose: the code below writes to the main story or
        // to the side stories without asking again.
        std::string& xml = isAside ? sides : this->xml;
        // The set starts out with 0, so a quest without a number is complained about just like one
        // with a number already taken.
        if (!numbers.insert(Whole(head, "number")).second) head.Fail("needs a number that no other quest has");
        // Main quests must be opened by a quest earlier in the scripts, or they could not be
        // reached. The first one is exempt.
        if (!isAside && !lastQuest.empty() && !opened.contains(id))
            head.Fail("no quest before it has it in its opens=");
        std::string opens = head.Setting("opens");
        if (!opens.empty())
            for (const std::string& next : Split(opens, ',')) {
                if (!questIds.contains(next)) head.Fail("there is no quest '" + next + "'");
                opened.insert(next);
            }
        if (endsDay) {
            // With opens=a,b this gives a,b,NEXTDAY, and without opens= just NEXTDAY.
            opens += opens.empty() ? "NEXTDAY" : ",NEXTDAY";
            // The third day of a chapter c1 has the letter c1Day3Reward, but if it is the last
            // day, c1Reward.
            names.CheckLetter(day, chapter + (endsChapter ? "" : "Day" + std::to_string(daysOfChapter)) + "Reward");
        }

        xml += "<quest" + Attribute("id", id) + Attribute("sid", Whole(head, "number")) +
               Attribute("questsOnStart", "") + Attribute("questsOnFinish", opens) + Attribute("onfinish", id);
        if (automatic) {
            xml += Attribute("autostart", "true");
        } else {
            // Automatic quests have no title, icon or price and don't count here, so they don't
            // shift the places of the presents on the day's bar.
            ++questsToday;
            for (const char* text : {".Title", ".Text"}) names.CheckText(head, "Quests", id + text);
            names.CheckFile(head, "icon", id, "story/quests_" + chapter + "/quest_" + id + ".svg");
            xml += Attribute("title", id + ".Title") + Attribute("icon", "quest_" + id) +
                   Attribute("priceKeys", Whole(head, "price"));
        }
        for (const auto& [key, value] : head.settings) // those that few quests have
            if (key != "number" && key != "price" && key != "opens" && key != "present")
                xml += Attribute(key.c_str(), value);
        // An onstart of the quest's own was already written by the loop above. A second one would
        // make the XML invalid.
        if (Whole(head, "duration") != "0" && head.Setting("onstart").empty())
            xml += Attribute("onstart", Site(head));
        if (endsDay && Whole(day, "stars") != "0")
            xml += Attribute("isLastQuestDay", "true") + Attribute("priceStars", Whole(day, "stars"));
        xml += "/>\n";
        files["scenes/" + id + ".json"] = Scenario(block, endsDay, endsChapter);
        beginnings[id] = id;
        if (isAside) {
            if (!head.Setting("present").empty()) head.Fail("only a day has presents");
            // The last quest of a side story closes the elements that Side left open.
            if (Next() != "quest") {
                isAside = false;
                sides += "</quests>\n</eventpack>\n";
            }
            return;
        }
        lastQuest = id;
        // Has to come before the rewards are written below, as it adds to the presents they are
        // made of.
        if (!head.Setting("present").empty()) Present(head, endsDay);
        if (endsDay) xml += "<rewards>" + presents + "</rewards>\n</day>\n";
        if (endsChapter) xml += "</chapter>\n";
    }

    // A day ends with its photo and a letter; a chapter's last day with the chapter's letter.
    std::string Scenario(const Block& block, bool endsDay, bool endsChapter) {
        // The lines are played twice. The first time yields the shots, which the second scene
        // needs from its start to know where people will stand.
        Scene rehearsal(names, block.head.Word(1));
        for (const Line& line : block.body) rehearsal.Play(line);
        // After a complaint the second playing is left out, since it would go through the same
        // lines again. The scene's text stays empty then.
        if (AnyComplaint()) {
            rehearsal.End(block.head, {});
            return std::string();
        }
        Scene scene(names, block.head.Word(1), rehearsal.Shots());
        for (const Line& line : block.body) scene.Play(line);
        std::vector<Record> last;
        if (endsDay) {
            scene.Prepare("commonresources/StoryPhotos");
            last = {Record("UnlockPhotoFragmentsAction").Json("count", Whole(day, "pieces")),
                    Record("UnlockStoryPhotoAction").Text("photoId", day.Word(1)),
                    Record("OpenWindowAction").Text("windowName", "StoryPhotoDialog").Texts("param", {day.Word(1)}),
                    Record(endsChapter ? "ChapterRewardAction" : "DailyRewardAction")};
        }
        // The story ends where a chapter's last day is followed by something other than a chapter,
        // so other blocks belong after the last chapter or before the first.
        if (endsChapter && Next() != "chapter") last.emplace_back("TheEndAction");
        const Record stage =
            Record().Text("stageName", block.head.Word(1)).List("actions", scene.End(block.head, last));
        return Record("StageNode").List("stages", {stage}).Written();
    }

    // What is built for some time stands behind scaffolds from the start. The quest's own scene is played at its end.
    std::string Site(const Line& head) {
        const std::string id = head.Word(1), name = id + "_begins";
        // The first change listed for the quest tells which building gets the scaffolds and in
        // which step. Without one the name is still returned, so that cooking can go on after the
        // complaint.
        const std::vector<Change> changes = names.ChangesOf(id);
        if (changes.empty()) {
            head.Fail("takes time, but QuestsDatabase.json has no building for it");
            return name;
        }
        const Record build = Record("BuildingBuildAction")
                                 .Text("buildingName", changes.front().building)
                                 .Text("progressSkin", changes.front().step);
        const Record stage = Record().Text("stageName", name).List("actions", {build});
        files["scenes/" + name + ".json"] = Record("StageNode").List("stages", {stage}).Written();
        return name;
    }

    // It waits on the day's bar until the quest is done.
    void Present(const Line& head, bool endsDay) {
        if (endsDay) head.Fail("the day's last quest brings a letter, not a present");
        const std::string name = head.Word(1) + "_present";
        std::vector<std::string> products = Split(head.Setting("present"), ',');
        // A setting is a single word of its line, so a star stands for the blank:
        // present=gold*5,keys*1 gives "gold 5" and "keys 1".
        for (std::string& product : products) std::replace(product.begin(), product.end(), '*', ' ');
        files["presents/" + name + ".json"] = Record("ProductsPack").Texts("products", products).Written();
        // Quest has counted this quest already, so a present on the day's second quest that isn't
        // automatic gets questnumber 2.
        presents += "<progressReward" + Attribute("sid", Whole(head, "number")) +
                    Attribute("questnumber", std::to_string(questsToday)) + Attribute("rewardId", name) + "/>";
    }

    Names names;
    std::map<std::string, std::string> beginnings;
    // Is built from the two members above, so it must stay declared after them.
    Everyday everyday{names, beginnings};
    std::vector<Block> blocks;
    size_t at = 0;
    std::set<std::string> questIds, opened, numbers{"0"};
    Line day;
    int questsToday = 0, daysOfChapter = 0;
    bool isAside = false; // in a side story
    std::string chapter, lastQuest, xml, sides, presents;
    std::map<std::string, std::string> files;
};

} // namespace
} // namespace pack::story

std::map<std::string, std::string> pack::CookStory(const fs::path& content) {
    // Content without a story gives no files. Listing a folder that doesn't exist would throw.
    if (!fs::exists(content / "settings/story")) return {};
    return story::Book(content).Cook();
}
