#include "story.h"

#include "script.h"

#include <algorithm>
#include <set>

namespace pack::story {
namespace {

// Goes through the scripts from the first chapter to the last.
class Book {
public:
    explicit Book(const fs::path& content) {
        std::set<fs::path> scripts;
        for (const auto& entry : fs::directory_iterator(content / "settings/story"))
            if (entry.path().extension() == ".story") scripts.insert(entry.path());
        for (const fs::path& script : scripts)
            for (Block& block : ReadScript(script)) blocks.push_back(std::move(block));
    }

    std::map<std::string, std::string> Cook() {
        for (const Block& block : blocks)
            if (block.head.Word(0) == "quest" && !questIds.insert(block.head.Word(1)).second)
                block.head.Fail("a second quest '" + block.head.Word(1) + "'");
        xml = "<quests>\n<mainstory>\n<location id=\"GardenScene\">\n";
        for (at = 0; at < blocks.size(); ++at) {
            const Line& head = blocks[at].head;
            if (head.Word(0) == "chapter")
                Chapter(head);
            else if (head.Word(0) == "day")
                Day(head);
            else if (head.Word(0) == "quest")
                Quest(blocks[at]);
            else
                head.Fail("should begin with chapter, day, quest, idle or lines");
        }
        files["quests.xml"] = xml + "</location>\n</mainstory>\n</quests>\n";
        return files;
    }

private:
    static std::string Attribute(const char* name, const std::string& value) {
        return " " + std::string(name) + "=\"" + value + "\"";
    }
    static std::string Whole(const Line& line, const char* key) {
        return std::to_string(int(Number(line.Setting(key, "0"), line.where)));
    }
    std::string Next() const { return at + 1 < blocks.size() ? blocks[at + 1].head.Word(0) : ""; }

    void Chapter(const Line& head) {
        head.Allow({});
        if (Next() != "day") head.Fail("a chapter begins with a day");
        xml += "<chapter" + Attribute("id", head.Word(1)) + " locationindex=\"1\">\n";
    }

    void Day(const Line& head) {
        head.Allow({"stars"});
        if (Next() != "quest") head.Fail("a day begins with a quest");
        day = head;
        questsToday = 0;
        presents.clear();
        xml += "<day" + Attribute("title", head.Word(1)) + ">\n";
    }

    void Quest(const Block& block) {
        const Line& head = block.head;
        head.Allow({"number", "price", "opens", "minutes", "present"});
        const std::string id = head.Word(1);
        const bool automatic = head.Word(2) == "automatic";
        const bool endsDay = Next() != "quest", endsChapter = endsDay && Next() != "day";
        if (!numbers.insert(Whole(head, "number")).second) head.Fail("needs a number that no other quest has");
        std::string opens = head.Setting("opens");
        if (!opens.empty())
            for (const std::string& next : Split(opens, ','))
                if (!questIds.contains(next)) head.Fail("there is no quest '" + next + "'");
        if (endsDay) opens += opens.empty() ? "NEXTDAY" : ",NEXTDAY";

        xml += "<quest" + Attribute("id", id) + Attribute("sid", Whole(head, "number")) +
               Attribute("questsOnStart", "") + Attribute("questsOnFinish", opens) + Attribute("onfinish", id);
        if (automatic) {
            xml += Attribute("autostart", "true");
        } else {
            ++questsToday;
            xml += Attribute("title", id + ".Text") + Attribute("icon", "quest_" + id) +
                   Attribute("priceKeys", Whole(head, "price"));
        }
        if (endsDay && Whole(day, "stars") != "0")
            xml += Attribute("isLastQuestDay", "true") + Attribute("priceStars", Whole(day, "stars"));
        xml += "/>\n";
        files["scenes/" + id + ".json"] = Record("StageNode").Written();
        if (!head.Setting("present").empty()) Present(head, endsDay);
        if (endsDay) xml += "<rewards>" + presents + "</rewards>\n</day>\n";
        if (endsChapter) xml += "</chapter>\n";
    }

    // It waits on the day's bar until the quest is done.
    void Present(const Line& head, bool endsDay) {
        if (endsDay) head.Fail("the day's last quest brings a letter, not a present");
        const std::string name = head.Word(1) + "_present";
        std::vector<std::string> products = Split(head.Setting("present"), ',');
        for (std::string& product : products) std::replace(product.begin(), product.end(), '*', ' ');
        files["presents/" + name + ".json"] = Record("ProductsPack").Texts("products", products).Written();
        presents += "<progressReward" + Attribute("sid", Whole(head, "number")) +
                    Attribute("questnumber", std::to_string(questsToday)) + Attribute("rewardId", name) + "/>";
    }

    std::vector<Block> blocks;
    size_t at = 0;
    std::set<std::string> questIds, numbers{"0"};
    Line day;
    int questsToday = 0;
    std::string xml, presents;
    std::map<std::string, std::string> files;
};

} // namespace
} // namespace pack::story

std::map<std::string, std::string> pack::CookStory(const fs::path& content) {
    if (!fs::exists(content / "settings/story")) return {};
    return story::Book(content).Cook();
}
