#pragma once
#include "prelude.h"

// A new room for the project, from its number and name: a copy of the last one with all its texts and settings, to be
// drawn, furnished and tuned. It lies on the makers' bench.
namespace QZ::HOEditor {

class HOConfigCreator : public Component {
public:
    static void Describe(ClassInfo<HOConfigCreator>& c);
    // Looks at everything first: either all of the room is there afterwards, or nothing has changed and an error says
    // why.
    void CreateAllConfigs();

    int levelId = 0;
    std::string hoName; // "Old cellar": letters, digits, blanks, "-" and "_"
};

} // namespace QZ::HOEditor
