#pragma once
#include "prelude.h"

// The privacy policy, which the player accepts once, before anything else happens.
class PrivacyPolicyUtils {
public:
    static bool IsPrivacyPolicyShown(); // and accepted
    static void SetPrivacyPolicyShown(bool value);
    // Calls back when it is accepted: at once if it was before. Players who know the game get other texts.
    static void TryShowPrivacyPolicy(Action<> callbackOnShowen, bool isNewUser);
    static void ShowPrivacyPolicy(const std::string& title, const std::string& body, const std::string& secondButton,
                                  Action<> callbackOnShowen, bool isNewUser);
    static std::string PackingLink(const std::string& linkWord, const std::string& url) {
        return "<a href='" + url + "'>" + linkWord + "</a>";
    }
};
