#pragma once
#include <string>
#include <string_view>

// An A/B assignment as the game server writes it: {"12":"B"}. Without one, test and group are "0".
class ABGroup {
public:
    explicit ABGroup(std::string_view abStr = {});
    bool IsEmpty() const { return TestId == "0"; }

    std::string ABStr, TestId = "0", Group = "0";
    std::string AB = "0_0"; // test and group
};

struct ABChangeDTO {
    int bundleVersion = 0, gameDay = 0;
    std::string abTestId, abGroup;
};
