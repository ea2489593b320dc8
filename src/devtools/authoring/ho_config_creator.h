#pragma once
#include "hidden_object/classic/drops/drop_config.h"

// A new room for the project, from its number and name: what a painter's layouts say (--assets), else a copy of another
// room with all its texts and settings, to be drawn, furnished and tuned. Where its drawing lies there already, it has
// that one, and it remains to say where things may be. It lies on the makers' bench.
namespace QZ::HOEditor {

class HOConfigCreator : public Component {
public:
    static void Describe(ClassInfo<HOConfigCreator>& c);
    // Looks at everything first: either all of the room is there afterwards, or nothing has changed and an error says
    // why.
    void CreateAllConfigs();
    Event<const std::string&> created; // which bundle

    void CreateFolders();          // for the painter
    void CreateLocalizationFile(); // of what a cooked room has, for translators
    void CreateLevelConfig();      // the rules of a classic level
    void CreateCollectionConfig(); // and what may be found in it besides its things

    int sceneId = 1, levelId = 0;
    int modelId = 0;    // the room that is copied; 0 is the last one
    std::string hoName; // "Old cellar": letters, digits, blanks, "-" and "_"
    std::string germanName;
    int questId = 0; // the quest's number after which it opens; 0 is its model's
    bool hasInteractiveObjects = false;
    std::string garbageTaskLocale = "Web"; // what a painter's debris is: Web (torn notes), Butterfly, Parrot or Crabs

    // Of a classic level: a number for each star, as they are copied out of a table.
    int starCount = 10, energyCost = 15;
    std::string scores, sceneItems, taskItems, firstTaskItems;
    std::string winCoinsBonus = "10 10  20  20  20  20  20  20  20  20";
    std::string walkthroughBonus = "5   5   5   5   5   5   5   5   5   5"; // for the tries after the last star
    std::string chanceString = "75%\t15%\t5%\t5%", itemsString, ratioString;
    bool hasCharger = true;
    ChargerId charger = ChargerId::Clock;

private:
    bool CheckVariables() const;
};

} // namespace QZ::HOEditor
