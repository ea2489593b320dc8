#pragma once
#include "data/language/tmp_localize.h"

// Each time it appears, one of several texts that wasn't read there lately.
class ChangingText : public TMPLocalize {
public:
    static void Describe(ClassInfo<ChangingText>& c) {
        c.Base<TMPLocalize>();
        FIELDS(c, textKeys);
    }
    std::vector<std::string> textKeys;

    void OnEnabled() override;
};
