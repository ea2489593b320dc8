#pragma once
#include <optional>
#include <string>
#include <vector>

// "HOLoc_5.csv": what a room's things are called, for translators who work outside. It lies below the folder of
// --assets. Its keys end in numbers, the game's own in words, so they are numbered anew; those that the table had stay.
namespace QZ::Loc {

class HOConfigLocalizator {
public:
    HOConfigLocalizator(int sceneId, int levelId) : sceneId(sceneId), levelId(levelId) {}
    std::string FileName() const;
    std::string FilePath() const;
    bool IsExistFile() const;

    // From the cooked room. False, with an error, when there is none; then nothing is written.
    bool CreateLocalizationFile(const std::string& hoLevelName) const;
    std::vector<std::string> LoadLocalizationFile() const; // its lines, each "key~name~id~thing"

    static std::optional<int> GetLocalizeId(const std::string& key); // 12 for "HiOb:ho_5:i_12"
    static std::string NameOf(std::string thing);                    // "Tea cup" for "tea_cup"

private:
    int sceneId, levelId;
};

} // namespace QZ::Loc
